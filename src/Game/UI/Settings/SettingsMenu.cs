namespace Tamberlyn.Game;

/// <summary>The settings window of the lobby and the pause menu. Edits take effect on Save; closing the window drops them.</summary>
public sealed partial class SettingsMenu : BehaviourSingleton<SettingsMenu>
{
    const int MaxQuality = 2;
    const int ControlsSizeCount = 3;

    /// <summary>The values when the window opened.</summary>
    SettingsPreset defaultSettings = new();

    /// <summary>The working copy that the controls edit.</summary>
    SettingsPreset currentSettings = new();

    public void Show()
    {
        MenuFrame.Open(this);
        (defaultSettings, currentSettings) = (SettingsPreset.Load(), SettingsPreset.Load());
        RefreshControls();
        SelectCategory(0);
    }

    public void Close() => ViewFadeUtil.FadeHide(this, this.Hide);

    public void OnBackPressed()
    {
        this.Hide();
        AudioManager.Instance.PlaySoundClick();
    }

    public void SelectCategory(int index)
    {
        MenuFrame.SelectTab(settingsToggle, index);
        foreach (var (i, panel) in settingsPanel.Index())
            panel.SetActive(i == index);
    }

    /// <summary>Stores the working copy, applies it to the running game and closes the window.</summary>
    public void Save()
    {
        var (before, after) = (defaultSettings, currentSettings);
        after.ApplyQualityLevel();
        after.Save();
        var isLanguageChanged = SettingsManager.IsChangeLocale;
        SettingsManager.Save();
        defaultSettings = SettingsPreset.Load();
        Close();
        ApplyToScene(before, after);
        // Everything else applies at once.
        var needsRestart = Quality.GetSampleCount(before.qualityValue) != Quality.GetSampleCount(after.qualityValue);
        if (needsRestart && !isLanguageChanged)
            ShowDialogSettingsAfterRestart();
    }

    public void HigherQuality() => Edit(static settings => settings.qualityValue = Math.Min(settings.qualityValue + 1, MaxQuality));

    public void LoverQuality() => Edit(static settings => settings.qualityValue = Math.Max(settings.qualityValue - 1, 0));

    public void NextCamera() => Edit(static settings => settings.cameraViewDropdown = settings.cameraViewDropdown == 0 ? 1 : 0);

    /// <summary>There are only two views.</summary>
    public void PrevCamera() => NextCamera();

    public void ChangeControlsType() => Edit(static settings => settings.controlsType = settings.controlsType == 0 ? 1 : 0);

    public void ChangeControlsSize(int difference) =>
        Edit(settings => settings.controlsSizeValue = ((settings.controlsSizeValue + difference) % ControlsSizeCount + ControlsSizeCount) % ControlsSizeCount);

    protected override void OnEnable()
    {
        ViewFadeUtil.FadeShow(this);
        AnalyticsManager.LogEvent("open_settings_menu");
    }

    /// <summary>Refreshes what does not follow <see cref="SettingsManager.Applied"/> by itself.</summary>
    static void ApplyToScene(SettingsPreset before, SettingsPreset after)
    {
        ShaderGlobals.SetKeyword("FOG_KEYWORD", after.isFogEnabled);
        if (before.isCloudShadowsEnabled != after.isCloudShadowsEnabled)
            SceneObject.FindFirst<CloudGeneration>()?.SetShadowSupport(after.isCloudShadowsEnabled);
        if (!SceneUtil.IsWorldScene())
            return;
        var areShadowsChanged = before.isShadowsEnabled != after.isShadowsEnabled;
        if (areShadowsChanged)
        {
            MaterialDataBase.Initialize();
            Chunk.AutoSetMaterialModule();
            ChunkEntityPool.ReloadShaders();
        }
        if (areShadowsChanged || before.viewDistanceSlider != after.viewDistanceSlider)
            ThreadSafeEngine.RedrawWorld();
        LocalPlayer.Instance?.SetMicVolume(SettingsManager.MicroVolume);
    }

    /// <summary>The pause menu closes with the notice, and not before: the world would run on behind it.</summary>
    void ShowDialogSettingsAfterRestart()
    {
        var notice = DialogView.Show(Transform.Parent!, static texts => texts.settingsChanged, static texts => texts.settingsRestartDescription);
        notice.SetOnClickOkButton(ClosePauseMenu);
        notice.SetOnClickCloseButton(ClosePauseMenu);

        static void ClosePauseMenu() => PauseMenu.Instance?.SetActive(false);
    }

    void Edit(Action<SettingsPreset> change)
    {
        change(currentSettings);
        RefreshControls();
    }
}
