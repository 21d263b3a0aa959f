namespace Tamberlyn.Engine;

/// <summary>
/// One step of typing, in the order it happened: a text that was entered, or a key that was pressed or repeats while held.
/// </summary>
public readonly record struct Typed(string Text, Key Key, KeyModifiers Modifiers)
{
    /// <summary>The modifier of copy, paste and their like is down: Command on a Mac, Control elsewhere.</summary>
    public bool IsShortcut =>
        (Modifiers & (OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control)) != 0 && (Modifiers & KeyModifiers.Alt) == 0;

    public bool IsShift => (Modifiers & KeyModifiers.Shift) != 0;
}
