namespace Tamberlyn.Game;

public static partial class SettingsManager
{
    static string _Locale = "";

    /// <summary>The language of the texts. A new one takes effect when the settings are saved.</summary>
    public static string Locale { get => LocalizationManager.GetCurrentLocale(); set => _Locale = value; }

    public static bool IsChangeLocale => !string.IsNullOrEmpty(_Locale) && _Locale != LocalizationManager.GetCurrentLocale();

    /// <summary>Stores all options and brings the running game in line with them.</summary>
    public static void Save()
    {
        foreach (var setting in all)
            setting.Save();
        Engine.Quality.Level = Quality;
        UpdateHDRActive();
        AudioManager.Existing.OrNull()?.UpdateSettings();
        Applied?.Invoke();
        if (IsChangeLocale)
            ChangeLocale();
        Log.D(isDebug, $"Quality Level {Engine.Quality.Level}");
    }

    /// <summary>Stores the camera that was used last, without waiting for <see cref="Save"/>.</summary>
    public static void SaveCamera(PlayerViewState view) => PlayerPrefs.SetInt("camera_view", (int)view);

    /// <summary>Shadows, when they are wanted, reach a little less far than the chunks that are drawn.</summary>
    public static void UpdateShadowDistance(int drawDistance) => RenderSettings.ShadowDistance = IsShadowsEnabled ? (drawDistance - 1) * 16 + 22.6f : 0;

    public static void UpdateHDRActive() => RenderSettings.HighRange = IsPostProcessEnabled;

    /// <summary>Shows all texts in the new language, which takes a fresh scene.</summary>
    public static void HandlePostLocaleChange()
    {
        if (SceneUtil.IsWorldScene() && LeaveWorld is not null)
            LeaveWorld();
        else
            GameManager.LoadLobbyScene();
    }

    /// <summary>How the pause menu leaves a world; set by it.</summary>
    public static Action? LeaveWorld { get; set; }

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
