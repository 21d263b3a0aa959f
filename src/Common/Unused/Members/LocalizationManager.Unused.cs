namespace Tamberlyn.Common;

public static partial class LocalizationManager
{
    public static LocalizationData GetLocalizationDataByIndex(int index) => Find(GetLocaleCodeByIndex(index)) ?? GetDefaultLocalizeData();

    public static string GetLocaleCodeByIndex(int index) => index >= 0 && index < languages.Length ? languages[index].Code : DefaultLocale;

    public static LocalizationLanguage GetCurrentLocalizationLanguage()
    {
        var code = GetCurrentLocale();
        return Array.Find(languages, language => language.Code == code).Language;
    }

    /// <summary>The localized string for a <see cref="LocalizationData"/> field name; empty if there is no such field.</summary>
    public static string GetLocalizeString(string fieldName) => FindString(fieldName) ?? "";
}
