namespace Tamberlyn.Engine;

/// <summary>
/// One keyboard event: either entered text, or a key press or repeat.
/// </summary>
public readonly record struct TypingEvent(string Text, Key Key, KeyModifiers Modifiers)
{
    /// <summary>True if the shortcut modifier (as for copy and paste) is down: Command on macOS, Control elsewhere.</summary>
    public bool IsShortcut =>
        (Modifiers & (OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control)) != 0 && (Modifiers & KeyModifiers.Alt) == 0;

    public bool IsShift => (Modifiers & KeyModifiers.Shift) != 0;
}
