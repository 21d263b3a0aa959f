namespace Tamberlyn.Game;

sealed class UiArea : GameArea
{
    const string SampleTitle = "Old Harbor";
    const string SampleMessage = "This world was last played three weeks ago. It has 2 villages, 14 chests and a lighthouse that is still under construction.";

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("new-world", OpenLobby),
        new("sessions", OpenSessionList),
        new("password", static canvas => PasswordDialog.Show(canvas, static _ => Log.Info("Chosen: join"))),
        new("saved-worlds", static canvas => SavedWorldList.Show(canvas,
            [new() { name = SampleTitle, seed = 7 }, new() { name = "World 001", seed = 1234567890, biome = 5, size = 2, mode = 1 }], static name => Log.Info($"Chosen: {name}"))),
        new("loading", static _ => OpenLoading()),
        new("message", static _ => DialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("yes-no", static _ => YesNoDialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("no-connection", static _ => ConnectionDialog.Show()),
        new("consent", static canvas => ConsentDialog.Show(canvas, static isAgreed => Log.Info($"Chosen: {isAgreed}"))),
        new("terms", static canvas => TermOfUseDialog.Build(canvas, static () => Log.Info("Chosen: agree"))),
        new("exit", static canvas => ExitDialog.Build(canvas).rootDialog.SetActive(true)),
        new("wait", static _ => WaitViewManager.Show()),
    ];

    public override void Initialize() => UiServices.Create();

    static void OpenLobby(Transform canvas)
    {
        LobbyScene.BuildMenu(canvas, static options => Log.Info($"Chosen: {options}"));
        LookPanel.Build(canvas);
    }

    static void OpenSessionList(Transform canvas) => SessionListView.Build(canvas, static (name, _) => Log.Info($"Chosen: {name}")).SetSessions(
    [
        CreateSampleSession(SampleTitle, WorldMode.Building, WorldBiome.Ocean) with { HasPassword = true },
        CreateSampleSession("Dunes", WorldMode.Survival, WorldBiome.Desert) with { PlayerCount = 10 },
        CreateSampleSession(SessionManager.OfficialWorldName, WorldMode.Survival, WorldBiome.MixedForest) with { PlayerCount = 64, MaxPlayers = 100 },
    ]);

    static Session.SessionInfo CreateSampleSession(string name, WorldMode mode, WorldBiome biome) => new()
    {
        Name = name,
        PlayerCount = 3,
        MaxPlayers = 10,
        Properties = new Dictionary<string, object> { [SessionManager.WorldModeKey] = (int)mode, [SessionManager.WorldBiomeKey] = (int)biome },
    };

    static void OpenLoading()
    {
        var menu = LoadingMenu.Build();
        menu.SetLoadingView();
        menu.ShowLoadingSlider(SampleTitle, 0.6f);
    }
}
