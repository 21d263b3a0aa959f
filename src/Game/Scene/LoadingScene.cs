namespace Tamberlyn.Game;

/// <summary>
/// The first scene: starts the services one after the other behind a bar, lets new players agree to the terms, prepares the game's data
/// and opens the lobby. What fails is reported and left out, or the player is asked; nothing leaves the bar standing.
/// </summary>
public sealed partial class LoadingScene : Singleton<LoadingScene>
{
    public static bool isDebug = true;

    public string sceneName = SceneUtil.LobbyScene;

    /// <summary>A world to open at once instead of the lobby.</summary>
    internal static WorldOptions? World;

    public Canvas? canvas;
    public LoadingMenu? loadingMenu;
    public Text? versionText;

    string failure = "";

    /// <param name="Name">What reports call the step.</param>
    /// <param name="Event">Logged when the step is done.</param>
    /// <param name="IsNeeded">Without it there is no game.</param>
    sealed record Step(string Name, string? Event, float Bar, string Text, bool IsNeeded, Func<Task> Run);

    protected override void OnStart()
    {
        base.OnStart();
        if (IsInstance)
            RunSteps().Forget();
    }

    async Task RunSteps()
    {
        Log.D(isDebug, "");
        foreach (var step in MakeSteps())
            while (!await Run(step))
                if (!await AskForRetry())
                {
                    App.Quit();
                    return;
                }
    }

    Step[] MakeSteps()
    {
        var texts = LocalizationManager.GetLocalizeData();
        return
        [
            new("InitializeAnalytics", "complete_initialize_analytics", 0.1f, texts.loadingAnalyticsData, false, AnalyticsManager.Initialize),
            new("TermOfUseDialog", "complete_term_of_use_dialog", 0.2f, texts.loadingTermOfUseData, true, TermOfUseDialog.Request),
            new("InitializeAds", "complete_initialize_ads", 0.3f, texts.loadingPartnersData, false, AdsManager.Initialize),
            new("InitializeNotifications", "complete_initialize_notification", 0.4f, texts.loadingNotificationData, false, NotificationManager.Initialize),
            new("InitializeGamingServices", null, 0.5f, texts.loadingServicesData, false, GamingServices.Initialize),
            new("InitializeGameData", "complete_initialize_game_data", 0.6f, texts.loadingGameData, true, LoadGameData),
            new("LoadLobbyScene", "complete_load_lobby_scene", 0.9f, texts.loadingSceneData, true, LoadLobbyScene),
        ];
    }

    /// <summary>False when the game can't go on without what failed.</summary>
    async Task<bool> Run(Step step)
    {
        Log.D(isDebug, $"{step.Name} after {Time.SinceStart:F2} s");
        ShowBar(step.Text, step.Bar);
        try
        {
            await step.Run();
            if (step.Event is not null)
                AnalyticsManager.LogEvent(step.Event);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            CrashReporter.SendLog($"LoadingScene.{step.Name}()");
            CrashReporter.SendException(error);
            failure = error.Message;
            return !step.IsNeeded;
        }
    }

    Task<bool> AskForRetry()
    {
        var texts = LocalizationManager.GetLocalizeData();
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        var dialog = YesNoDialogView.GetInstance(canvas!.Transform);
        dialog.SetTitleText(texts.error);
        dialog.SetDescriptionText($"{texts.startFailedDescription}\n\n<size={Theme.Current.smallSize}>{failure}</size>");
        dialog.yesButtonText.Value = texts.retry;
        dialog.noButtonText.Value = texts.quit;
        dialog.SetOnClickYesButton(() => answer.TrySetResult(true));
        dialog.SetOnClickNoButton(() => answer.TrySetResult(false));
        dialog.SetOnClickCloseButton(() => answer.TrySetResult(false));
        dialog.Show();
        return answer.Task;
    }

    /// <summary>The bar moves on with the data, from this step's value to the next one's.</summary>
    Task LoadGameData()
    {
        var text = LocalizationManager.GetLocalizeData().loadingGameData;
        return GameManager.Initialize(part => ShowBar(text, 0.6f + 0.3f * part));
    }

    async Task LoadLobbyScene()
    {
        if (World is { } world)
        {
            World = null;
            world.Open();
            return;
        }
        var load = Scenes.Load(sceneName);
        while (!load.IsDone)
            await Task.Yield();
        Log.D(isDebug, "Scene loaded successfully.");
    }

    void ShowBar(string text, float part)
    {
        loadingMenu.OrNull()?.Show();
        loadingMenu.OrNull()?.ShowLoadingSlider(text, part);
    }
}
