/*
 * Turns SDL's event queue into calls on Input, App and Screen. PollEvents drains the queue and
 * passes each event to Handle, which picks the receiver by type; events without a case are
 * dropped. Pointer positions are converted on the way from SDL's top-left origin to pixels counted
 * from the lower left corner.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

sealed unsafe partial class SdlWindow
{
    // The mouse ID of mouse events that SDL synthesizes from touches.
    const uint TouchMouseId = unchecked((uint)-1);

    public void PollEvents()
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
            Handle(next);
    }

    /// <summary>
    /// Passing null leaves the event in the queue for PollEvents. Fractions of a millisecond are
    /// cut off, so 0.0167 s waits 16 ms and 0.0005 s doesn't wait. Negative times are raised to 0
    /// because SDL takes -1 as waiting forever.
    /// </summary>
    public bool WaitForEvent(double seconds) => SDL_WaitEventTimeout(null, Math.Max((int)(seconds * 1000), 0));

    void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                // This only sets a flag, unless a subscriber cancels; the remaining events are
                // still handled.
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                // The size must be read first, because the next line passes it on.
                ReadSize();
                Screen.Resize(Width, Height);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                HasFocus = true;
                // Focus also ends a pause. If a restore event follows, NotifyPaused sees no change
                // and raises nothing.
                App.NotifyPaused(false);
                App.NotifyFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                HasFocus = false;
                // Input is told before the subscribers of FocusChanged run.
                Input.FeedFocusLost();
                App.NotifyFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_DID_ENTER_BACKGROUND:
                App.NotifyPaused(true);
                break;
            // A maximized window that was minimized returns to that state.
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
                App.NotifyPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                App.NotifyLowMemory();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                // Keys without a mapping are ignored. Repeats of a held key arrive as further
                // key-down events and are passed on too.
                if (SdlKeys.Find(e.key.scancode) is var key and not Key.None)
                    Input.FeedKey(key, e.key.down);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.FeedText(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.FeedComposition(e.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // The movement is a difference, so it is scaled and its y negated, but unlike the
                // position it isn't subtracted from Height.
                Input.FeedMouse(ToPixels(e.motion.x, e.motion.y), new Vector2(e.motion.xrel, -e.motion.yrel) * Density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                // The position is updated before the button, so that the click lands where it
                // happened. The movement is zero because motion events already report it.
                Input.FeedMouse(ToPixels(e.button.x, e.button.y), Vector2.Zero);
                // The flag marks clicks that SDL made from a touch, which also arrives as finger
                // events. Extra buttons shift down by one: 4 becomes 3.
                Input.FeedButton(ButtonIndex(e.button.button), e.button.down, isFromTouch: (uint)e.button.which == TouchMouseId);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // A flipped wheel reports both axes negated; the sign undoes that.
                var sign = e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Input.FeedWheel(new Vector2(e.wheel.x, e.wheel.y) * sign);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                FeedFinger(e.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                FeedFinger(e.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                FeedFinger(e.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                FeedFinger(e.tfinger, TouchPhase.Canceled);
                break;
        }
    }

    /// <summary>
    /// Finger positions are fractions of the window, so they are multiplied by the pixel size
    /// without Density. In a 1280 by 720 window, (0.25, 0.25) becomes (320, 540).
    /// </summary>
    void FeedFinger(in SDL_TouchFingerEvent finger, TouchPhase phase) =>
        Input.FeedTouch((long)finger.fingerID, new Vector2(finger.x * Width, (1 - finger.y) * Height), phase);

    /// <summary>
    /// With Density 2 and Height 1440, the point (100, 50) becomes (200, 1340).
    /// </summary>
    Vector2 ToPixels(float x, float y) => new(x * Density, Height - y * Density);

    /// <summary>SDL numbers the buttons left, middle, right from 1; the engine numbers them left, right, middle from 0.</summary>
    static int ButtonIndex(int button) => button switch { 1 => 0, 2 => 2, 3 => 1, _ => button - 1 };
}
