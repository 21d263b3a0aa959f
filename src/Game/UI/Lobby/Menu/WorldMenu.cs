namespace Tamberlyn.Game;

/// <summary>The lobby's world selection window.</summary>
public sealed partial class WorldMenu : Component
{
    const int MAX_WORLD_NAME_SIZE = 20;

    /// <summary>Returns the character if it is allowed in a world name, otherwise '\0'.</summary>
    static char Validate(char typed) => char.IsAsciiLetterOrDigit(typed) || typed == ' ' ? typed : '\0';

    static string ValidateWorldName(string name) => string.Concat(name.Where(static letter => Validate(letter) != '\0'));
}
