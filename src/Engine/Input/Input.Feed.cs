/*
 * Queues input events and turns them into the state that the rest of Input exposes for a frame.
 * The Feed methods only append to pendingEvents. BeginFrame clears what belonged to the last
 * frame, then replays the queue in order through Apply, which updates keys, buttons, touches and
 * text. It has to run before a frame's readers, since fed events are invisible until then.
 */
using System.Diagnostics;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Input injection, used by the window, drive files and tests. Events are queued and applied at the start of the next frame.</summary>
public static partial class Input
{
    enum Kind { Key, Mouse, Button, Wheel, Touch, Text, Composition, FocusLost }

    /// <summary>
    /// Fields are shared between kinds: Code is a key or a button number, and Finger identifies a
    /// touch, but for a Button event it is 1 if the press came from a touch and 0 otherwise.
    /// </summary>
    readonly record struct InputEvent(Kind Kind, int Code = 0, bool IsDown = false, Vector2 Position = default, Vector2 Delta = default, string Text = "", long Finger = 0, TouchPhase Phase = default);

    /// <summary>
    /// Stands for the mouse in fingers. A fed touch with this number would be merged with the
    /// mouse's touch.
    /// </summary>
    const long MouseFinger = long.MinValue;
    static readonly List<InputEvent> pendingEvents = [];
    /// <summary>
    /// Maps the caller's finger numbers to the small ids in Touch. Entries are added and removed
    /// together with those in touches, so each finger here has a touch with its id.
    /// </summary>
    static readonly List<(long Finger, int Id)> fingers = [];
    static long lastEventTimestamp = Stopwatch.GetTimestamp();

    /// <summary>Real seconds since the player last pressed, released or moved anything.</summary>
    public static double IdleSeconds => Stopwatch.GetElapsedTime(lastEventTimestamp).TotalSeconds;

    public static void FeedKey(Key key, bool isDown) => pendingEvents.Add(new(Kind.Key, (int)key, isDown));

    public static void FeedText(string text) => pendingEvents.Add(new(Kind.Text, Text: text));

    public static void FeedComposition(string text) => pendingEvents.Add(new(Kind.Composition, Text: text));

    /// <summary>The position is in pixels from the bottom left. The delta is separate because a locked cursor has motion but a fixed position.</summary>
    public static void FeedMouse(Vector2 position, Vector2 delta) => pendingEvents.Add(new(Kind.Mouse, Position: position, Delta: delta));

    /// <summary>Buttons outside 0 to 4 are ignored.</summary>
    public static void FeedButton(int button, bool isDown, bool isFromTouch = false) =>
        pendingEvents.Add(new(Kind.Button, button, isDown, Finger: isFromTouch ? 1 : 0));

    public static void FeedWheel(Vector2 notches) => pendingEvents.Add(new(Kind.Wheel, Delta: notches));

    public static void FeedTouch(long finger, Vector2 position, TouchPhase phase) =>
        pendingEvents.Add(new(Kind.Touch, Position: position, Finger: finger, Phase: phase));

    /// <summary>Releases all keys, buttons and touches, because an unfocused window receives no release events.</summary>
    internal static void FeedFocusLost() => pendingEvents.Add(new(Kind.FocusLost));

    /// <summary>Applies the events queued since the last frame.</summary>
    internal static void BeginFrame()
    {
        // Only the transitions are cleared; held and buttonHeld carry over, since a key stays down
        // until its release event.
        Array.Clear(down);
        Array.Clear(up);
        Array.Clear(buttonDown);
        Array.Clear(buttonUp);
        typed.Clear();
        MouseDelta = default;
        MouseWheel = default;
        EndTouches();
        // Events queued during this loop are left for the next frame.
        var count = pendingEvents.Count;
        // Any queued event counts as activity, and the time is that of applying it, not of feeding
        // it.
        if (count > 0)
            lastEventTimestamp = Stopwatch.GetTimestamp();
        // Indexed because SetTouch can append to the list while it is being replayed, which would
        // make a foreach throw.
        for (var i = 0; i < count; i++)
            Apply(pendingEvents[i]);
        pendingEvents.RemoveRange(0, count);
    }

    internal static void Reset()
    {
        // The queue is emptied first, so that BeginFrame clears the frame's state without applying
        // leftover events.
        pendingEvents.Clear();
        BeginFrame();
        Array.Clear(held);
        Array.Clear(buttonHeld);
        touches.Clear();
        fingers.Clear();
        MousePosition = default;
        Composition = "";
        MouseAsTouch = false;
        // Sets the field directly, so unlike the CursorLock setter this doesn't call the window.
        cursorLocked = false;
    }

    static void Apply(in InputEvent inputEvent)
    {
        switch (inputEvent.Kind)
        {
            case Kind.Key:
                SetKey(inputEvent.Code, inputEvent.IsDown);
                break;
            case Kind.Text:
                // Modifiers is read during the replay, so it reflects the keys applied before this
                // text. Entered text replaces the composition, which is why that is cleared.
                typed.Add(new TypingEvent(inputEvent.Text, Key.None, Modifiers));
                Composition = "";
                break;
            case Kind.Composition:
                Composition = inputEvent.Text;
                break;
            case Kind.Mouse:
                MousePosition = inputEvent.Position;
                MouseDelta += inputEvent.Delta;
                if (MouseAsTouch && fingers.Exists(static f => f.Finger == MouseFinger))
                    SetTouch(MouseFinger, inputEvent.Position, TouchPhase.Moved);
                break;
            case Kind.Button:
                SetButton(inputEvent.Code, inputEvent.IsDown, isFromTouch: inputEvent.Finger != 0);
                break;
            case Kind.Wheel:
                MouseWheel += inputEvent.Delta;
                break;
            case Kind.Touch:
                SetTouch(inputEvent.Finger, inputEvent.Position, inputEvent.Phase);
                break;
            case Kind.FocusLost:
                ReleaseAll();
                break;
        }
    }

    static void SetKey(int key, bool isDown)
    {
        if (isDown)
        {
            // A repeat arrives while the key is held and doesn't count as a new press, though it
            // is still added to typed below. The |= keeps an earlier press of the same frame.
            down[key] |= !held[key];
            held[key] = true;
            typed.Add(new TypingEvent("", (Key)key, Modifiers));
            return;
        }
        // Releasing a key that isn't held reports nothing. After a tap within one frame, down and
        // up are both true and held is false.
        up[key] |= held[key];
        held[key] = false;
    }

    static void SetButton(int button, bool isDown, bool isFromTouch)
    {
        if (button < 0 || button >= buttonHeld.Length)
            return;
        (isDown ? buttonDown : buttonUp)[button] |= buttonHeld[button] != isDown;
        buttonHeld[button] = isDown;
        // Only the left button imitates a finger. A press that came from a touch is left out,
        // because it would add a second touch for the same finger.
        if (button != 0 || isFromTouch)
            return;
        // Only the press depends on MouseAsTouch, so a touch still ends if the setting is turned
        // off during a drag. With no mouse touch active, SetTouch ignores the release.
        if (isDown && MouseAsTouch)
            SetTouch(MouseFinger, MousePosition, TouchPhase.Began);
        else if (!isDown)
            SetTouch(MouseFinger, MousePosition, TouchPhase.Ended);
    }

    static void SetTouch(long finger, Vector2 position, TouchPhase phase)
    {
        var fingerIndex = fingers.FindIndex(f => f.Finger == finger);
        if (phase == TouchPhase.Began && fingerIndex < 0)
        {
            // Takes the lowest free id: if 0 and 2 are in use, the new finger gets 1.
            var id = 0;
            while (fingers.Exists(f => f.Id == id))
                id++;
            fingers.Add((finger, id));
            touches.Add(new Touch(id, position, default, TouchPhase.Began));
            return;
        }
        // A move or end without a known beginning is dropped.
        if (fingerIndex < 0)
            return;
        var index = touches.FindIndex(t => t.Id == fingers[fingerIndex].Id);
        var previous = touches[index];
        // A tap shorter than a frame ends in the next frame; otherwise its Began phase would never be seen.
        if (previous.Phase == TouchPhase.Began && phase is TouchPhase.Ended or TouchPhase.Canceled)
            pendingEvents.Add(new(Kind.Touch, Position: position, Finger: finger, Phase: phase));
        // Began outlasts later moves in its first frame, so readers can't miss it.
        if (previous.Phase == TouchPhase.Began)
            phase = TouchPhase.Began;
        // Sums all moves of the frame: from x = 10 to 14 and then 20, Delta.X becomes 4 and then
        // 10.
        touches[index] = new Touch(previous.Id, position, previous.Delta + position - previous.Position, phase);
    }

    static void EndTouches()
    {
        // Runs before the new events are applied, so an ended touch stays visible for one full
        // frame and its id is free afterwards. Going backwards keeps the remaining indices valid
        // during removal.
        for (var i = touches.Count - 1; i >= 0; i--)
        {
            var touch = touches[i];
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                touches.RemoveAt(i);
                fingers.RemoveAll(f => f.Id == touch.Id);
            }
            else
                touches[i] = touch with { Delta = default, Phase = TouchPhase.Stationary };
        }
    }

    /// <summary>
    /// Goes through SetKey and SetButton so that readers see the releases as KeyUp and MouseUp.
    /// </summary>
    static void ReleaseAll()
    {
        for (var key = 0; key < held.Length; key++)
            if (held[key])
                SetKey(key, false);
        for (var button = 0; button < buttonHeld.Length; button++)
            if (buttonHeld[button])
                SetButton(button, false, isFromTouch: false);
        // Comes after the buttons, so a mouse touch just ended by SetButton also becomes Canceled.
        // The next EndTouches removes them all.
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Canceled };
        Composition = "";
    }
}
