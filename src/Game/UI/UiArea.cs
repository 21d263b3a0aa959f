namespace Tamberlyn.Game;

sealed class UiArea : GameArea
{
    const string SampleTitle = "Old Harbor";
    const string SampleMessage = "This world was last played three weeks ago. It has 2 villages, 14 chests and a lighthouse that is still under construction.";

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("loading", static _ => OpenLoading()),
        new("hud", static _ => OpenHud(touchControls: false)),
        new("hud-touch", static _ => OpenHud(touchControls: true)),
        new("pause", static canvas => PauseMenu.Build(canvas, static () => Log.Info("Chosen: leave"), static () => Log.Info("Chosen: stuck")).SetActive(true)),
        new("death", static canvas => OpenDeath(canvas)),
        new("emotes", static canvas => EmoteMenu.Build(canvas, static state => Log.Info($"Chosen: {state}")).Show()),
        new("message", static _ => DialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("yes-no", static _ => YesNoDialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("no-connection", static _ => ConnectionDialog.Show()),
        new("consent", static canvas => ConsentDialog.Show(canvas, static isAgreed => Log.Info($"Chosen: {isAgreed}"))),
        new("terms", static canvas => TermOfUseDialog.Build(canvas, static () => Log.Info("Chosen: agree"))),
        new("exit", static canvas => ExitDialog.Build(canvas).rootDialog.SetActive(true)),
        new("wait", static _ => WaitViewManager.Show()),
    ];

    public override void Initialize() => UiServices.Create();

    static void OpenLoading()
    {
        var menu = LoadingMenu.Build();
        menu.SetLoadingView();
        menu.ShowLoadingSlider(SampleTitle, 0.6f);
    }

    static void OpenDeath(Transform canvas)
    {
        var view = DeathView.Build(canvas, static () => Log.Info("Chosen: respawn"), static () => { });
        LocalizationText.Bind(view.SceneObject, _ => view.SetMessage(PlayerEntity.FormDeathMessage("Tom", "Tom", PlayerEntity.DeathCause.Fall)));
        view.SceneObject.SetActive(true);
    }

    static void OpenHud(bool touchControls)
    {
        var quickbar = new QuickBar();
        foreach (var data in PlayerConfigData.Load().quickbar)
            quickbar.TryAdd(SlotProvider.Create(data, 1));
        var hud = PlayerInterface.Build(quickbar, new Inventory(), touchControls, static () => Log.Info("Chosen: leave"), static () => { }, static () => { });
        hud.UpdatePlayerStatsView(new PlayerStateData { health = 13, hunger = 80, thirst = 45, air = 60, armor = 25, level = 11 }, maxHealth: 20, maxAir: 100);
        foreach (var type in Enum.GetValues<ChatLineType>())
            hud.SceneObject.GetInChildren<PublicMessageView>()!.SendChatMessage(type is ChatLineType.Error ? SampleMessage : $"Tom: Meet me at {SampleTitle}", type);
        hud.clockText!.Value = "09:41";
        hud.AddVoiceView(static () => Log.Info("Chosen: microphone"), static () => Log.Info("Chosen: voice chat")).ShowTip(static texts => texts.noMicrophone);
    }
}
