namespace Tamberlyn.Game;

/// <summary>Starts the loading, lobby and in-world tutorials at the right moments, until the player has completed the tutorial.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    public const string COMPLTE_TUTORIAL = "COMPLETE_TUTORIAL";

    public static bool isDebug;

    /// <summary>The callback that shows the in-world tutorial, set by that tutorial.</summary>
    public static Action? ShowInWorldTutorial { get; set; }

    /// <summary>An in-world tutorial exists and the player has not completed it.</summary>
    public static bool IsInWorldTutorialPending => ShowInWorldTutorial is not null && Instance is { } manager && manager.IsNotComplete();

    public bool IsComplete() => !Config.TutorialEnable || PlayerPrefs.GetBool(COMPLTE_TUTORIAL);

    public bool IsNotComplete() => !IsComplete();

    /// <summary>Shows the first tutorial. Runs each time the lobby starts, until the in-world tutorial has begun.</summary>
    public void ShowLoadingTutorial()
    {
        Log.D(isDebug, "");
        if (Config.TutorialEnable)
            Show("tutorial_loading_show", "Prefabs/UI/LoadingTutorialView");
    }

    /// <summary>Called by the loading tutorial when the player finishes it.</summary>
    public void CompleteLoadingTutorial() => DailyRewardDialog.ShowWithCondition(() =>
    {
        AnalyticsManager.LogEvent("tutorial_loading_complete");
        ShowLobbyTutorial();
    });

    public void ShowLobbyTutorial()
    {
        Log.D(isDebug, "");
        if (Config.TutorialEnable)
            Show("tutorial_lobby_show", "Prefabs/UI/LobbyTutorialView");
    }

    public void ShowPlayerTutorial()
    {
        Log.D(isDebug, "");
        if (!Config.TutorialEnable || ShowInWorldTutorial is null)
            return;
        AnalyticsManager.LogEvent("tutorial_player_show");
        Unsubscribe();
        ShowInWorldTutorial?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
        if (PlayerPrefs.GetBool(COMPLTE_TUTORIAL))
            return;
        LobbyScene.Started += ShowLoadingTutorial;
        PlayerInterface.Showed += ShowPlayerTutorial;
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    void Unsubscribe()
    {
        LobbyScene.Started -= ShowLoadingTutorial;
        PlayerInterface.Showed -= ShowPlayerTutorial;
    }

    static void Show(string eventName, string path)
    {
        if (LobbyScene.Instance?.tutorialTransform is not { } parent || Assets.Load<Template>(path) is not { } view)
            return;
        AnalyticsManager.LogEvent(eventName);
        view.Instantiate(parent);
    }
}
