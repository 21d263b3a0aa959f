using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Input injection, used by the window, drive files and tests. Events are queued and applied at the start of the next frame.</summary>
public static partial class Input
{
    enum Kind { Key, Mouse, Button, Wheel, Touch, Text, Composition, FocusLost }

    readonly record struct Change(Kind Kind, int Code = 0, bool IsOn = false, Vector2 Place = default, Vector2 Delta = default, string Text = "", long Finger = 0, TouchPhase Phase = default);

    const long MouseFinger = long.MinValue;
    static readonly List<Change> waiting = [];
    static readonly List<(long Finger, int Id)> fingers = [];

    public static void FeedKey(Key key, bool isDown) => waiting.Add(new(Kind.Key, (int)key, isDown));

    public static void FeedText(string text) => waiting.Add(new(Kind.Text, Text: text));

    public static void FeedComposition(string text) => waiting.Add(new(Kind.Composition, Text: text));

    /// <summary>The position is in pixels from the bottom left. The delta is separate because a locked cursor has motion but a fixed position.</summary>
    public static void FeedMouse(Vector2 place, Vector2 delta) => waiting.Add(new(Kind.Mouse, Place: place, Delta: delta));

    /// <summary>Buttons outside 0 to 4 are ignored.</summary>
    public static void FeedButton(int button, bool isDown, bool isFromTouch = false) =>
        waiting.Add(new(Kind.Button, button, isDown, Finger: isFromTouch ? 1 : 0));

    public static void FeedWheel(Vector2 notches) => waiting.Add(new(Kind.Wheel, Delta: notches));

    public static void FeedTouch(long finger, Vector2 place, TouchPhase phase) =>
        waiting.Add(new(Kind.Touch, Place: place, Finger: finger, Phase: phase));

    /// <summary>Releases all keys, buttons and touches, because an unfocused window receives no release events.</summary>
    internal static void FeedFocusLost() => waiting.Add(new(Kind.FocusLost));

    /// <summary>Applies the events queued since the last frame.</summary>
    internal static void BeginFrame()
    {
        Array.Clear(down);
        Array.Clear(up);
        Array.Clear(buttonDown);
        Array.Clear(buttonUp);
        typed.Clear();
        MouseDelta = default;
        MouseWheel = default;
        EndTouches();
        // Events queued during this loop are left for the next frame.
        var count = waiting.Count;
        for (var i = 0; i < count; i++)
            Apply(waiting[i]);
        waiting.RemoveRange(0, count);
    }

    internal static void Reset()
    {
        waiting.Clear();
        BeginFrame();
        Array.Clear(held);
        Array.Clear(buttonHeld);
        touches.Clear();
        fingers.Clear();
        MousePosition = default;
        Composition = "";
        MouseAsTouch = false;
        cursorLocked = false;
    }

    static void Apply(in Change change)
    {
        switch (change.Kind)
        {
            case Kind.Key:
                SetKey(change.Code, change.IsOn);
                break;
            case Kind.Text:
                typed.Add(new Typed(change.Text, Key.None, Modifiers));
                Composition = "";
                break;
            case Kind.Composition:
                Composition = change.Text;
                break;
            case Kind.Mouse:
                MousePosition = change.Place;
                MouseDelta += change.Delta;
                if (MouseAsTouch && fingers.Exists(static f => f.Finger == MouseFinger))
                    SetTouch(MouseFinger, change.Place, TouchPhase.Moved);
                break;
            case Kind.Button:
                SetButton(change.Code, change.IsOn, isFromTouch: change.Finger != 0);
                break;
            case Kind.Wheel:
                MouseWheel += change.Delta;
                break;
            case Kind.Touch:
                SetTouch(change.Finger, change.Place, change.Phase);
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
            down[key] |= !held[key];
            held[key] = true;
            typed.Add(new Typed("", (Key)key, Modifiers));
            return;
        }
        up[key] |= held[key];
        held[key] = false;
    }

    static void SetButton(int button, bool isDown, bool isFromTouch)
    {
        if (button < 0 || button >= buttonHeld.Length)
            return;
        (isDown ? buttonDown : buttonUp)[button] |= buttonHeld[button] != isDown;
        buttonHeld[button] = isDown;
        if (button != 0 || isFromTouch)
            return;
        if (isDown && MouseAsTouch)
            SetTouch(MouseFinger, MousePosition, TouchPhase.Began);
        else if (!isDown)
            SetTouch(MouseFinger, MousePosition, TouchPhase.Ended);
    }

    static void SetTouch(long finger, Vector2 place, TouchPhase phase)
    {
        var known = fingers.FindIndex(f => f.Finger == finger);
        if (phase == TouchPhase.Began && known < 0)
        {
            var id = 0;
            while (fingers.Exists(f => f.Id == id))
                id++;
            fingers.Add((finger, id));
            touches.Add(new Touch(id, place, default, TouchPhase.Began));
            return;
        }
        if (known < 0)
            return;
        var index = touches.FindIndex(t => t.Id == fingers[known].Id);
        var before = touches[index];
        // A tap shorter than a frame ends in the next frame; otherwise its Began phase would never be seen.
        if (before.Phase == TouchPhase.Began && phase is TouchPhase.Ended or TouchPhase.Canceled)
            waiting.Add(new(Kind.Touch, Place: place, Finger: finger, Phase: phase));
        if (before.Phase == TouchPhase.Began)
            phase = TouchPhase.Began;
        touches[index] = new Touch(before.Id, place, before.Delta + place - before.Position, phase);
    }

    static void EndTouches()
    {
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

    static void ReleaseAll()
    {
        for (var key = 0; key < held.Length; key++)
            if (held[key])
                SetKey(key, false);
        for (var button = 0; button < buttonHeld.Length; button++)
            if (buttonHeld[button])
                SetButton(button, false, isFromTouch: false);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Canceled };
        Composition = "";
    }
}
