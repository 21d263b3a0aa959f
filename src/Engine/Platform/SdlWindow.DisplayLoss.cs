using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

/// <summary>
/// When the X server ends, Xlib ends the process, and with it everything since the last save. Here the game goes on without a window until
/// it has saved. The OpenGL context still works.
/// </summary>
sealed unsafe partial class SdlWindow
{
    static volatile bool isDisplayLost;

    void KeepRunningWithoutDisplay()
    {
        isDisplayLost = false;
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0)
            return;
        try
        {
            SetErrorHandler(&IgnoreError);
            SetExitHandler(display, &LoseDisplay, 0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"The game can't outlast its display: {error.Message}");
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void LoseDisplay(nint display, nint data) => isDisplayLost = true;

    /// <summary>The default one exits before the exit handler is called.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int IgnoreError(nint display) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorExitHandler")]
    private static partial void SetExitHandler(nint display, delegate* unmanaged[Cdecl]<nint, nint, void> handler, nint data);
}
