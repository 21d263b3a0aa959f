namespace Tamberlyn.Game;

/// <summary>Sets the <see cref="Text"/> on its object to a localized string.</summary>
public sealed class LocalizationText : Component
{
    Text? _text;

    /// <summary>The name of a <see cref="LocalizationData"/> field.</summary>
    public string key = "";

    protected override void OnCreate() => _text = Get<Text>();

    protected override void OnStart() => LocalizationManager.LocalizeText(_text, key);
}
