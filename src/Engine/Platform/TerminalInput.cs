using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Tamberlyn.Engine;

/// <summary>Passes what is typed into the terminal, line by line, to the main thread. Nothing happens if the input is closed or ends.</summary>
public static partial class TerminalInput
{
    const int RetryMilliseconds = 1000;

    /// <summary>SIGTTIN, on Linux and on macOS.</summary>
    const int BackgroundReadSignal = 21;
    const nint Ignore = 1;
    const int StandardInput = 0;
    const int GetDescriptorFlags = 1;

    public static void Start(Action<string> onLine)
    {
        if (IsOpen)
            new Thread(() => ReadLines(onLine)) { IsBackground = true, Name = "Terminal input" }.Start();
    }

    /// <summary>
    /// If the process was started without an input, the runtime uses the free descriptor for something else, such as its own signals. Only
    /// an inherited one has no flags: the runtime marks its own to be closed in child processes.
    /// </summary>
    static bool IsOpen => OperatingSystem.IsWindows() || Control(StandardInput, GetDescriptorFlags) == 0;

    static void ReadLines(Action<string> onLine)
    {
        using var input = OpenInput();
        while (true)
        {
            try
            {
                if (input.ReadLine() is not { } line)
                    return;
                MainThreadQueue.Post(() => onLine(line));
            }
            catch (IOException)
            {
                Thread.Sleep(RetryMilliseconds);
            }
        }
    }

    /// <summary>
    /// A shell stops a background process that changes the terminal's mode, as the console classes do before they read, or that reads while
    /// it doesn't ignore the signal. If it does, the read fails instead.
    /// </summary>
    static TextReader OpenInput()
    {
        if (OperatingSystem.IsWindows())
            return Console.In;
        SetSignalHandler(BackgroundReadSignal, Ignore);
        return new StreamReader(new FileStream(new SafeFileHandle(StandardInput, ownsHandle: false), FileAccess.Read, bufferSize: 0));
    }

    [LibraryImport("libc", EntryPoint = "fcntl")]
    private static partial int Control(int descriptor, int command);

    [LibraryImport("libc", EntryPoint = "signal")]
    private static partial nint SetSignalHandler(int signal, nint handler);
}
