using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// When the X server ends, Xlib calls a handler and then ends the process, and with it everything since the last save. Here the handler saves
/// the game and never returns: a graphics driver that asks the dead display for the window's size gets no answer, draws with a random one and crashes.
/// </summary>
sealed unsafe partial class SdlWindow
{
    static void KeepRunningWithoutDisplay()
    {
        if (SDL.SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SetErrorHandler(&HandleLostDisplay);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int HandleLostDisplay(nint display)
    {
        if (!MainThreadContext.IsMainThread)
        {
            MainThreadQueue.Post(App.EndWithoutDisplay);
            Thread.Sleep(Timeout.Infinite);
        }
        App.EndWithoutDisplay();
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
