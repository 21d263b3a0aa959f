namespace Tamberlyn.Game;

/// <summary>The rules for world names.</summary>
public sealed partial class WorldMenu
{
    public const int MAX_WORLD_NAME_SIZE = 20;

    /// <summary>Returns the character if it is allowed in a world name, otherwise '\0'.</summary>
    public static char Validate(char typed) => char.IsAsciiLetterOrDigit(typed) || typed == ' ' ? typed : '\0';

    /// <summary>Removes the characters that are not allowed. Empty if only spaces remain.</summary>
    public static string ValidateWorldName(string name)
    {
        var filtered = string.Concat(name.Where(static letter => Validate(letter) != '\0'));
        return string.IsNullOrWhiteSpace(filtered) ? "" : filtered;
    }

    /// <summary>Asks the file system, so that case counts exactly where it does for the files.</summary>
    public static bool IsWorldNameExist(string name) => WorldSaveUtil.Exists(name) || File.Exists(WorldScreenshot.GetPath(name));

    public static string GetNotExistWorldName() => FindFreeName("World", firstNumber: 1);

    public static string GetNotExistTemplateName(string name) => WorldSaveUtil.Exists(name) ? FindFreeName(name, firstNumber: 2) : name;

    static string FindFreeName(string prefix, int firstNumber)
    {
        var number = firstNumber;
        while (WorldSaveUtil.Exists($"{prefix} {number}"))
            number++;
        return $"{prefix} {number}";
    }

    static string NormalizeWorldName(string text) => ValidateWorldName(text) is { Length: > 0 } name ? name[..Math.Min(name.Length, MAX_WORLD_NAME_SIZE)] : "Unknown";

    /// <summary>Corrects a name that the player has typed. A taken name is reported and replaced, and the result is false.</summary>
    bool SetWorldName(WorldForm form)
    {
        if (form.Name.Text == form.AcceptedName)
            return true;
        var name = NormalizeWorldName(form.Name.Text);
        var isTaken = IsWorldNameExist(name);
        form.AcceptName(isTaken ? GetNotExistWorldName() : name);
        if (isTaken)
            ShowMessage(static texts => texts.attention, static texts => texts.dialogDescriptionWorldNameExist);
        return !isTaken;
    }
}
