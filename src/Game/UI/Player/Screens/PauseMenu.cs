namespace Tamberlyn.Game;

/// <summary>The pause menu's buttons, from top to bottom.</summary>
public enum PauseButtonId { Resume, Settings, Market, Character, Stuck, Leave }

/// <summary>
/// Opens on Escape or with the pause button. Behind it and the menus that it opens, a world that nobody else can enter stands still.
/// </summary>
public sealed class PauseMenu : Component
{
    readonly List<PauseButtonId> buttonIds = [];

    Transform buttons = null!;
    Action onLeave = null!;
    Text hostAddressHint = null!;
    bool isExitCalled;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => onGameExit = null;

    /// <summary>Raised when the player leaves through the menu. All subscribers are then removed.</summary>
    public static event Action? onGameExit;

    public static PauseMenu? Instance => LocalPlayer.Instance?.playerInterface.pauseMenu;

    public bool IsActive => SceneObject.ActiveInHierarchy;

    /// <summary>Builds the menu, closed.</summary>
    public static PauseMenu Build(Transform parent, bool showsKeys, Action onLeave, Action onStuck)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PauseMenu));
        backdrop.Hide();
        var menu = backdrop.SceneObject.Add<PauseMenu>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: menu.Hide);
        var columns = Ui.Row(GameUi.Window(backdrop.Transform, static texts => texts.pause, showsKeys ? 1020 : 560).Content.Transform, spacing: Theme.Current.padding);
        var left = Ui.Column(columns.Transform).Rect.SetLayoutSize(width: 400).Stretch(height: 0);
        Ui.Icon(left, Theme.Current.Sprite("logo")).Rect.SetLayoutSize(400, 150);
        (menu.buttons, menu.onLeave) = (Ui.Column(left, name: "Buttons").Transform, onLeave);
        menu.hostAddressHint = Ui.Hint(left);
        if (showsKeys)
            KeyHints.BuildTable(columns.Transform).SetLayoutSize(width: 500);
        var resume = menu.AddButton(PauseButtonId.Resume, static texts => texts.resume, menu.Hide, ButtonKind.Primary);
        OnClickShowInterstitial.AddTo(resume, "interstitial_resume", "PauseMenu");
        menu.AddButton(PauseButtonId.Stuck, static texts => texts.stuckRespawn, menu.Hide).OnClick.AddListener(onStuck);
        menu.AddButton(PauseButtonId.Leave, static texts => texts.exit, menu.OnClickExit, ButtonKind.Danger);
        return menu;
    }

    /// <summary>Leaves the world. Returns false if the player isn't in one.</summary>
    public static bool ExitWorld()
    {
        if (Instance is not { } menu)
            return false;
        menu.Exit();
        return true;
    }

    public static void CallOnGameExit()
    {
        var handlers = onGameExit;
        onGameExit = null;
        SafeEvent.Raise(handlers);
    }

    /// <summary>The button's object is named after its id.</summary>
    public Button AddButton(PauseButtonId id, TextSource caption, Action onClick, ButtonKind kind = ButtonKind.Normal)
    {
        var button = GameUi.Button(buttons, $"{id}", caption, onClick, kind);
        button.Transform.SiblingIndex = buttonIds.Count(other => other < id);
        buttonIds.Add(id);
        return button;
    }

    public void SetActive(bool value) => SceneObject.SetActive(value);

    /// <summary>Leaves the world. Further calls do nothing until the menu is opened again.</summary>
    public void Exit()
    {
        if (isExitCalled)
            return;
        isExitCalled = true;
        this.Hide();
        CallOnGameExit();
        onLeave();
    }

    protected override void OnEnable()
    {
        isExitCalled = false;
        HostAddressHint.Show(hostAddressHint, NetworkManager.Instance.OrNull()?.Runner?.HostedPort);
    }

    protected override void OnFrame() => Time.Scale = NetworkManager.Instance?.Runner is { IsRunning: true, IsOnline: false } ? 0 : 1;

    protected override void OnDisable() => Time.Scale = 1;

    void OnClickExit()
    {
        if (NetworkManager.EndsForOthers)
            YesNoDialogView.Show(Transform, static texts => texts.exit, static texts => texts.leaveEndsForAll, FinishAndExit);
        else
            FinishAndExit();
    }

    void FinishAndExit()
    {
        PlayMetricsManager.Instance.FinishGame();
        Exit();
    }
}
