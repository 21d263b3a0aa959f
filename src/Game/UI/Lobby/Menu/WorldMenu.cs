namespace Tamberlyn.Game;

/// <summary>The lobby's window in which the player finds a world.</summary>
public sealed partial class WorldMenu : Component
{
    const int MAX_WORLD_NAME_SIZE = 20;

    /// <summary>Lets through what can be part of a world's name.</summary>
    static char Validate(char typed) => char.IsAsciiLetterOrDigit(typed) || typed == ' ' ? typed : '\0';

    static string ValidateWorldName(string name) => string.Concat(name.Where(static letter => Validate(letter) != '\0'));
}
