namespace Tamberlyn.Game;

/// <summary>Disables gameplay keys while a text field has the keyboard.</summary>
public static class KeyboardInput
{
    public static bool _InputEnable = true;

    public static bool IsInputEnable() => _InputEnable && !EventSystem.IsTyping;

    public static void SetInputEnable(bool value) => _InputEnable = value;
}
