namespace Tamberlyn.Game;

/// <summary>
/// The startup scene: starts the services in order behind a progress bar, asks new players to accept the terms, loads the game data
/// and opens the lobby. A failed optional step is reported and skipped; a failed required step asks the player to retry or quit.
/// </summary>
public sealed partial class LoadingScene : Singleton<LoadingScene>
{
    public static bool isDebug = true;

    public string sceneName = SceneUtil.LobbyScene;

    /// <summary>If set, this is called instead of opening the lobby.</summary>
    internal static Action? EnterStartupWorld;

    public Canvas? canvas;
    public LoadingMenu? loadingMenu;
    public Text? versionText;

    string lastErrorMessage = "";

    /// <param name="Name">The step's name in logs and crash reports: the event that starts it.</param>
    /// <param name="AnalyticsEvent">The analytics event logged when the step completes.</param>
    /// <param name="IsRequired">Whether the game cannot start without this step.</param>
    sealed record Step(string Name, string? AnalyticsEvent, float Progress, string Text, bool IsRequired, Func<Task> Run);

    protected override void OnStart()
    {
        base.OnStart();
        if (IsInstance)
            RunSteps().Forget();
    }

    async Task RunSteps()
    {
        Log.D(isDebug, "");
        foreach (var step in CreateSteps())
            while (!await Run(step))
                if (!await AskForRetry())
                {
                    App.Quit();
                    return;
                }
    }

    Step[] CreateSteps()
    {
        var texts = LocalizationManager.GetLocalizeData();
        return
        [
            new("Start", "complete_initialize_analytics", 0.1f, texts.loadingAnalyticsData, false, StartAnalytics),
            new("OnCompleteInitializeAnalytics", "complete_term_of_use_dialog", 0.2f, texts.loadingTermOfUseData, true, RequestTerms),
            new("OnCompleteTermOfUseDialog", "complete_initialize_ads", 0.3f, texts.loadingPartnersData, false, AdsManager.Initialize),
            new("OnCompleteInitializeAds", "complete_initialize_notification", 0.4f, texts.loadingNotificationData, false, NotificationManager.Initialize),
            new("OnNotificationInitialized", null, 0.5f, texts.loadingServicesData, false, GamingServices.Initialize),
            new("OnGamingServicesInitialized", "complete_initialize_game_data", 0.6f, texts.loadingGameData, true, LoadGameData),
            new("AsyncLoadLobbyScene", "complete_load_lobby_scene", 0.9f, texts.loadingSceneData, true, LoadLobbyScene),
        ];
    }

    static Task StartAnalytics()
    {
        PlayMetricsManager.Instance.StartSession();
        return AnalyticsManager.Initialize();
    }

    static async Task RequestTerms()
    {
        if (TermOfUseDialog.UserIsConsent())
            return;
        await TermOfUseDialog.Request();
        AnalyticsManager.ApplyConsent();
    }

    /// <summary>Returns false if a required step failed.</summary>
    async Task<bool> Run(Step step)
    {
        Log.D(isDebug, $"{step.Name} after {Time.RealTimeSeconds:F2} s");
        ShowProgress(step.Text, step.Progress);
        try
        {
            await step.Run();
            if (step.AnalyticsEvent is not null)
                AnalyticsManager.LogEvent(step.AnalyticsEvent);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            CrashReporter.SendLog($"LoadingScene.{step.Name}()");
            CrashReporter.SendException(error);
            lastErrorMessage = error.Message;
            return !step.IsRequired;
        }
    }

    Task<bool> AskForRetry()
    {
        var texts = LocalizationManager.GetLocalizeData();
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        var dialog = YesNoDialogView.GetInstance(canvas!.Transform);
        dialog.SetTitleText(texts.error);
        dialog.SetDescriptionText($"{texts.startFailedDescription}\n\n<size={Theme.Current.smallSize}>{lastErrorMessage}</size>");
        dialog.yesButtonText.Value = texts.retry;
        dialog.noButtonText.Value = texts.quit;
        dialog.SetOnClickYesButton(() => answer.TrySetResult(true));
        dialog.SetOnClickNoButton(() => answer.TrySetResult(false));
        dialog.SetOnClickCloseButton(() => answer.TrySetResult(false));
        dialog.Show();
        return answer.Task;
    }

    /// <summary>Advances the progress bar from this step's value to the next one's while the data loads.</summary>
    Task LoadGameData()
    {
        var text = LocalizationManager.GetLocalizeData().loadingGameData;
        return GameManager.Initialize(progress => ShowProgress(text, 0.6f + 0.3f * progress));
    }

    async Task LoadLobbyScene()
    {
        if (EnterStartupWorld is { } enterWorld)
        {
            EnterStartupWorld = null;
            enterWorld();
            return;
        }
        var load = Scenes.Load(sceneName);
        while (!load.IsDone)
            await Task.Yield();
        Log.D(isDebug, "Scene loaded successfully.");
    }

    void ShowProgress(string text, float progress)
    {
        loadingMenu.OrNull()?.Show();
        loadingMenu.OrNull()?.ShowLoadingSlider(text, progress);
    }
}
