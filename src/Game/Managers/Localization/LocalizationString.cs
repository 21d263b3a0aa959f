namespace Tamberlyn.Game;

/// <summary>A string in a content definition, with its translations.</summary>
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
    public string Get() => GetTranslation(LocalizationManager.GetCurrentLocale()) is { Length: > 0 } text ? text : en ?? "";

    string? GetTranslation(string code) => code switch
    {
        "fr" => fr, "de" => de, "pt" => pt, "ru" => ru, "es" => sp, "it" => it, "id" => id, "hi" => hi,
        "ar" => ar, "vi" => vi, "th" => th, "tr" => tr, "ja" => ja, "uk" => uk, _ => en,
    };
}
