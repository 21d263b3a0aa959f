using System.Text.RegularExpressions;

namespace Tamberlyn.Common;

/// <summary>Compares each translation with the English texts. Run it after all content has been loaded.</summary>
static partial class TranslationCheck
{
    /// <param name="IsWarning">A missing or unknown key is only a warning: English is shown, so new content must not break the build.</param>
    public readonly record struct Finding(DataException Problem, bool IsWarning);

    public static List<Finding> FindProblems()
    {
        var findings = new List<Finding>();
        var english = DataNode.Load(Assets.FindFile("Localization/en", ".yaml")!).Entries.ToDictionary(static entry => entry.Key, static entry => entry.Value.Text);
        var content = ContentTranslations.SourceTexts.ToDictionary(static text => text);
        foreach (var code in LocalizationManager.GetLocaleCodes().Where(static code => code != "en"))
            foreach (var (path, source, areKeysFields) in new[] { ($"Localization/{code}", english, true), (ContentTranslations.Folder + code, content, false) })
            {
                try
                {
                    if (Assets.FindFile(path, ".yaml") is { } file)
                        findings.AddRange(Compare(DataNode.Load(file), source, areKeysFields));
                    else
                        findings.Add(new(new DataException($"assets/{path}.yaml", 1, "the file is missing"), IsWarning: true));
                }
                catch (DataException error)
                {
                    findings.Add(new(error, IsWarning: false));
                }
            }
        return findings;
    }

    /// <param name="areKeysFields">Whether the keys are fields of <see cref="LocalizationData"/>. An unknown one then keeps the file from loading.</param>
    public static IEnumerable<Finding> Compare(DataNode translation, IReadOnlyDictionary<string, string> english, bool areKeysFields)
    {
        foreach (var (key, value) in translation.Entries)
        {
            if (!english.TryGetValue(key, out var source))
                yield return new(value.Error($"unknown key '{key}'"), IsWarning: !areKeysFields);
            else if (!value.IsEmpty && GetMarkup(value.Text) != GetMarkup(source))
                yield return new(value.Error($"'{key}' must have the placeholders and tags of the English text: {GetMarkup(source)}"), IsWarning: false);
        }
        var missing = english.Where(entry => entry.Value.Length > 0 && translation[entry.Key] is null or { IsEmpty: true }).Select(static entry => entry.Key).Order(StringComparer.Ordinal).ToArray();
        if (missing.Length > 0)
            yield return new(translation.Error($"missing keys: {string.Join(" | ", missing)}"), IsWarning: true);
    }

    /// <summary>In sorted order, because a translation may move them.</summary>
    static string GetMarkup(string text) => string.Join(' ', Markup().Matches(text).Select(static match => match.Value).Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\{\d[^}]*\}|[{}]|</?[a-z]+[^>]*>")]
    private static partial Regex Markup();
}
