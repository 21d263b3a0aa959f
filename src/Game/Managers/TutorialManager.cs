namespace Tamberlyn.Game;

/// <summary>Knows whether the player has finished the tutorial, and shows its parts at the right moments until then.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    public const string COMPLTE_TUTORIAL = "COMPLETE_TUTORIAL";

    public static bool isDebug;

    /// <summary>Raised when the in-world interface appears; set off by it.</summary>
    public static Action? PlayerInterfaceShowed;

    /// <summary>Shows the part that is played in the world; set by it.</summary>
    public static Action? ShowPlayerPart { get; set; }

    public bool IsComplete() => !Config.TutorialEnable || PlayerPrefs.GetBool(COMPLTE_TUTORIAL);

    public bool IsNotComplete() => !IsComplete();

    /// <summary>The first part, at every start of the lobby until the one in the world has begun.</summary>
    public void ShowLoadingTutorial()
    {
        Log.D(isDebug, "");
        if (Config.TutorialEnable)
            Show("tutorial_loading_show", "Prefabs/UI/LoadingTutorialView");
    }

    /// <summary>Called by the first part when the player has come to its end.</summary>
    public void CompleteLoadingTutorial()
    {
        AnalyticsManager.LogEvent("tutorial_loading_complete");
        ShowLobbyTutorial();
    }

    public void ShowLobbyTutorial()
    {
        Log.D(isDebug, "");
        if (Config.TutorialEnable)
            Show("tutorial_lobby_show", "Prefabs/UI/LobbyTutorialView");
    }

    public void ShowPlayerTutorial()
    {
        Log.D(isDebug, "");
        if (!Config.TutorialEnable)
            return;
        AnalyticsManager.LogEvent("tutorial_player_show");
        Unsubscribe();
        ShowPlayerPart?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.Keep(SceneObject);
        if (PlayerPrefs.GetBool(COMPLTE_TUTORIAL))
            return;
        LobbyScene.Started += ShowLoadingTutorial;
        PlayerInterfaceShowed += ShowPlayerTutorial;
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    void Unsubscribe()
    {
        LobbyScene.Started -= ShowLoadingTutorial;
        PlayerInterfaceShowed -= ShowPlayerTutorial;
    }

    static void Show(string eventName, string path)
    {
        if (LobbyScene.Instance?.tutorialTransform is not { } parent || Assets.Load<Template>(path) is not { } view)
            return;
        AnalyticsManager.LogEvent(eventName);
        view.Instantiate(parent);
    }
}
