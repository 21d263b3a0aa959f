namespace Tamberlyn.Game;

/// <summary>A text of a definition in all languages.</summary>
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

    /// <summary>The text in the current language, in English where it isn't translated.</summary>
    public string Get() => GetOwn(LocalizationManager.GetCurrentLocale()) is { Length: > 0 } text ? text : en ?? "";

    string? GetOwn(string code) => code switch
    {
        "fr" => fr, "de" => de, "pt" => pt, "ru" => ru, "es" => sp, "it" => it, "id" => id, "hi" => hi,
        "ar" => ar, "vi" => vi, "th" => th, "tr" => tr, "ja" => ja, "uk" => uk, _ => en,
    };
}
