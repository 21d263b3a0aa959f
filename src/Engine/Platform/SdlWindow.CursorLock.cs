using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

/// <summary>
/// SDL remembers where the cursor was when it was locked, and puts it back there whenever the lock is interrupted. In a window that has shrunk since,
/// that position is outside. On X11, entering and leaving the window then cause each other, and SDL never returns from polling the events.
/// </summary>
sealed unsafe partial class SdlWindow
{
    public void SetCursorLock(bool isLocked) => SDL_SetWindowRelativeMouseMode(window, isLocked);

    static void KeepLockedCursorInside() => SDL_AddEventWatch(&CenterLockedCursor, 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool CenterLockedCursor(nint data, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_RESIZED && App.Window is SdlWindow { window: var window } && SDL_GetWindowRelativeMouseMode(window))
            SDL_WarpMouseInWindow(window, e->window.data1 / 2f, e->window.data2 / 2f);
        return true;
    }
}
