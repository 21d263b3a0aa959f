/*
 * Shows images in an X window through two shared memory segments, so that pixels needn't be sent
 * over the connection. Resize has to come first, as it creates the segments. After that, each
 * frame calls Begin for the memory to draw into and Show to put it on the window and switch to the
 * other segment.
 */
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

sealed unsafe partial class XWindowImage : IDisposable
{
    const int ZPixmap = 2, Create = 0x200, Remove = 0;
    readonly nint display, window, gc, visual;
    readonly int depth;
    readonly nint[] images = new nint[2];
    /// <summary>
    /// Lives in native memory because Xlib keeps pointers to the segments, which must not move.
    /// </summary>
    readonly Segment* segments = (Segment*)NativeMemory.AllocZeroed(2, (nuint)sizeof(Segment));
    /// <summary>
    /// Counts the images that were shown but whose completion event Begin hasn't taken yet.
    /// </summary>
    int index, width, height, pending;

    public XWindowImage(nint window)
    {
        this.window = window;
        display = XOpenDisplay(0);
        var attributes = stackalloc byte[512];
        XGetWindowAttributes(display, window, attributes);
        depth = *(int*)(attributes + 20);
        visual = *(nint*)(attributes + 24);
        gc = XCreateGC(display, window, 0, 0);
        Console.WriteLine($"X depth {depth}");
    }

    public void Resize(int newWidth, int newHeight)
    {
        (width, height) = (newWidth, newHeight);
        for (var i = 0; i < 2; i++)
        {
            images[i] = XShmCreateImage(display, visual, (uint)depth, ZPixmap, 0, &segments[i], (uint)width, (uint)height);
            // Four bytes per pixel: 1280 x 720 takes 3,686,400 bytes.
            segments[i].Id = shmget(0, (nuint)(width * height * 4), Create | 0x180);
            segments[i].Address = *(nint*)(images[i] + 16) = shmat(segments[i].Id, 0, 0);
            XShmAttach(display, &segments[i]);
            // Waits until the server has attached the segment. Only then can it be marked for
            // removal, after which it lasts until the last process detaches.
            _ = XSync(display, 0);
            shmctl(segments[i].Id, Remove, 0);
        }
    }

    public nint Begin()
    {
        var e = stackalloc byte[512];
        // After two calls of Show, index is back at the first image, which the server may still be
        // reading. Waiting for one event lowers pending from 2 to 1 and frees that image for
        // drawing.
        if (pending > 1)
        {
            XNextEvent(display, e);
            pending--;
        }
        return segments[index].Address;
    }

    public void Show()
    {
        // The final 1 requests the completion event that Begin waits for.
        XShmPutImage(display, window, gc, images[index], 0, 0, 0, 0, (uint)width, (uint)height, 1);
        XFlush(display);
        pending++;
        index ^= 1;
    }

    public void Dispose()
    {
    }

    /// <summary>
    /// Xlib reads and writes this structure, so the order and sizes of its fields must stay as they
    /// are.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Segment
    {
        public nint Name;
        public int Id;
        public nint Address;
        public int ReadOnly;
    }

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial int XGetWindowAttributes(nint display, nint window, byte* a);
    [LibraryImport("libX11.so.6")] private static partial nint XCreateGC(nint display, nint window, nuint mask, nint values);
    [LibraryImport("libX11.so.6")] private static partial int XSync(nint display, int discard);
    [LibraryImport("libX11.so.6")] private static partial int XFlush(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XNextEvent(nint display, byte* e);
    [LibraryImport("libXext.so.6")] private static partial nint XShmCreateImage(nint display, nint visual, uint depth, int format, nint data, Segment* s, uint w, uint h);
    [LibraryImport("libXext.so.6")] private static partial int XShmAttach(nint display, Segment* s);
    [LibraryImport("libXext.so.6")] private static partial int XShmPutImage(nint display, nint window, nint gc, nint image, int sx, int sy, int x, int y, uint w, uint h, int sendEvent);
    [LibraryImport("libc")] private static partial int shmget(int key, nuint size, int flags);
    [LibraryImport("libc")] private static partial nint shmat(int id, nint address, int flags);
    [LibraryImport("libc")] private static partial int shmctl(int id, int command, nint data);
}
