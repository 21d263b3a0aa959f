using SkiaSharp;

namespace Tamberlyn.Engine;

/// <summary>
/// The fonts of the interface: the game's own in two weights, and for characters that it lacks whatever the system has.
/// </summary>
public static class Fonts
{
    static readonly Dictionary<(int Character, bool IsBold), FontFace> substitutes = [];
    static readonly Dictionary<(string Family, int Weight, bool IsBold), FontFace> systemFaces = [];
    static FontFace? regular;
    static FontFace? bold;

    /// <summary>Asset paths of the two weights. Set them before the first text is drawn.</summary>
    public static string RegularPath { get; set; } = "Fonts/Nunito-SemiBold";

    public static string BoldPath { get; set; } = "Fonts/Nunito-ExtraBold";

    /// <summary>The language of the interface ("ja"), by which shared characters get the right shapes.</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            substitutes.Clear();
        }
    } = "en";

    internal static FontFace Regular => regular ??= Load(RegularPath, isBold: false);

    internal static FontFace Bold => bold ??= Load(BoldPath, isBold: true);

    /// <summary>The face for a character: the game's own, else one of the system; the game's own with its empty box when nobody has it.</summary>
    internal static FontFace Find(int character, bool isBold)
    {
        var own = isBold ? Bold : Regular;
        if (character < 128 || own.Has(character))
            return own;
        if (!substitutes.TryGetValue((character, isBold), out var found))
            substitutes[(character, isBold)] = found = FindInSystem(character, isBold) ?? own;
        return found;
    }

    static FontFace? FindInSystem(int character, bool isBold)
    {
        var style = isBold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var found = SKFontManager.Default.MatchCharacter("Noto Sans", style, [IsIdeographic(character) && Language is not ("zh" or "ko") ? "ja" : Language], character);
        if (found is null)
            return null;
        var key = (found.FamilyName, found.FontWeight, isBold);
        if (!systemFaces.TryGetValue(key, out var face))
            systemFaces[key] = face = new FontFace(found, isBold);
        return face;
    }

    /// <summary>Shared by several languages that draw it differently; it is drawn as in Japanese unless the interface speaks Chinese or Korean.</summary>
    static bool IsIdeographic(int character) => character is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;

    static FontFace Load(string path, bool isBold)
    {
        if (Assets.FindFile(path, ".ttf", ".otf") is { } file && SKTypeface.FromFile(file) is { } typeface)
            return new FontFace(typeface, isBold);
        Log.Error($"The font '{path}' is missing, a font of the system takes its place");
        return new FontFace(SKTypeface.FromFamilyName(null, isBold ? SKFontStyle.Bold : SKFontStyle.Normal), isBold);
    }
}
