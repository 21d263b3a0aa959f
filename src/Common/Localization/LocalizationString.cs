namespace Tamberlyn.Common;

/// <summary>A string in a content definition. Translations given here take precedence over <see cref="ContentTranslations"/>.</summary>
public sealed class LocalizationString
{
    public string en = "";
    public string fr = "";
    public string de = "";
    public string pt = "";
    public string ru = "";
    public string sp = "";
    public string it = "";
    public string id = "";
    public string hi = "";
    public string ar = "";
    public string vi = "";
    public string th = "";
    public string tr = "";
    public string ja = "";
    public string uk = "";

    /// <summary>The string in the current language, falling back to English.</summary>
    public string Get()
    {
        var locale = LocalizationManager.GetCurrentLocale();
        return GetTranslation(locale) is { Length: > 0 } text ? text : ContentTranslations.Find(locale, en ?? "") ?? en ?? "";
    }

    string? GetTranslation(string code) => code switch
    {
        "fr" => fr, "de" => de, "pt" => pt, "ru" => ru, "es" => sp, "it" => it, "id" => id, "hi" => hi,
        "ar" => ar, "vi" => vi, "th" => th, "tr" => tr, "ja" => ja, "uk" => uk, _ => en,
    };
}
