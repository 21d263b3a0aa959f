/*
 * Keeps a counter per action in PlayerPrefs, signed in or not, and passes the results on to the
 * game services. Each counted action raises its counter and, when signed in, reports the
 * achievements it has just reached; signing in reports everything reached so far. Leaderboard
 * scores are sent at sign-in and when the leaderboards are opened. Reports are started without
 * being awaited, and their failures end in a log warning.
 */
namespace Tamberlyn.Game;

/// <summary>Signs in to the game services, counts placed, broken and crafted blocks, and reports achievements and scores. Main thread only.</summary>
public static class SocialManager
{
    public const string TotalLeaderboard = "total";

    /// <summary>Indexed by <see cref="ScoreCounter"/>.</summary>
    static readonly string[] counterKeys = ["BUILD_BLOCK_ACHIEVEMENT_KEY", "DESTROY_BLOCK_ACHIEVEMENT_KEY", "CRAFT_ACHIEVEMENT_KEY"];

    /// <summary>Whether actions count. A cheating console command switches this off for the rest of its world.</summary>
    public static bool IsEnable { get; set; } = true;

    /// <summary>Whether the player has completed an achievement and not collected its reward.</summary>
    public static bool HasWaitingReward { get; private set; }

    /// <summary>
    /// The initialization check comes first, so the service is not asked for a user before it is
    /// ready.
    /// </summary>
    public static bool IsAuthenticated => GamingServices.IsInitialized && Service.LocalUserId is not null;

    static IGameServices Service => GamingServices.Service;

    /// <summary>
    /// The runtime runs a module initializer once, before other code of the module, so the
    /// subscription needs no caller. The save writes out the counters that AddLocalScore has only
    /// set deferred.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        IsEnable = true;
        PlayerPrefs.Save();
    };

    /// <summary>
    /// Build becomes "build". Renaming a member of the enum therefore changes its leaderboard id.
    /// </summary>
    public static string GetLeaderboardId(ScoreCounter counter) => $"{counter}".ToLowerInvariant();

    /// <summary>Signs in, and tells the player if that fails or is not needed.</summary>
    public static async Task Authenticate()
    {
        if (IsAuthenticated)
            ShowMessage(static texts => texts.gameServices, static texts => texts.dialogUserAuthenticated);
        else if (!await SignIn())
            ShowMessage(static texts => texts.gameServices, static texts => texts.dialogUserFailedAuthenticated);
    }

    public static void ShowAchievementsView() => ShowIfAuthenticated(static canvas => AchievementsMenuService.Show(canvas, Service));

    public static void ShowLeaderBoardView() => ShowIfAuthenticated(static canvas =>
    {
        // The reports are not awaited, so with a service that answers later the menu can open
        // before the new scores have arrived.
        TryReportLeaderBoardScore();
        LeaderBoardMenu.Show(canvas, Service);
    });

    public static void AddBuildScore() => AddLocalScore(ScoreCounter.Build);

    public static void AddDestroyScore() => AddLocalScore(ScoreCounter.Destroy);

    public static void AddCraftScore() => AddLocalScore(ScoreCounter.Craft);

    /// <summary>
    /// The enum value is the index, so the order of ScoreCounter and of counterKeys must change
    /// together.
    /// </summary>
    public static int GetLocalScore(ScoreCounter counter) => PlayerPrefs.GetInt(counterKeys[(int)counter]);

    /// <summary>
    /// Nothing else sets the flag, so after a reward is claimed it keeps its value until this is
    /// called again.
    /// </summary>
    internal static void UpdateWaitingRewards(IEnumerable<string> completed) => HasWaitingReward = completed.Any(static id => !AchievementRewardsData.IsClaimed(id));

    static async Task<bool> SignIn() => GamingServices.IsInitialized && await PlatformService.Start("SocialManager.Authenticate()", static async () =>
    {
        if (!await Service.SignIn())
            return false;
        IsEnable = true;
        // Catches up on what was reached while signed out.
        ReportAchievements(static achievement => GetLocalScore(achievement.counter) >= achievement.count);
        TryReportLeaderBoardScore();
        return true;
    });

    /// <summary>
    /// The count is compared for equality because the score rises by one and so meets each count
    /// exactly once. For a count of 100, the report goes out at 100 and not again at 101; if it
    /// fails or the player is signed out, the sign-in catches up by comparing with &gt;=.
    /// </summary>
    static void AddLocalScore(ScoreCounter counter)
    {
        if (!IsEnable)
            return;
        var score = GetLocalScore(counter) + 1;
        // Writing the file for every block would stall frames.
        PlayerPrefs.SetIntDeferred(counterKeys[(int)counter], score);
        if (IsAuthenticated)
            ReportAchievements(achievement => achievement.counter == counter && achievement.count == score);
    }

    static void ReportAchievements(Predicate<AchievementRewardsData.Achievement> isReached)
    {
        // Sign-in sends achievements again that were reported before, which the service must
        // accept without effect. Each report then reloads the completed list, so the waiting
        // reward is also refreshed when nothing new was reached.
        foreach (var achievement in AchievementRewardsData.Instance.achievements.FindAll(isReached))
            Report(async () =>
            {
                await Service.CompleteAchievement(achievement.id);
                UpdateWaitingRewards(await Service.LoadCompletedAchievements());
            }).Forget();
    }

    static void TryReportLeaderBoardScore()
    {
        if (!IsEnable)
            return;
        var counters = Enum.GetValues<ScoreCounter>();
        // A service that writes to PlayerPrefs before its first await, as LocalGameServices does,
        // makes all its writes inside this one batch.
        PlayerPrefs.Batch(() =>
        {
            // The cast makes Sum add in long. Over int it would throw an OverflowException once
            // the counters together pass 2147483647.
            Report(() => Service.ReportScore(TotalLeaderboard, counters.Sum(static counter => (long)GetLocalScore(counter)))).Forget();
            foreach (var counter in counters)
                Report(() => Service.ReportScore(GetLeaderboardId(counter), GetLocalScore(counter))).Forget();
        });
    }

    /// <summary>A failed report is repeated only by the next sign-in.</summary>
    static async Task Report(Func<Task> send)
    {
        try
        {
            // Calling send inside the try also catches a service that throws before it returns a
            // task.
            await send();
        }
        catch (Exception error)
        {
            Log.Warning($"A report to the game services failed: {error.Message}");
        }
    }

    static void ShowIfAuthenticated(Action<Transform> show)
    {
        if (!IsAuthenticated)
            ShowMessage(static texts => texts.error, static texts => texts.dialogUserNotAuthenticated);
        else if (CanvasUtil.GetCanvasTransform() is { } canvas)
            show(canvas);
    }

    static void ShowMessage(TextSource title, TextSource description)
    {
        if (CanvasUtil.GetCanvasTransform() is { } canvas)
            DialogView.Show(canvas, title, description);
    }
}
