using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The main menu scene. Cleans up after the previous world and shows pending dialogs.</summary>
public sealed partial class LobbyScene : Component
{
    public static bool isDebug;
    static bool hasShownDamagedSettingsDialog;

    public static LobbyScene? Instance { get => field.OrNull(); private set; }

    /// <summary>Raised when the lobby is ready for input; not raised when it rejoins the last session instead.</summary>
    public static event Action? Started;

    /// <summary>Invoked once when the lobby loads, then cleared. Lets a world that is being left defer work to the lobby.</summary>
    public static Action? LobbySceneLoaded;

    /// <summary>True when the lobby is entered from a world.</summary>
    public static bool ExitWorldScene { get; set; }

    public Canvas? canvas;

    // The lobby's windows, each opened by its button.
    public SceneObject? mainMenu;
    public SceneObject? worldMenu;
    public SceneObject? marketMenu;
    public SceneObject? characterMenu;
    public SceneObject? settingsMenu;

    public PlayerEntityPreview? playerEntityPreview;

    /// <summary>The parent of the tutorial views.</summary>
    public Transform? tutorialTransform;

    public static void HideLoadingMenu() => LoadingMenu.Existing.OrNull()?.WaitToHide();

    public bool IsActiveAnyMenu() =>
        ((SceneObject?[])[worldMenu, marketMenu, characterMenu, settingsMenu]).Any(static menu => menu is { IsDestroyed: false, ActiveInHierarchy: true });

    /// <summary>Shows the stored look on the character again.</summary>
    public void ResetPlayerEntity()
    {
        playerEntityPreview?.ResetRendererModel();
        playerEntityPreview?.PlayAnimation("Idle");
    }

    protected override void OnCreate()
    {
        Log.D(isDebug, "");
        Instance = this;
        NetworkCheckServer.SetServerCreator(false);
        // Not on WorldLifetime.Ended, which may be raised after the next world's values have been set.
        SessionManager.ResetValues();
        foreach (var menu in (SceneObject?[])[mainMenu, worldMenu, marketMenu, characterMenu, settingsMenu])
            menu.OrNull()?.SetActive(false);
        foreach (var runner in Runner.Instances.ToArray())
            runner.Shutdown().Forget();
        AnalyticsManager.LogEvent("open_lobby_scene");
        AudioManager.Instance.UpdateSettings();
        SettingsManager.UpdateShadowDistance(2);
        BlockTextureManager.ReapplyActiveTexturePack();
        OnLobbySceneLoaded();
    }

    protected override void OnStart()
    {
        Log.D(isDebug, "");
        SessionManager.LogSettings();
        SessionManager.Auth();
        SessionManager.Nickname = PlayerSaveUtil.GetPlayerNick();
        mainMenu.OrNull()?.SetActive(LobbySceneUiService.Existing is not { Stage.IsLoading: true });
        MainMenu.Instance?.Pager.Init();
        MainMenu.Instance?.UpdateLastWorld().Forget();
        var isReconnecting = TryStartReconnect();
        // Hide it first, so that an exception below can't leave the loading screen up.
        if (!isReconnecting)
            HideLoadingMenu();
        AudioManager.Instance.PlayMusic(GameDataBase.Instance.lobbySceneMusic.FirstOrDefault(), looping: true);
        AudioManager.Instance.StopAmbient();
        if (isReconnecting)
            return;
        if (!ExitWorldScene)
            ShowStartOffers();
        ExitWorldScene = false;
        DisconnectReasonManager.TryShowDialog();
        NetworkCheckServer.TryShowServerShutdownDialog();
        NetworkCheckServer.TryShowServerNotValidDialog();
        TryShowDamagedSettingsDialog();
        ResetPlayerEntity();
        Started?.Invoke();
    }

    void ShowStartOffers()
    {
        if (GamingServices.IsInitialized && !SocialManager.IsAuthenticated)
            SocialManager.Authenticate().Forget();
        if (!IsActiveAnyMenu() && TutorialManager.Instance.IsComplete())
            DailyRewardDialog.ShowWithCondition();
    }

    /// <summary>Shown at most once per run.</summary>
    static void TryShowDamagedSettingsDialog()
    {
        if (hasShownDamagedSettingsDialog || PlayerPrefs.DamagedFile is not { } file)
            return;
        hasShownDamagedSettingsDialog = true;
        DamagedFileDialog.Show(file);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    static void OnLobbySceneLoaded()
    {
        var listeners = LobbySceneLoaded;
        LobbySceneLoaded = null;
        listeners?.Invoke();
        CrashReporter.SendLog("lobby_scene_active");
    }
}
