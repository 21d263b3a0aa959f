using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

/// <summary>
/// While a player drags a window or opens its menu, Windows runs a loop of its own inside of <see cref="PollEvents"/>. SDL asks for frames there, so
/// that the game goes on and the guests of a world keep their host.
/// </summary>
sealed unsafe partial class SdlWindow
{
    const int IsModalLoop = 1;

    static void KeepRunningInModalLoops() => SDL_AddEventWatch(&RunFrameInModalLoop, 0);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool RunFrameInModalLoop(nint data, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == IsModalLoop && App.Window is SdlWindow window)
        {
            window.HandleQueuedEvents();
            App.RunFrameInEvent();
        }
        return true;
    }

    void HandleQueuedEvents()
    {
        SDL_Event next;
        while (SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_GETEVENT, (uint)SDL_EventType.SDL_EVENT_FIRST, (uint)SDL_EventType.SDL_EVENT_LAST) > 0)
            Handle(next);
    }
}
