using System.Globalization;
using System.Reflection;

namespace Tamberlyn.Common;

/// <summary>The languages in the order in which the settings offer them.</summary>
public enum LocalizationLanguage
{
    English, Russian, Spanish, Portuguese, French, German, Italian, Indonesian, Hindi, Arabic, Vietnamese, Thai, Turkish, Japanese, Ukrainian,
}

/// <summary>Selects the current language and provides its localized strings.</summary>
public static partial class LocalizationManager
{
    public const string CURRENT_LOCALE_KEY = "CURRENT_LOCALE_KEY";
    const string DefaultLocale = "en";

    static readonly (string Code, string Name, LocalizationLanguage Language)[] languages =
    [
        ("en", "English", LocalizationLanguage.English),
        ("ru", "Русский", LocalizationLanguage.Russian),
        ("es", "Español", LocalizationLanguage.Spanish),
        ("pt", "Português", LocalizationLanguage.Portuguese),
        ("fr", "Français", LocalizationLanguage.French),
        ("de", "Deutsch", LocalizationLanguage.German),
        ("it", "Italiano", LocalizationLanguage.Italian),
        ("id", "Indonesia", LocalizationLanguage.Indonesian),
        ("ar", "العربية", LocalizationLanguage.Arabic),
        ("vi", "Tiếng Việt", LocalizationLanguage.Vietnamese),
        ("th", "ภาษาไทย", LocalizationLanguage.Thai),
        ("tr", "Türkçe", LocalizationLanguage.Turkish),
        ("ja", "日本語", LocalizationLanguage.Japanese),
        ("uk", "Українська", LocalizationLanguage.Ukrainian),
        ("hi", "हिन्दी", LocalizationLanguage.Hindi),
    ];

    static readonly Dictionary<string, FieldInfo> fields = typeof(LocalizationData)
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).ToDictionary(field => field.Name);

    static string _currentLocale = "";

    static LocalizationManager() => Assets.RegisterLoader(Load);

    public static event Action? LanguageChanged;

    /// <summary>The two-letter code of the current language.</summary>
    public static string GetCurrentLocale()
    {
        if (_currentLocale.Length == 0)
            InitCurrentLocale();
        return _currentLocale;
    }

    /// <summary>Selects the saved language, or the system language on first launch.</summary>
    public static void InitCurrentLocale() =>
        SetCurrentLocale(PlayerPrefs.GetString(CURRENT_LOCALE_KEY) is { Length: > 0 } stored ? stored : GetSystemLocale());

    public static void SetCurrentLocale(string code)
    {
        var isChange = _currentLocale.Length > 0 && _currentLocale != code;
        Fonts.Language = _currentLocale = code;
        PlayerPrefs.SetString(CURRENT_LOCALE_KEY, code);
        if (isChange)
            SafeEvent.Raise(LanguageChanged);
    }

    public static string GetSystemLocale() => GetSupportedLocale(SystemInfo.Language);

    /// <summary>The strings of the current language, falling back to English.</summary>
    public static LocalizationData GetLocalizeData() => Find(GetCurrentLocale()) ?? GetDefaultLocalizeData();

    public static LocalizationData GetDefaultLocalizeData() =>
        Find(DefaultLocale) ?? throw new FileNotFoundException("The default localization file is missing: assets/Localization/en.yaml");

    public static List<string> GetLocaleCodes() => languages.Select(language => language.Code).ToList();

    /// <summary>In the order in which the settings offer the languages.</summary>
    public static List<string> GetSelectorCodes() => [.. languages.OrderBy(static language => language.Language).Select(static language => language.Code)];

    /// <summary>The native language names, in the order of <see cref="GetLocaleCodes"/>.</summary>
    public static List<string> GetLocaleList() => languages.Select(language => language.Name).ToList();

    public static void LocalizeText(Text? label, string fieldName)
    {
        if (label.Exists() && FindString(fieldName) is { } text)
            label.Value = text;
    }

    /// <summary>Replaces the option labels. Does nothing unless there is exactly one string per option.</summary>
    public static void LocalizeDropdown(Dropdown? dropdown, IReadOnlyList<string?>? texts)
    {
        if (!dropdown.Exists() || texts is not { Count: > 0 } || texts.Count != dropdown.Options.Count)
            return;
        dropdown.SetOptions(dropdown.Options.Select((option, i) => texts[i] ?? option).ToArray());
    }

    /// <summary>Writes a number with the separators of the current language.</summary>
    public static string FormatNumber(double value, string format = "N0") =>
        // The font has no narrow no-break space, which French uses.
        value.ToString(format, CultureInfo.GetCultureInfo(GetSupportedLocale(GetCurrentLocale()))).Replace('\u202F', '\u00A0');

    /// <summary>Converts the two-character escape \n in localized strings to line breaks.</summary>
    public static string WithLineBreaks(this string text) => text.Replace("\\n", "\n");

    static string? FindString(string fieldName) =>
        fields.TryGetValue(fieldName, out var field) ? (string?)field.GetValue(GetLocalizeData()) : null;

    static string GetSupportedLocale(string language) => languages.Any(known => known.Code == language) ? language : DefaultLocale;

    static LocalizationData? Find(string code) => Assets.Load<LocalizationData>("Localization/" + code);

    /// <summary>
    /// Fills the strings in three layers: the field names, then English, then the language itself. An incomplete translation
    /// therefore has no gaps, and even a broken file leaves readable text.
    /// </summary>
    static LocalizationData? Load(string path)
    {
        if (Assets.FindFile(path, ".yaml") is not { } file)
            return null;
        var texts = new LocalizationData();
        foreach (var (name, field) in fields)
            field.SetValue(texts, StringUtil.FormatCamelCase(name));
        if (Assets.FindFile("Localization/" + DefaultLocale, ".yaml") is { } english && english != file)
            Fill(texts, english);
        Fill(texts, file);
        return texts;
    }

    static void Fill(LocalizationData texts, string file)
    {
        try
        {
            DataReader.Fill(texts, DataNode.Load(file));
        }
        catch (DataException error)
        {
            Log.Error(error.Message);
        }
    }
}
