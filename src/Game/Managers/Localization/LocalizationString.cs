namespace Tamberlyn.Game;

/// <summary>A text of a definition in all languages.</summary>
public sealed partial class LocalizationString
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

    public string Get() => en;
}
