using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// Ends the process with a message if the X server ends while the window opens. Mesa's software renderer would crash: once its driver is loaded, it
/// sends a request and doesn't check that there is a reply, so Xlib's error handler isn't called. This thread has a connection of its own and
/// learns of the loss while the driver is still being loaded.
/// </summary>
sealed unsafe partial class DisplayWatch : IDisposable
{
    const int StandardError = 2, ExitCode = 2, TimeoutMilliseconds = 100;
    const short PeerClosed = 0x2000;

    // Looked up in advance: the system's loader is locked while it loads the driver, and a first call through LibraryImport would wait for it.
    readonly delegate* unmanaged<PolledFile*, nuint, int, int> poll;
    readonly delegate* unmanaged<int, byte*, nint, nint> write;
    readonly delegate* unmanaged<int, void> exit;
    readonly nint display = OpenDisplay(null);
    readonly int connection;
    volatile bool isWindowOpen;

    public DisplayWatch()
    {
        if (display == 0)
            return;
        connection = GetConnection(display);
        var library = NativeLibrary.Load("libc.so.6");
        poll = (delegate* unmanaged<PolledFile*, nuint, int, int>)NativeLibrary.GetExport(library, "poll");
        write = (delegate* unmanaged<int, byte*, nint, nint>)NativeLibrary.GetExport(library, "write");
        exit = (delegate* unmanaged<int, void>)NativeLibrary.GetExport(library, "_exit");
        new Thread(Watch) { IsBackground = true, Name = nameof(DisplayWatch) }.Start();
    }

    public void Dispose() => isWindowOpen = true;

    void Watch()
    {
        var message = "the display went away while the window opened\n"u8;
        var file = new PolledFile { Descriptor = connection, Events = PeerClosed };
        while (!isWindowOpen)
        {
            if (poll(&file, 1, TimeoutMilliseconds) <= 0)
                continue;
            fixed (byte* bytes = message)
                write(StandardError, bytes, message.Length);
            // Nothing has to be saved yet, and an orderly exit takes longer than the driver.
            exit(ExitCode);
        }
        CloseDisplay(display);
    }

    struct PolledFile
    {
        public int Descriptor;
        public short Events, ReturnedEvents;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(byte* name);

    [LibraryImport("libX11.so.6", EntryPoint = "XConnectionNumber")]
    private static partial int GetConnection(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);
}
