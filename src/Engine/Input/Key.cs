/*
 * Defines the key numbers and modifier bits used by Input. Key values index its state arrays,
 * whose length is the number of enum members, so they must run from 0 without gaps.
 */
namespace Tamberlyn.Engine;

/// <summary>Physical keys, named after their position on a US keyboard, so that WASD works on every layout.</summary>
public enum Key
{
    /// <summary>
    /// Also the Key of typing events that carry text.
    /// </summary>
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Enter, Escape, Backspace, Tab, Space,
    Minus, Equals, LeftBracket, RightBracket, Backslash, Semicolon, Apostrophe, Backquote, Comma, Period, Slash,
    Left, Right, Up, Down, Home, End, PageUp, PageDown, Insert, Delete,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, LeftCommand, RightCommand,
    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9,
    PadEnter, PadPlus, PadMinus, PadMultiply, PadDivide, PadPeriod,
    CapsLock, PrintScreen, Pause, Menu,
}

/// <summary>
/// Each modifier is its own bit, so Shift with Control is 3.
/// </summary>
[Flags]
public enum KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4, Command = 8 }
