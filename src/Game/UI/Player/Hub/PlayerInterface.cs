namespace Tamberlyn.Game;

/// <summary>The hub of the local player's HUD and in-world windows. README.md in the parent folder explains how to add to it.</summary>
public sealed partial class PlayerInterface : Component
{
    // The touch layout shrinks from full size at the first aspect ratio to this scale at the second.
    const float AspectStartAdjust = 1.75f;
    const float AspectEndAdjust = 1.333f;
    const float EndAdjustScale = 0.72f;

    public MainView mainView = null!;
    public QuickbarView? quickbarView;
    public PlayerStatsView playerStatsView = null!;
    public TakeDamageView takeDamageView = null!;
    public TipsView tipsView = null!;
    public PrivateMessageView privateMessageView = null!;
    public DeathView deathView = null!;
    public PauseMenu? pauseMenu;
    public PlayAnimationView playAnimationView = null!;
    public MiniMap miniMap = null!;
    public WorldMiniMap worldMap = null!;
    public Canvas canvas = null!;

    /// <summary>Null unless touch controls are enabled.</summary>
    public MobileInputV2? mobileInput;

    readonly List<Transform> _scalableInterfaceViews = [];

    SceneObject windowStats = null!;
    StatArea windowHealth = null!, windowHunger = null!;
    PositionView playerPosition = null!;
    float _lastAdjustedFactor;
    bool isTouch;

    /// <summary>Raised when the local player's HUD appears.</summary>
    public static event Action? Showed;

    public static float GetInterfaceScale(float aspect) =>
        float.Lerp(EndAdjustScale, 1, Math.Clamp((aspect - AspectEndAdjust) / (AspectStartAdjust - AspectEndAdjust), 0, 1));

    public void SetMainViewState(bool value)
    {
        mainView.SceneObject.SetActive(value);
        if (value && LocalPlayer.Instance is { } player)
            player.cameras.ShowsHands = true;
    }

    /// <summary>Shows or hides the quickbar and the stats.</summary>
    public void ShowQuickBar(bool value) => quickbarView!.Transform.Parent!.SceneObject.SetActive(value);

    /// <summary>Shows or hides the joystick.</summary>
    public void ShowInputs(bool value) => (mobileInput?.inputView as JoystickView)?.SceneObject.SetActive(value);

    /// <summary>Shows or hides the touch buttons under the right thumb.</summary>
    public void ShowRightButtons(bool value) => (mobileInput?.inputView as JoystickView)?.rightControlsContainer.SceneObject.SetActive(value);

    /// <summary>Hides or shows all of the above, which a vehicle replaces with its own controls.</summary>
    public void SetOnFootControlsVisible(bool value)
    {
        ShowQuickBar(value);
        ShowInputs(value);
        ShowRightButtons(value);
    }

    public void UpdatePlayerStatsView(PlayerStateData state, int maxHealth, int maxAir)
    {
        playerStatsView.SetValue(state, maxHealth, maxAir);
        windowHealth.SetValue(state.health, maxHealth);
        windowHunger.SetValue(state.hunger, PlayerStateData.Full);
    }

    /// <summary>Shows or hides the potions and the power-up.</summary>
    public void SetEffectsEnabled(bool value) => effectsContainer.SceneObject.SetActive(value);

    public void ShowThingInfo(BaseData data) => tipsView.Show(data);

    public void ShowToolTip(string text) => tipsView.Show(text);

    /// <summary>Shows a notice to the local player, if there is a HUD.</summary>
    public static void Notify(TextSource text) => LocalPlayer.Instance?.playerInterface.ShowToolTip(text(LocalizationManager.GetLocalizeData()));

    public void SkipThingInfo() => tipsView.Skip();

    public void UnskipThingInfo() => tipsView.Unskip();

    /// <summary>Call after a change of god mode or the game mode: the craft button, the wear bars and the creative catalogue depend on them.</summary>
    public void OnRulesChanged()
    {
        GetButton(HudButtonId.Craft)?.SceneObject.SetActive(WorldEntity.Instance is not { modeData.noCraft: true });
        quickbarView!.UpdateQuickbar();
        TryRedrawAll();
    }

    /// <summary>Also closes every window.</summary>
    public void ShowDeathScreen(bool value)
    {
        CloseAllWindows();
        ClearHighLights();
        QuestSystem.Existing?.Guidance.CompletelyClear();
        QuestSystem.Existing?.Guidance.ResetQuestStep();
        deathView.SetActive(value);
        SetMainViewState(!value);
        if (!value)
            return;
        vehicleView?.Close();
        publicMessageView.Close();
    }

    protected override void OnFrame()
    {
        PollKeys();
        UpdateUseButton();
        worldMap.Prepare();
        TryAdjustInterfaceScale();
    }

    protected override void OnDestroy()
    {
        InputLock.Player.Release(this);
        Destroy(takeDamageView.OrNull()?.SceneObject);
    }

    void OnHandChanged(BaseData? data)
    {
        SetUsePreview(data);
        miniMap.SceneObject.SetActive(data is not null && data == ItemDataBase.Instance?.map);
    }

    void TryAdjustInterfaceScale()
    {
        var factor = GetInterfaceScale((float)Screen.Width / Math.Max(Screen.Height, 1));
        if (factor == _lastAdjustedFactor)
            return;
        _lastAdjustedFactor = factor;
        foreach (var view in _scalableInterfaceViews)
            view.LocalScale = new(factor);
    }
}
