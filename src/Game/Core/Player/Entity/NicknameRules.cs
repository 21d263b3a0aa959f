using System.Globalization;
using System.Text;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Which nicknames players can have, and which of them look alike.</summary>
static class NicknameRules
{
    public const int MaxLength = 32;

    /// <summary>Letters and symbols without a shape, and marks that only change how their neighbours are joined.</summary>
    const string Invisible = "\u034F\u115F\u1160\u17B4\u17B5\u180B\u180C\u180D\u180F\u2800\u3164\uFFA0\uFFFC";

    /// <summary>Those that take up room like a space.</summary>
    const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>They separate a speaker from the message.</summary>
    const string Colons = ":\uFF1A\uFE55\uFE13\u2236\uA789\u02D0\u05C3\u0589";

    /// <summary>What letters and digits are taken for.</summary>
    static readonly RetryingLazy<Dictionary<Rune, string>> lookAlikes = new(LoadLookAlikes);

    /// <exception cref="DataException">The file of look-alike letters has an error.</exception>
    public static void CheckContent() => _ = lookAlikes.Value;

    /// <summary>Removes what would break a chat line or a console command, and what nobody can see.</summary>
    public static string Clean(string nick) => NetworkString.Truncate(string.Concat(RemoveHidden(RemoveHidden(nick).Normalize(NormalizationForm.FormKC)).EnumerateRunes().Where(static rune => !IsRareLetter(rune))), MaxLength);

    /// <summary>Also removes colons and whitespace.</summary>
    public static string RemoveHidden(string text)
    {
        var visible = new StringBuilder();
        foreach (var rune in text.EnumerateRunes())
            if (IsVisible(rune))
                visible.Append(rune);
        return visible.ToString();
    }

    /// <summary>Whether the letter looks like a space without being one.</summary>
    public static bool IsBlank(char letter) => Blanks.Contains(letter);

    static bool IsVisible(Rune rune) => !Colons.Contains(rune.ToString(), StringComparison.Ordinal) && rune != Rune.ReplacementChar && !Rune.IsWhiteSpace(rune) && !IsVariationSelector(rune) && !Invisible.Contains(rune.ToString(), StringComparison.Ordinal)
        && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned);

    /// <summary>Scripts in which hardly anybody writes names today. They have dozens of letters that look exactly like Latin ones.</summary>
    static bool IsRareLetter(Rune rune) => Rune.IsLetter(rune)
        && rune.Value is >= 0x03D0 and <= 0x03FF or >= 0x13A0 and <= 0x177F or >= 0x1800 and <= 0x1DFF or >= 0x2C00 and <= 0x2DFF or >= 0xA000 and <= 0xABFF or >= 0x10000 and <= 0x1FFFF;

    static bool IsVariationSelector(Rune rune) => rune.Value is >= 0xFE00 and <= 0xFE0F or >= 0xE0100 and <= 0xE01EF;

    /// <summary>
    /// The same for nicknames that a reader could confuse: they differ only in case, accents, width, symbols, punctuation, or letters such as the Latin and the Cyrillic a.
    /// </summary>
    public static string GetSkeleton(string nick)
    {
        var skeleton = new StringBuilder();
        foreach (var character in nick.Normalize(NormalizationForm.FormKD).EnumerateRunes())
        {
            var rune = Rune.IsDigit(character) ? new Rune('0' + (int)Rune.GetNumericValue(character)) : character;
            if (lookAlikes.Value.TryGetValue(rune, out var shape) || lookAlikes.Value.TryGetValue(Rune.ToLowerInvariant(rune), out shape))
                skeleton.Append(shape);
            else if (rune.Value is < 0x0300 or > 0x036F && !Rune.IsSymbol(rune) && !Rune.IsPunctuation(rune))
                skeleton.Append(Rune.ToLowerInvariant(rune));
        }
        return skeleton.ToString();
    }

    static Dictionary<Rune, string> LoadLookAlikes()
    {
        var shapes = new Dictionary<Rune, string>();
        foreach (var (shape, letters) in DataNode.Load(Assets.FindFile("DataBase/LookAlikes", ".yaml")!).Entries)
            foreach (var letter in letters.Text.EnumerateRunes())
                if (!shapes.TryAdd(letter, shape))
                    throw letters.Error($"'{letter}' is already taken for '{shapes[letter]}'");
        return shapes;
    }
}
