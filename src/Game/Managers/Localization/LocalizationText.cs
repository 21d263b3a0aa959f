namespace Tamberlyn.Game;

/// <summary>Gives the label on its object a text of the current language.</summary>
public sealed class LocalizationText : Component
{
    Text? _text;

    /// <summary>The name of the text.</summary>
    public string key = "";

    protected override void OnCreate() => _text = Get<Text>();

    protected override void OnStart() => LocalizationManager.LocalizeText(_text, key);
}
