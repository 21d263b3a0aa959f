namespace Tamberlyn.Game;

/// <summary>The hub of the local player's HUD and in-world windows. README.md in the parent folder explains how to add to it.</summary>
public sealed partial class PlayerInterface : Component
{
    public MainView mainView = null!;
    public QuickbarView? quickbarView;
    public PlayerStatsView playerStatsView = null!;
    public TakeDamageView takeDamageView = null!;
    public TipsView tipsView = null!;
    public PrivateMessageView privateMessageView = null!;
    public DeathView deathView = null!;
    public PauseMenu? pauseMenu;
    public Text? clockText;

    // Screen regions reserved for other systems. All but the chat hide with the main view.
    public RectTransform chatArea = null!;
    public RectTransform effectsContainer = null!;
    public RectTransform questArea = null!;
    public RectTransform currencyArea = null!;
    public RectTransform vehicleArea = null!;

    /// <summary>Null unless touch controls are enabled.</summary>
    public MobileInputV2? mobileInput;

    /// <summary>Null in offline worlds.</summary>
    public VoiceView? voiceView;

    Vector3Int shownTime;

    public static PlayerInterface Build(QuickBar quickbar, Inventory inventory, bool touchControls, Action onLeave, Action onRespawn, Action onStuck)
    {
        var root = Ui.Canvas("Interface", CanvasOrder.Hud).Transform;
        var hub = root.SceneObject.Add<PlayerInterface>();
        hub.mainView = MainView.Build(root);
        var main = hub.mainView.Transform;
        hub.takeDamageView = TakeDamageView.Build(root);
        if (touchControls)
            hub.mobileInput = TouchControls.Build(main);
        // Touch input aims at the touched point, so the crosshair is optional there.
        if (hub.mobileInput is null || SettingsManager.CrosshairToggleCache)
            Ui.Icon(main, "crosshair");
        hub.quickbarView = QuickbarView.Build(main, quickbar, inventory);
        hub.playerStatsView = PlayerStatsView.Build(main);
        hub.AddRegions(root, main);
        hub.AddButtonBars(main);
        hub.publicMessageView = PublicMessageView.Build(root, hub.chatArea.AnchoredPosition, WorldEntity.Instance is { online: true }, ChatSender.Send);
        hub.clockText = HudStyle.Label(main, TextAnchor.MiddleRight);
        hub.clockText.Rect.Pin(Vector2.One, new(-20, -170), new(200, 40));
        if (hub.mobileInput is null)
            KeyHints.BuildIfUnseen(main);
        hub.privateMessageView = PrivateMessageView.Build(root);
        hub.windows = Ui.Rect(root, "Windows");
        hub.deathView = DeathView.Build(root, onRespawn, onBack: () => hub.pauseMenu!.Show());
        hub.pauseMenu = PauseMenu.Build(root, onLeave, onStuck);
        hub.tipsView = TipsView.Build(root);
        root.SceneObject.Add<BackHandler>().OnBack = hub.OnBackPressed;
        hub.windowBackHandler = hub.windows.SceneObject.Add<BackHandler>();
        (hub.windowBackHandler.OnBack, hub.windowBackHandler.Enabled) = (hub.OnBackPressed, false);
        return hub;
    }

    /// <summary>Adds the windows and buttons of the other systems. The player calls it once, after <see cref="Build"/>.</summary>
    public void Bind(PlayerEntity player)
    {
        AddInventoryWindows(player);

        AddChat(player);

        AddPotionsAndPowerUps(player);

        AddWallet(player);
    }

    public VoiceView AddVoiceView(Action onToggleMicrophone, Action onToggleChannel) =>
        voiceView = VoiceView.Build(mainView.Transform, onToggleMicrophone, onToggleChannel);

    public void SetMainViewState(bool value) => mainView.SceneObject.SetActive(value);

    public void UpdatePlayerStatsView(PlayerStateData state, int maxHealth, int maxAir) => playerStatsView.Show(state, maxHealth, maxAir);

    public void ShowThingInfo(BaseData data) => tipsView.Show(data);

    public void ShowToolTip(string text) => tipsView.Show(text);

    public void SkipThingInfo() => tipsView.Skip();

    public void UnskipThingInfo() => tipsView.Unskip();

    /// <summary>Also closes every window.</summary>
    public void ShowDeathScreen(bool value)
    {
        CloseAllWindows();
        deathView.SceneObject.SetActive(value);
        SetMainViewState(!value);
        if (!value)
            return;
        pauseMenu?.SetActive(false);
        publicMessageView.Close();
    }

    protected override void OnFrame()
    {
        PollKeys();
        if (LightDayNight.Instance.OrNull() is not { } clock || clockText is null || clock.displayTimeV3 with { Z = 0 } == shownTime)
            return;
        shownTime = clock.displayTimeV3 with { Z = 0 };
        clockText.Value = $"{shownTime.X:00}:{shownTime.Y:00}";
    }

    protected override void OnDestroy() => InputLock.Player.Release(this);

    // Each system implements its part in its own folder.
    partial void AddInventoryWindows(PlayerEntity player);

    partial void AddChat(PlayerEntity player);

    partial void AddPotionsAndPowerUps(PlayerEntity player);

    partial void AddWallet(PlayerEntity player);

    void AddRegions(Transform root, Transform main)
    {
        effectsContainer = Ui.Rect(main, "Effects").Pin(Vector2.UnitY, new(20, -20), new(560, 80));
        questArea = Ui.Rect(main, "QuestArea").Pin(Vector2.UnitY, new(20, -112), new(560, 150));
        currencyArea = Ui.Rect(main, "CurrencyArea").Pin(Vector2.One, new(-20, -116), new(560, 48));
        vehicleArea = Ui.Rect(main, "VehicleArea").Anchor(Vector2.Zero, Vector2.UnitX);
        (vehicleArea.OffsetMin, vehicleArea.OffsetMax) = (new(20, 20), new(-20, 360));
        chatArea = Ui.Rect(root, "ChatArea").Pin(Vector2.Zero, new(20, mobileInput is null ? 240 : 360), new(680, mobileInput is null ? 480 : 360));
    }
}
