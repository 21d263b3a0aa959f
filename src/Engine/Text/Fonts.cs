using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Tamberlyn.Engine;

/// <summary>
/// The UI fonts: the game's font in two weights, with system fonts as a fallback for missing characters.
/// </summary>
public static class Fonts
{
    static readonly Dictionary<(int Character, bool IsBold), FontFace> fallbacks = [];

    /// <summary>The font found last in each range of 256 characters. A search takes 0.2 ms, and neighbors are nearly always in the same font.</summary>
    static readonly Dictionary<(int Range, bool IsBold), FontFace> latestFallbacks = [];

    static readonly Dictionary<(string Family, int Weight, bool IsBold), FontFace> systemFaces = [];
    static FontFace? regular;
    static FontFace? bold;

    /// <summary>Asset paths of the two weights. Set them before the first text is drawn.</summary>
    public static string RegularPath { get; set; } = "Fonts/Nunito-SemiBold";

    public static string BoldPath { get; set; } = "Fonts/Nunito-ExtraBold";

    /// <summary>The UI language code, such as "ja". Selects the direction of the interface and the regional glyph variants of fallback fonts.</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            var wasRightToLeft = IsRightToLeft;
            field = value;
            fallbacks.Clear();
            latestFallbacks.Clear();
            if (IsRightToLeft != wasRightToLeft)
                Canvas.RefreshDirection();
        }
    } = "en";

    /// <summary>Whether the UI language reads from the right. All canvases are mirrored then, see <see cref="RectTransform.Mirrors"/>.</summary>
    public static bool IsRightToLeft => Language == "ar";

    internal static FontFace Regular => regular ??= Load(RegularPath, isBold: false);

    internal static FontFace Bold => bold ??= Load(BoldPath, isBold: true);

    /// <summary>Returns the game's font if it has the character, else a system font. If none has it, the game's font draws its missing-glyph box.</summary>
    internal static FontFace Find(int character, bool isBold)
    {
        var primary = isBold ? Bold : Regular;
        if (character < 128 || primary.HasGlyph(character))
            return primary;
        if (fallbacks.TryGetValue((character, isBold), out var found))
            return found;
        if (!latestFallbacks.TryGetValue((character >> 8, isBold), out found) || !found.HasGlyph(character))
            latestFallbacks[(character >> 8, isBold)] = found = FindSystemFont(character, isBold) ?? primary;
        return fallbacks[(character, isBold)] = found;
    }

    internal static bool CanDraw(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format
        || Find(character.Value, isBold: false).HasGlyph(character.Value);

    static FontFace? FindSystemFont(int character, bool isBold)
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

    /// <summary>CJK characters, whose glyphs differ by language. Japanese variants are used unless the UI language is Chinese or Korean.</summary>
    static bool IsIdeographic(int character) => character is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;

    static FontFace Load(string path, bool isBold)
    {
        if (Assets.FindFile(path, ".ttf", ".otf") is { } file && SKTypeface.FromFile(file) is { } typeface)
            return new FontFace(typeface, isBold);
        Log.Error($"The font '{path}' is missing; using a system font");
        return new FontFace(SKTypeface.FromFamilyName(null, isBold ? SKFontStyle.Bold : SKFontStyle.Normal), isBold);
    }
}
