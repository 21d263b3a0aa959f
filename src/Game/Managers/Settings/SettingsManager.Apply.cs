namespace Tamberlyn.Game;

public static partial class SettingsManager
{
    static string _Locale = "";

    /// <summary>The UI language. A new value takes effect when the settings are saved.</summary>
    public static string Locale { get => LocalizationManager.GetCurrentLocale(); set => _Locale = value; }

    public static bool IsChangeLocale => !string.IsNullOrEmpty(_Locale) && _Locale != LocalizationManager.GetCurrentLocale();

    /// <summary>Saves all settings and applies them to the running game.</summary>
    public static void Save()
    {
        PlayerPrefs.Batch(static () => allSettings.ForEach(static setting => setting.Save()));
        Engine.Quality.Level = Quality;
        UpdateHDRActive();
        AudioManager.Existing.OrNull()?.UpdateSettings();
        Applied?.Invoke();
        if (IsChangeLocale)
            ChangeLocale();
        Log.D(isDebug, $"Quality Level {Engine.Quality.Level}");
    }

    /// <summary>Persists the camera view immediately, without waiting for <see cref="Save"/>.</summary>
    public static void SaveCamera(PlayerViewState view) => PlayerPrefs.SetInt("camera_view", (int)view);

    /// <summary>Like <see cref="SaveCamera"/>. In chunks.</summary>
    public static void SaveViewDistance(int distance)
    {
        ViewDistance = distance;
        viewDistance.Save();
    }

    /// <summary>Derives the shadow distance in blocks from the draw distance in chunks; 0 if shadows are disabled.</summary>
    public static void UpdateShadowDistance(int drawDistance) => RenderSettings.ShadowDistance = IsShadowsEnabled ? (drawDistance - 1) * 16 + 22.6f : 0;

    public static void UpdateHDRActive() => RenderSettings.Hdr = IsPostProcessEnabled;

    /// <summary>Loads the lobby, since the UI only picks up a new language when its scene is rebuilt.</summary>
    public static void HandlePostLocaleChange()
    {
        if (PauseMenu.Instance is not null)
            PauseMenu.ExitWorld();
        else
            GameManager.LoadLobbyScene();
    }

    static void ChangeLocale()
    {
        LocalizationManager.SetCurrentLocale(_Locale);
        LoadingMenu.Existing.OrNull()?.UpdateLocalization();
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
        {
            HandlePostLocaleChange();
            return;
        }
        var texts = LocalizationManager.GetLocalizeData();
        var dialog = DialogView.GetInstance(canvas);
        dialog.SetTitleText(texts.localeChangeTitle);
        dialog.SetDescriptionText(texts.localeChangeDescription);
        dialog.SetButtonText(texts.ok);
        dialog.SetOnClickOkButton(HandlePostLocaleChange);
        dialog.SetOnClickCloseButton(HandlePostLocaleChange);
        dialog.Show();
    }
}
