using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The menu's scene: clears away what a world left behind, and offers what is due.</summary>
public sealed partial class LobbyScene : Component
{
    public static bool isDebug;
    static bool isDamageTold;

    public static LobbyScene? Instance { get => field.OrNull(); private set; }

    /// <summary>Raised when the lobby is ready for the player, not when it goes on to the last session.</summary>
    public static event Action? Started;

    /// <summary>Raised once as soon as the lobby is there, then emptied: for news from the world that was left.</summary>
    public static Action? LobbySceneLoaded;

    /// <summary>The player comes from a world.</summary>
    public static bool ExitWorldScene { get; set; }

    public Canvas? canvas;

    // The windows; each appears when its button is pressed.
    public SceneObject? mainMenu;
    public SceneObject? worldMenu;
    public SceneObject? marketMenu;
    public SceneObject? characterMenu;
    public SceneObject? settingsMenu;

    /// <summary>Where the steps of the tutorial appear.</summary>
    public Transform? tutorialTransform;

    public static void HideLoadingMenu() => LoadingMenu.Existing.OrNull()?.WaitToHide();

    public bool IsActiveAnyMenu() =>
        ((SceneObject?[])[worldMenu, marketMenu, characterMenu, settingsMenu]).Any(static menu => menu is { IsDestroyed: false, ActiveInHierarchy: true });

    protected override void OnCreate()
    {
        Log.D(isDebug, "");
        Instance = this;
        NetworkCheckServer.SetServerCreator(false);
        WorldConstants.WorldBlockSizeX = WorldConstants.WorldBlockSizeY = WorldConstants.WorldBlockSizeZ = 0;
        foreach (var menu in (SceneObject?[])[mainMenu, worldMenu, marketMenu, characterMenu, settingsMenu])
            menu.OrNull()?.SetActive(false);
        foreach (var runner in Runner.Live.ToArray())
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
        mainMenu.OrNull()?.SetActive(true);
        // Nothing that fails below may leave the player before the loading view.
        HideLoadingMenu();
        AudioManager.Instance.PlayMusic(GameDataBase.Instance.lobbySceneMusic.FirstOrDefault(), looping: true);
        AudioManager.Instance.StopAmbient();
        ExitWorldScene = false;
        DisconnectReasonManager.TryShowDialog();
        NetworkCheckServer.TryShowServerNotValidDialog();
        TellAboutDamagedSettings();
        Started?.Invoke();
    }

    /// <summary>Once in each run; the new settings are in use already.</summary>
    void TellAboutDamagedSettings()
    {
        if (isDamageTold || PlayerPrefs.DamagedFile is null || !canvas.Exists())
            return;
        isDamageTold = true;
        var texts = LocalizationManager.GetLocalizeData();
        var dialog = DialogView.GetInstance(canvas.Transform);
        dialog.SetTitleText(texts.attention);
        dialog.SetDescriptionText(texts.settingsDamagedDescription);
        dialog.Show();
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
