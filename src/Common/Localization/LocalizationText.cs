namespace Tamberlyn.Common;

/// <summary>Keeps the text of its object in the current language, from <see cref="key"/> or from a callback given to <see cref="Bind"/>.</summary>
public sealed class LocalizationText : Component
{
    Text? _text;
    Action<LocalizationData>? apply;
    string? appliedLocale;

    /// <summary>The name of a <see cref="LocalizationData"/> field.</summary>
    public string key = "";

    /// <summary>Runs the callback now and after every change of language. An inactive object catches up when it is activated.</summary>
    public static void Bind(SceneObject target, Action<LocalizationData> apply)
    {
        var binding = target.Get<LocalizationText>() ?? target.Add<LocalizationText>();
        binding.apply = apply;
        binding.Refresh();
    }

    protected override void OnCreate() => _text = Get<Text>();

    protected override void OnStart()
    {
        if (appliedLocale is null)
            Refresh();
    }

    protected override void OnEnable()
    {
        if (appliedLocale is not null && appliedLocale != LocalizationManager.GetCurrentLocale())
            Refresh();
        LocalizationManager.LanguageChanged += Refresh;
    }

    protected override void OnDisable() => LocalizationManager.LanguageChanged -= Refresh;

    void Refresh()
    {
        appliedLocale = LocalizationManager.GetCurrentLocale();
        if (apply is null)
            LocalizationManager.LocalizeText(_text, key);
        else
            apply(LocalizationManager.GetLocalizeData());
    }
}
