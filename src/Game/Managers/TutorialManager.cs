namespace Tamberlyn.Game;

/// <summary>Starts the loading, lobby and in-world tutorials at the right moments, until the player has completed the tutorial.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    public const string COMPLTE_TUTORIAL = "COMPLETE_TUTORIAL";

    const string UnfinishedWorldKey = "TUTORIAL_WORLD";

    public static bool isDebug;

    /// <summary>Whether this run shows tutorials at all. Off in tests, and see <see cref="CommandLine.ShowsTutorial"/>.</summary>
    public static bool IsEnabled { get; set; }

    /// <summary>The in-world tutorial is running.</summary>
    public static bool IsInWorldTutorialPending => PlayerTutorialView.IsRunning;

    /// <summary>The name of the world in which the tutorial was interrupted, which the next attempt replaces; empty if there is none.</summary>
    public static string UnfinishedWorld => PlayerPrefs.GetString(UnfinishedWorldKey);

    bool IsNeeded => IsEnabled && IsNotComplete();

    public static void MarkComplete() => PlayerPrefs.Batch(static () =>
    {
        PlayerPrefs.SetBool(COMPLTE_TUTORIAL, true);
        PlayerPrefs.DeleteKey(UnfinishedWorldKey);
    });

    /// <summary>Skipping in the lobby also skips the in-world tutorial.</summary>
    public static void SkipInLobby()
    {
        AnalyticsManager.LogEvent("tutorial_lobby_skip");
        MarkComplete();
    }

    public bool IsComplete() => !Config.TutorialEnable || PlayerPrefs.GetBool(COMPLTE_TUTORIAL);

    public bool IsNotComplete() => !IsComplete();

    /// <summary>Shows the first tutorial. Runs each time the lobby starts, until the tutorial is complete.</summary>
    public void ShowLoadingTutorial()
    {
        Log.D(isDebug, "");
        if (!IsNeeded || Show("tutorial_loading_show", LoadingTutorialView.Path)?.Get<LoadingTutorialView>() is not { } view)
            return;
        view.OnCompleteAction = CompleteLoadingTutorial;
        view.ShowTutorial();
    }

    /// <summary>Called by the loading tutorial when the player finishes it.</summary>
    public void CompleteLoadingTutorial()
    {
        AnalyticsManager.LogEvent("tutorial_show_loading_reward");
        DailyRewardDialog.ShowWithCondition(() =>
        {
            AnalyticsManager.LogEvent("tutorial_loading_complete");
            ShowLobbyTutorial();
        });
    }

    public void ShowLobbyTutorial()
    {
        Log.D(isDebug, "");
        if (IsNeeded)
            Show("tutorial_lobby_show", LobbyTutorialMainView.Path);
    }

    public void ShowPlayerTutorial()
    {
        Log.D(isDebug, "");
        // Its positions only fit the tutorial world.
        if (!IsNeeded || WorldEntity.Instance is not { online: false } world || world.basedOnSnapshot != LobbyWorldView.World.GetSnapshotName())
        {
            // --world can open that world without the tutorial. It then holds the player's own work, and must not be replaced.
            if (SessionManager.WorldName == UnfinishedWorld)
                PlayerPrefs.DeleteKey(UnfinishedWorldKey);
            return;
        }
        PlayerPrefs.SetString(UnfinishedWorldKey, SessionManager.WorldName);
        AnalyticsManager.LogEvent("tutorial_player_show");
        PlayerTutorialView.Build().ShowTutorial();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
        PlayerInterface.Showed += ShowPlayerTutorial;
        if (IsNeeded)
            LobbyScene.Started += ShowLoadingTutorial;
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

    static SceneObject? Show(string eventName, string path)
    {
        if (LobbyScene.Instance?.tutorialTransform is not { } parent || Assets.Load<Template>(path) is not { } view)
            return null;
        AnalyticsManager.LogEvent(eventName);
        return view.Instantiate(parent);
    }
}
