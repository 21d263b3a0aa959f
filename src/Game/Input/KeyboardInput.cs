namespace Tamberlyn.Game;

/// <summary>Text fields take the keyboard here, so that letters don't steer the game.</summary>
public static class KeyboardInput
{
    public static bool _InputEnable = true;

    public static bool IsInputEnable() => _InputEnable && !EventSystem.IsTyping;

    public static void SetInputEnable(bool value) => _InputEnable = value;
}
