using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Keyboard, mouse and touch state of the current frame. Reading consumes nothing: all callers in a frame, ticks included, see the same state.
/// </summary>
public static partial class Input
{
    static readonly bool[] held = new bool[Enum.GetValues<Key>().Length];
    static readonly bool[] down = new bool[held.Length];
    static readonly bool[] up = new bool[held.Length];
    static readonly bool[] buttonHeld = new bool[5];
    static readonly bool[] buttonDown = new bool[buttonHeld.Length];
    static readonly bool[] buttonUp = new bool[buttonHeld.Length];
    static readonly List<TypingEvent> typed = [];
    static readonly List<Touch> touches = [];
    static bool cursorLocked;

    /// <summary>True in the frame in which the key was pressed.</summary>
    public static bool KeyDown(Key key) => down[(int)key];

    /// <summary>True while the key is held, and for one frame after a tap that was shorter than a frame.</summary>
    public static bool GetKey(Key key) => held[(int)key] || down[(int)key];

    /// <summary>True in the frame in which the key was released.</summary>
    public static bool KeyUp(Key key) => up[(int)key];

    /// <summary>True in the frame in which the button (0 left, 1 right, 2 middle) was pressed.</summary>
    public static bool MouseDown(int button) => buttonDown[button];

    public static bool GetMouse(int button) => buttonHeld[button] || buttonDown[button];

    public static bool MouseUp(int button) => buttonUp[button];

    /// <summary>True if the button is still down after all events of this frame.</summary>
    internal static bool IsMouseHeld(int button) => buttonHeld[button];

    /// <summary>Pixels from the lower left of the window.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Mouse movement in this frame, in pixels. Also reported while the cursor is locked.</summary>
    public static Vector2 MouseDelta { get; private set; }

    /// <summary>Wheel notches in this frame; positive y is up.</summary>
    public static Vector2 MouseWheel { get; private set; }

    /// <summary>
    /// "Horizontal" and "Vertical" (-1 to 1, from the arrow keys and W, A, S, D), "Mouse X" and "Mouse Y" (the motion of this frame),
    /// "Mouse ScrollWheel".
    /// </summary>
    public static float Axis(string name) => name switch
    {
        "Horizontal" => KeyAxis(Key.A, Key.Left, Key.D, Key.Right),
        "Vertical" => KeyAxis(Key.S, Key.Down, Key.W, Key.Up),
        "Mouse X" => MouseDelta.X * MouseAxisScale,
        "Mouse Y" => MouseDelta.Y * MouseAxisScale,
        "Mouse ScrollWheel" => MouseWheel.Y * 0.1f,
        _ => throw new ArgumentException($"There is no axis '{name}'"),
    };

    /// <summary>Mouse axis value per pixel of movement.</summary>
    public static float MouseAxisScale { get; set; } = 0.05f;

    /// <summary>The active touches. With <see cref="MouseAsTouch"/>, includes the mouse while its left button is down.</summary>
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

    /// <summary>Text and key presses of this frame, in order, including key repeats. Text arrives only while text input is on.</summary>
    public static IReadOnlyList<TypingEvent> TypingEvents => typed;

    /// <summary>The uncommitted IME text, to be shown at the caret.</summary>
    public static string Composition { get; private set; } = "";

    public static KeyModifiers Modifiers =>
        (GetKey(Key.LeftShift) || GetKey(Key.RightShift) ? KeyModifiers.Shift : 0)
        | (GetKey(Key.LeftControl) || GetKey(Key.RightControl) ? KeyModifiers.Control : 0)
        | (GetKey(Key.LeftAlt) || GetKey(Key.RightAlt) ? KeyModifiers.Alt : 0)
        | (GetKey(Key.LeftCommand) || GetKey(Key.RightCommand) ? KeyModifiers.Command : 0);

    /// <summary>Turns text input on. The IME shows its candidate list at the caret (pixels from the bottom left).</summary>
    public static void StartTextInput(Vector2 caret) => App.Window.SetTextInput(true, caret);

    public static void StopTextInput()
    {
        Composition = "";
        App.Window.SetTextInput(false, default);
    }

    static float KeyAxis(Key negative, Key altNegative, Key positive, Key altPositive) =>
        (GetKey(positive) || GetKey(altPositive) ? 1 : 0) - (GetKey(negative) || GetKey(altNegative) ? 1 : 0);
}
