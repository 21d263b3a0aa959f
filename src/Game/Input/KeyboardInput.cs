namespace Tamberlyn.Game;

/// <summary>Disables gameplay keys while a text field has the keyboard.</summary>
public static class KeyboardInput
{
    /// <summary>The setter counts as one owner of <see cref="InputLock.Keyboard"/>; it does not release the others.</summary>
    public static bool _InputEnable
    {
        get => !InputLock.Keyboard.IsLocked;
        set => InputLock.Keyboard.SetHeld(typeof(KeyboardInput), !value);
    }

    public static bool IsInputEnable() => _InputEnable && !EventSystem.IsTyping && !EventSystem.WasTyping;

    public static void SetInputEnable(bool value) => _InputEnable = value;
}
