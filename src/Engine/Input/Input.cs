using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Keyboard, mouse and touches as they are in this frame. Reading consumes nothing: every reader of a frame, ticks included, sees the same.
/// </summary>
public static partial class Input
{
    static readonly bool[] held = new bool[Enum.GetValues<Key>().Length];
    static readonly bool[] down = new bool[held.Length];
    static readonly bool[] up = new bool[held.Length];
    static readonly bool[] buttonHeld = new bool[5];
    static readonly bool[] buttonDown = new bool[buttonHeld.Length];
    static readonly bool[] buttonUp = new bool[buttonHeld.Length];
    static readonly List<Typed> typed = [];
    static readonly List<Touch> touches = [];
    static bool cursorLocked;

    /// <summary>True in the frame in which the key went down.</summary>
    public static bool KeyDown(Key key) => down[(int)key];

    /// <summary>True while the key is held, and for one frame after a tap that was shorter than a frame.</summary>
    public static bool GetKey(Key key) => held[(int)key] || down[(int)key];

    /// <summary>True in the frame in which the key came up.</summary>
    public static bool KeyUp(Key key) => up[(int)key];

    public static bool AnyKeyDown => down.AsSpan().Contains(true) || buttonDown.AsSpan().Contains(true);

    /// <summary>The button (0 left, 1 right, 2 middle) went down in this frame.</summary>
    public static bool MouseDown(int button) => buttonDown[button];

    public static bool GetMouse(int button) => buttonHeld[button] || buttonDown[button];

    public static bool MouseUp(int button) => buttonUp[button];

    /// <summary>The button is down at the end of what happened in this frame.</summary>
    internal static bool IsMouseHeld(int button) => buttonHeld[button];

    /// <summary>Pixels from the lower left of the window.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>How far the mouse went in this frame, in pixels; also while the cursor is locked.</summary>
    public static Vector2 MouseDelta { get; private set; }

    /// <summary>Notches of the wheel in this frame; y up is positive.</summary>
    public static Vector2 MouseWheel { get; private set; }

    /// <summary>
    /// "Horizontal" and "Vertical" (-1 to 1, from the arrow keys and W, A, S, D), "Mouse X" and "Mouse Y" (the motion of this frame),
    /// "Mouse ScrollWheel".
    /// </summary>
    public static float Axis(string name) => name switch
    {
        "Horizontal" => Pair(Key.A, Key.Left, Key.D, Key.Right),
        "Vertical" => Pair(Key.S, Key.Down, Key.W, Key.Up),
        "Mouse X" => MouseDelta.X * MouseAxisScale,
        "Mouse Y" => MouseDelta.Y * MouseAxisScale,
        "Mouse ScrollWheel" => MouseWheel.Y * 0.1f,
        _ => throw new ArgumentException($"There is no axis '{name}'"),
    };

    /// <summary>The value of the mouse axes for one pixel.</summary>
    public static float MouseAxisScale { get; set; } = 0.05f;

    /// <summary>The fingers on the screen; with <see cref="MouseAsTouch"/> also the mouse while its left button is down.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>Lets touch controls work on a desktop.</summary>
    public static bool MouseAsTouch { get; set; }

    /// <summary>Hides the cursor and keeps it in the window; only its motion is reported.</summary>
    public static bool CursorLock
    {
        get => cursorLocked;
        set
        {
            if (cursorLocked == value)
                return;
            cursorLocked = value;
            App.Window.SetCursorLock(value);
        }
    }

    public static string Clipboard { get => App.Window.Clipboard; set => App.Window.Clipboard = value; }

    /// <summary>What was typed in this frame, in order, with the repeats of held keys. Texts come only while text entry is on.</summary>
    public static IReadOnlyList<Typed> Typing => typed;

    /// <summary>The unfinished text of an input method, to be shown at the caret.</summary>
    public static string Composition { get; private set; } = "";

    public static KeyModifiers Modifiers =>
        (GetKey(Key.LeftShift) || GetKey(Key.RightShift) ? KeyModifiers.Shift : 0)
        | (GetKey(Key.LeftControl) || GetKey(Key.RightControl) ? KeyModifiers.Control : 0)
        | (GetKey(Key.LeftAlt) || GetKey(Key.RightAlt) ? KeyModifiers.Alt : 0)
        | (GetKey(Key.LeftCommand) || GetKey(Key.RightCommand) ? KeyModifiers.Command : 0);

    /// <summary>Switches text entry on; input methods show their list beside the caret (pixels from the lower left).</summary>
    public static void StartText(Vector2 caret) => App.Window.SetTextEntry(true, caret);

    public static void StopText()
    {
        Composition = "";
        App.Window.SetTextEntry(false, default);
    }

    static float Pair(Key less, Key less2, Key more, Key more2) =>
        (GetKey(more) || GetKey(more2) ? 1 : 0) - (GetKey(less) || GetKey(less2) ? 1 : 0);
}
