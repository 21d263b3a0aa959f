namespace Tamberlyn.Game;

/// <summary>
/// Connects the lobby's buttons to its windows. A feature adds an <c>Init…</c> method that builds its window under <see cref="WindowRoot"/>,
/// passes it to <see cref="AddWindow"/> and opens it from <see cref="MainMenu.AddButton"/>.
/// </summary>
public sealed partial class LobbySceneUiService : Singleton<LobbySceneUiService>
{
    readonly List<SceneObject> windows = [];
    LobbyScene scene = null!;

    public LobbyStage Stage { get; private set; } = null!;

    public MainMenu MainMenu { get; private set; } = null!;

    /// <summary>The parent of the windows, in front of the main menu and behind the dialogs.</summary>
    public Transform WindowRoot { get; private set; } = null!;

    public bool AnyWindowActive => windows.Exists(static window => window is { IsDestroyed: false, ActiveInHierarchy: true });

    public static LobbySceneUiService Build(LobbyScene scene, Transform canvas)
    {
        var hub = new SceneObject(nameof(LobbySceneUiService)).Add<LobbySceneUiService>();
        hub.scene = scene;
        hub.Stage = LobbyStage.Build();
        hub.MainMenu = MainMenu.Build(canvas, hub.Stage);
        // At the right in every language, because the logo is at the left.
        var balances = Ui.Rect(canvas, "Balances");
        balances.Mirrors = false;
        CurrencyView.Build(balances);
        hub.WindowRoot = Ui.Rect(canvas, "Windows");
        hub.InitWorld();
        hub.InitCharacter();
        hub.InitMarket();
        hub.InitLuckyBlock();
        hub.InitEditor();
        hub.InitSettings();
        hub.InitExit(canvas);
        hub.SceneObject.Add<LobbyBanner>();
        return hub;
    }

    /// <summary>Hides the window until it is opened. The main menu is hidden for as long as it is active.</summary>
    public SceneObject AddWindow(SceneObject window)
    {
        window.SetActive(false);
        windows.Add(window);
        return window;
    }

    protected override void OnLateFrame()
    {
        var isMenuVisible = !AnyWindowActive && !Stage.IsLoading;
        if (MainMenu.SceneObject.ActiveInHierarchy == isMenuVisible)
            return;
        MainMenu.SceneObject.SetActive(isMenuVisible);
        // A window may have changed the player's look.
        if (isMenuVisible)
            scene.ResetPlayerEntity();
    }

    void InitWorld() => scene.worldMenu = AddWindow(WorldMenu.Build(WindowRoot).SceneObject);

    void InitExit(Transform canvas)
    {
        var exit = Ui.Rect(canvas, "Exit");
        var dialog = ExitDialog.Build(exit);
        MainMenu.AddButton("Quit", "close", static texts => texts.quit, dialog.OnClickCloseDialog);
        // Not on the menu: it appears when the stage has loaded, and would take Escape from a window that is already open.
        exit.SceneObject.Add<BackHandler>().OnBack = dialog.OnClickCloseDialog;
    }
}
