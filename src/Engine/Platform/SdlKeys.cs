/*
 * Translates SDL's physical key codes into the engine's keys through a lookup array indexed by
 * scancode. Build fills the array once, when the class is initialized, and Find then only reads
 * it, which SdlWindow does for each key event.
 */
using SDL;

namespace Tamberlyn.Engine;

/// <summary>Maps SDL scancodes to <see cref="Key"/>.</summary>
static class SdlKeys
{
    /// <summary>
    /// Scancodes that Build doesn't assign keep the default value of Key.
    /// </summary>
    static readonly Key[] keys = Build();

    /// <summary>
    /// The cast to uint turns a negative code into a huge number, so one comparison rejects both
    /// ends: -1 becomes 4294967295 and yields Key.None instead of an exception.
    /// </summary>
    public static Key Find(SDL_Scancode code) => (uint)code < (uint)keys.Length ? keys[(int)code] : Key.None;

    static Key[] Build()
    {
        var found = new Key[(int)SDL_Scancode.SDL_SCANCODE_COUNT];
        // Range relies on both enumerations listing these keys consecutively and in the same
        // order. Inserting a member between Key.A and Key.Z would shift the letters after it.
        Range(SDL_Scancode.SDL_SCANCODE_A, Key.A, 26);
        // Only 1 to 9 form a run here. SDL places 0 after 9, so Digit0 has its own entry below, as
        // does Pad0.
        Range(SDL_Scancode.SDL_SCANCODE_1, Key.Digit1, 9);
        Range(SDL_Scancode.SDL_SCANCODE_F1, Key.F1, 12);
        Range(SDL_Scancode.SDL_SCANCODE_KP_1, Key.Pad1, 9);
        // These pairs are written after the ranges, so a scancode that appeared in both would take
        // the key given here.
        foreach (var (code, key) in new[]
        {
            (SDL_Scancode.SDL_SCANCODE_0, Key.Digit0), (SDL_Scancode.SDL_SCANCODE_KP_0, Key.Pad0),
            (SDL_Scancode.SDL_SCANCODE_RETURN, Key.Enter), (SDL_Scancode.SDL_SCANCODE_ESCAPE, Key.Escape),
            (SDL_Scancode.SDL_SCANCODE_BACKSPACE, Key.Backspace), (SDL_Scancode.SDL_SCANCODE_TAB, Key.Tab),
            (SDL_Scancode.SDL_SCANCODE_SPACE, Key.Space), (SDL_Scancode.SDL_SCANCODE_MINUS, Key.Minus),
            (SDL_Scancode.SDL_SCANCODE_EQUALS, Key.Equals), (SDL_Scancode.SDL_SCANCODE_LEFTBRACKET, Key.LeftBracket),
            (SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET, Key.RightBracket), (SDL_Scancode.SDL_SCANCODE_BACKSLASH, Key.Backslash),
            (SDL_Scancode.SDL_SCANCODE_SEMICOLON, Key.Semicolon), (SDL_Scancode.SDL_SCANCODE_APOSTROPHE, Key.Apostrophe),
            (SDL_Scancode.SDL_SCANCODE_GRAVE, Key.Backquote), (SDL_Scancode.SDL_SCANCODE_COMMA, Key.Comma),
            (SDL_Scancode.SDL_SCANCODE_PERIOD, Key.Period), (SDL_Scancode.SDL_SCANCODE_SLASH, Key.Slash),
            (SDL_Scancode.SDL_SCANCODE_LEFT, Key.Left), (SDL_Scancode.SDL_SCANCODE_RIGHT, Key.Right),
            (SDL_Scancode.SDL_SCANCODE_UP, Key.Up), (SDL_Scancode.SDL_SCANCODE_DOWN, Key.Down),
            (SDL_Scancode.SDL_SCANCODE_HOME, Key.Home), (SDL_Scancode.SDL_SCANCODE_END, Key.End),
            (SDL_Scancode.SDL_SCANCODE_PAGEUP, Key.PageUp), (SDL_Scancode.SDL_SCANCODE_PAGEDOWN, Key.PageDown),
            (SDL_Scancode.SDL_SCANCODE_INSERT, Key.Insert), (SDL_Scancode.SDL_SCANCODE_DELETE, Key.Delete),
            (SDL_Scancode.SDL_SCANCODE_LSHIFT, Key.LeftShift), (SDL_Scancode.SDL_SCANCODE_RSHIFT, Key.RightShift),
            (SDL_Scancode.SDL_SCANCODE_LCTRL, Key.LeftControl), (SDL_Scancode.SDL_SCANCODE_RCTRL, Key.RightControl),
            (SDL_Scancode.SDL_SCANCODE_LALT, Key.LeftAlt), (SDL_Scancode.SDL_SCANCODE_RALT, Key.RightAlt),
            (SDL_Scancode.SDL_SCANCODE_LGUI, Key.LeftCommand), (SDL_Scancode.SDL_SCANCODE_RGUI, Key.RightCommand),
            (SDL_Scancode.SDL_SCANCODE_KP_ENTER, Key.PadEnter), (SDL_Scancode.SDL_SCANCODE_KP_PLUS, Key.PadPlus),
            (SDL_Scancode.SDL_SCANCODE_KP_MINUS, Key.PadMinus), (SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY, Key.PadMultiply),
            (SDL_Scancode.SDL_SCANCODE_KP_DIVIDE, Key.PadDivide), (SDL_Scancode.SDL_SCANCODE_KP_PERIOD, Key.PadPeriod),
            (SDL_Scancode.SDL_SCANCODE_CAPSLOCK, Key.CapsLock), (SDL_Scancode.SDL_SCANCODE_PRINTSCREEN, Key.PrintScreen),
            (SDL_Scancode.SDL_SCANCODE_PAUSE, Key.Pause), (SDL_Scancode.SDL_SCANCODE_APPLICATION, Key.Menu),
        })
            found[(int)code] = key;
        return found;

        // Writes into the captured array. For the letters, i = 2 maps the scancode of C to Key.A +
        // 2.
        void Range(SDL_Scancode first, Key key, int count)
        {
            for (var i = 0; i < count; i++)
                found[(int)first + i] = key + i;
        }
    }
}
