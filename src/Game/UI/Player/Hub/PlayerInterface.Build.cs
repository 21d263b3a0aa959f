/*
 * Assembles the HUD in two stages. Build creates the canvas, bars, screen regions, views and the
 * windows that need no player; Bind then lets each system add its own windows and buttons for the
 * local player. The order of calls matters in both, because later children are drawn in front and
 * later steps use fields that earlier ones have set.
 */
namespace Tamberlyn.Game;

/// <summary>The HUD's layout. Later children are drawn in front of earlier ones.</summary>
public sealed partial class PlayerInterface
{
    // Screen regions reserved for other systems. All but the chat hide with the main view.
    public RectTransform chatArea = null!;
    /// <summary>
    /// These regions are null until AddRegions has run within Build.
    /// </summary>
    public RectTransform effectsContainer = null!;
    public RectTransform questArea = null!;
    public RectTransform currencyArea = null!;
    public RectTransform vehicleArea = null!;

    ClockView clock = null!;

    /// <summary>Builds the parts that need no player, so that the HUD can be previewed alone.</summary>
    public static PlayerInterface Build(QuickBar quickbar, bool touchControls, Action onLeave, Action onRespawn, Action onStuck)
    {
        var canvas = Ui.Canvas("Interface", CanvasOrder.Hud);
        var (root, hub) = (canvas.Transform, canvas.SceneObject.Add<PlayerInterface>());
        (hub.canvas, hub.isTouch) = (canvas, touchControls);
        // Thumbs, the number keys and the tutorial's words know only one layout. Plates and windows mirror their contents.
        canvas.Rect.Mirrors = false;
        hub.mainView = MainView.Build(root, touchControls);
        // What is attached to main hides with the main view; what is attached to root, such as the
        // chat, the death screen and the windows, doesn't.
        var main = hub.mainView.Transform;
        hub.takeDamageView = TakeDamageView.Build();
        if (touchControls)
            hub.mobileInput = TouchControls.Build(main);
        else
            KeyHints.BuildIfUnseen(main);
        // Comes after the touch controls, because it looks in mobileInput for the joystick parts
        // to scale.
        hub.AddBottomBar(main, quickbar);
        hub.AddToolbar(main);
        hub.AddRegions(root, main);
        hub.privateMessageView = PrivateMessageView.Build(root);
        // The pause menu doesn't exist yet, so the lambda reads the field only when it is called.
        // Building that menu afterwards puts it in front of the death screen.
        hub.deathView = DeathView.Build(root, onRespawn, onPause: () => hub.pauseMenu!.Show());
        hub.pauseMenu = PauseMenu.Build(root, showsKeys: !touchControls, onLeave, onStuck);
        hub.windows = Ui.Rect(root, "Windows");
        // Turns mirroring back on for this layer, as it was switched off for the canvas above.
        hub.windows.Mirrors = true;
        hub.AddWindowStats(root);
        hub.AddHighlightHand();
        hub.tipsView = TipsView.Build(root);
        hub.AddBackHandlers();
        // Needs the windows layer and the quickbar view from the steps above.
        hub.AddOwnWindows();
        return hub;
    }

    /// <summary>Adds the windows and buttons of the other systems. The player calls it once, after <see cref="Build"/>.</summary>
    public void Bind(LocalPlayer player)
    {
        AddInventoryWindows(player);
        AddCrafting(player);
        AddTrade(player);
        AddQuests();

        AddChat(player.Entity);

        AddPotionsAndPowerUps(player);

        AddWallet(player.Entity);
        AddBuildings();
        AddRewards(player.Entity);

        MountView.AddTo(this, player);
        AddVehicleControls();
        // Voice buttons appear only in an online world with a network manager. Each press reads
        // the microphone's state anew and asks for the opposite.
        if (WorldEntity.Instance is { online: true } && NetworkManager.Instance is { } network)
            AddVoiceButtons(() => network.EnableVoiceChat(!network.IsMicroActive), () => network.ToggleMuteAll());
        // Comes last, when the windows and buttons of all the systems exist.
        OnRulesChanged();
        SafeEvent.Raise(Showed);
    }

    /// <summary>
    /// Takes the actions from the caller, so the buttons themselves need no network.
    /// </summary>
    public void AddVoiceButtons(Action onToggleMicrophone, Action onToggleChannel) => mainView.SetVoiceButtons(
        AddButton(HudButtonId.Microphone, "microphoneOff", static texts => texts.microphoneButton, Keys.Instance.microphone, onToggleMicrophone),
        AddButton(HudButtonId.VoiceChat, "soundOff", static texts => texts.voiceChatButton, Keys.Instance.voiceChat, onToggleChannel));

    // Each system implements its part in its own folder.
    partial void AddInventoryWindows(LocalPlayer player);

    /// <summary>
    /// A call to a part that has no implementation is simply left out, so Bind works without it.
    /// </summary>
    partial void AddChat(PlayerEntity player);

    partial void AddPotionsAndPowerUps(LocalPlayer player);

    partial void AddWallet(PlayerEntity player);

    /// <summary>
    /// The row is as wide as its contents, so the pivot decides which way it grows as buttons are
    /// added: to the left with x = 1, to the right with x = 0.
    /// </summary>
    static RectTransform AddButtonRow(Transform parent, string name, Vector2 pivot, Vector2 position)
    {
        var row = Ui.Row(parent, spacing: 6, name: name).Rect.Anchor(new(0.5f), new(0.5f)).FitContents(width: true);
        (row.Pivot, row.AnchoredPosition) = (pivot, position);
        return row;
    }

    void AddBottomBar(Transform main, QuickBar quickbar)
    {
        var bottom = Ui.Rect(main, "BottomBar").Pin(new(0.5f, 0), default, default);
        quickbarView = QuickbarView.Build(bottom, quickbar, showsKeys: !isTouch);
        playerStatsView = PlayerStatsView.Build(bottom);
        // The offset from the bottom center to a point 12 units beyond the quickbar's right end,
        // at half its height. The left row uses the same offset with X negated: a width of 600
        // would give 312 and -312.
        var side = new Vector2(QuickbarView.Width / 2 + 12, HudStyle.Margin + QuickbarView.Height / 2);
        leftOfQuickbar = AddButtonRow(bottom, "LeftOfQuickbar", new(1, 0.5f), side with { X = -side.X });
        rightOfQuickbar = AddButtonRow(bottom, "RightOfQuickbar", new(0, 0.5f), side);
        contextButtons = AddButtonRow(bottom, "ContextButtons", Vector2.Zero, new(side.X, 156));
        // Without touch controls mobileInput is null and the pattern fails, so nothing is
        // registered for scaling.
        if (mobileInput?.inputView is JoystickView joystick)
            _scalableInterfaceViews.AddRange([bottom, joystick.Transform.Parent!, joystick.rightControlsContainer.Parent!]);
    }

    /// <summary>Health and hunger below the windows, which hide the rest of the HUD: the player can still be attacked.</summary>
    void AddWindowStats(Transform root)
    {
        // A second pair of stats is needed because those in the bottom bar hide with the main
        // view. It stays inactive until a window needs it.
        var rect = Ui.Rect(root, "WindowStats").Pin(new(0.5f, 0), new(0, HudStyle.Margin), new(QuickbarView.Width, StatArea.Height));
        (windowHealth, windowHunger) = (new StatArea(rect, "Health", "heart", isRight: false, row: 0), new StatArea(rect, "Hunger", "food", isRight: true, row: 0));
        windowStats = rect.SceneObject;
        windowStats.SetActive(false);
    }

    void AddToolbar(Transform main)
    {
        // AddButtonRow anchors a row to the center, so the second Anchor call moves this one to
        // the top right corner, from where it grows to the left.
        toolbar = AddButtonRow(main, "Toolbar", Vector2.One, new(-HudStyle.Margin)).Anchor(Vector2.One, Vector2.One);
        if (isTouch)
            _scalableInterfaceViews.Add(toolbar);
        clock = ClockView.Build(toolbar, HudButton.GetSize(isTouch));
        miniMap = MiniMap.Build(main, top: 180, imageSize: isTouch ? 288 : 384);
        // Attached to the root, so it doesn't hide with the main view.
        playerPosition = PositionView.BuildForKey(Transform);
        ((RectTransform)playerPosition.Transform).Pin(Vector2.Zero, new(HudStyle.Margin, 120), new(280, 40));
        playerPosition.Hide();
    }

    void AddRegions(Transform root, Transform main)
    {
        const float Margin = HudStyle.Margin;
        effectsContainer = Ui.Rect(main, "Effects").Pin(Vector2.UnitY, new(Margin, -Margin), new(560, 80));
        // The effects above are 80 units high and start at the margin, so the two regions stay
        // apart as long as the margin is at most 32.
        questArea = Ui.Rect(main, "QuestArea").Pin(Vector2.UnitY, new(Margin, -112), new(560, 150));
        currencyArea = Ui.Rect(main, "CurrencyArea").Pin(Vector2.One, new(-Margin, -120), new(560, 48));
        // Stretches across the bottom edge: the offsets leave the margin at the sides and below,
        // and put the top at 360.
        vehicleArea = Ui.Rect(main, "VehicleArea").Anchor(Vector2.Zero, Vector2.UnitX);
        (vehicleArea.OffsetMin, vehicleArea.OffsetMax) = (new(Margin), new(-Margin, 360));
        // With touch controls the chat sits higher and is shorter, from 420 to 780 instead of 240
        // to 720. The message view below takes its position from this area, so the area must come
        // first.
        chatArea = Ui.Rect(root, "ChatArea").Pin(Vector2.Zero, new(Margin, isTouch ? 420 : 240), new(680, isTouch ? 360 : 480));
        publicMessageView = PublicMessageView.Build(root, chatArea.AnchoredPosition, WorldEntity.Instance is { online: true }, ChatSender.Send);
    }

    void AddOwnWindows()
    {
        var keys = Keys.Instance;
        // The player is looked up when an animation is chosen, since there may be none while the
        // HUD is being built.
        playAnimationView = AddWindow(PlayAnimationView.Build(windows, static state => LocalPlayer.Instance?.PlayPlayerAnimationActionLPC(state, showAnimationCamera: true)), closeKey: keys.emotes);
        worldMap = AddWindow(WorldMiniMap.Build(windows), closeKey: keys.map);
        AddButton(HudButtonId.Emotes, "hudEmotes", static texts => texts.animations, keys.emotes, () => ShowView(playAnimationView));
        AddButton(HudButtonId.CameraView, "hudCamera", static texts => texts.cameraView, keys.cameraView, static () => LocalPlayer.Instance?.CycleView());
        AddButton(HudButtonId.Map, "hudMap", static texts => texts.worldMap, keys.map, () => ShowView(worldMap));
        var pause = AddButton(HudButtonId.Pause, "pause", static texts => texts.pause, keys.freeMouse, OnBackPressed);
        pause.IsKeyPolled = false;
        // Where there are quests, their button leads to the rewards.
        AttentionMark.AddTo(pause.SceneObject, static () => SocialManager.HasWaitingReward && !QuestSystem.IsEnable);
        AddUseButton();
        quickbarView!.HandChanged += OnHandChanged;
        // The event reports only later changes, so the handler is called once by hand for the slot
        // that is active now.
        OnHandChanged(quickbarView.GetActiveEntry().slot.baseData);
    }
}
