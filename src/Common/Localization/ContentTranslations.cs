using System.Collections.Concurrent;

namespace Tamberlyn.Common;

/// <summary>
/// Translations of the titles and descriptions in content definitions. Each language has one file that maps the English text to its translation,
/// so a translator never edits a definition, and a text that many definitions share is translated once.
/// </summary>
static class ContentTranslations
{
    public const string Folder = "Localization/Content/";

    static readonly ConcurrentDictionary<string, Dictionary<string, string>> tables = [];
    static readonly ConcurrentDictionary<string, bool> sourceTexts = [];

    /// <summary>The English texts of all definitions loaded so far.</summary>
    public static ICollection<string> SourceTexts => sourceTexts.Keys;

    public static void AddSourceText(string english)
    {
        if (english.Length > 0)
            sourceTexts.TryAdd(english, true);
    }

    public static string? Find(string locale, string english) => tables.GetOrAdd(locale, Load).GetValueOrDefault(english);

    /// <summary>A damaged file is logged, and English is shown.</summary>
    static Dictionary<string, string> Load(string locale)
    {
        try
        {
            return Assets.FindFile(Folder + locale, ".yaml") is { } file
                ? DataNode.Load(file).Entries.Where(static entry => !entry.Value.IsEmpty).ToDictionary(static entry => entry.Key, static entry => entry.Value.Text)
                : [];
        }
        catch (DataException error)
        {
            Log.Error(error.Message);
            return [];
        }
    }
}
