/*
 * Ties rewards, videos and achievements into the game through the hooks of GameArea: start steps,
 * sample screens, database loaders and a command that moves the clock forward. The achievement and
 * leaderboard samples share a helper that fills a local provider with a score and some completed
 * achievements.
 */
namespace Tamberlyn.Game;

/// <summary>Rewards, videos and achievements.</summary>
sealed class RewardsArea : GameArea
{
    /// <summary>
    /// Both steps have the same StartOrder, so only their place in the list puts TimeManager first.
    /// Keep it there, because the time rewards count against TimeManager.Now.
    /// </summary>
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.Economy, "TimeManager.Initialize", TimeManager.Initialize, IsRequired: false),
        new(StartOrder.Economy, "TimeRewardManager.Initialize", TimeRewardManager.Initialize, IsRequired: false),
    ];

    /// <summary>
    /// The database is read inside the lambdas, so an empty list fails when its sample is opened,
    /// not when the samples are listed.
    /// </summary>
    public override IEnumerable<ScreenSample> Screens =>
    [
        new("reward", static _ => RewardDialog.ShowAmount(new(CurrencyType.Gold, 300))),
        new("reward-daily", static _ => DailyRewardDialog.Show()),
        new("reward-time", static _ => TimeRewardDialog.ShowDialog()),
        new("reward-series", static _ => SerialRewardVideoDialog.Show()),
        new("reward-video", static _ => RewardVideoDialog.Show(new(CurrencyType.Diamonds, 12))),
        new("reward-auto-video", static _ => AutoRewardVideoDialog.Show().Enabled = false),
        new("reward-pack", static _ => RewardVideoPackDialog.Show(GameDataBase.Instance.resourcesItemDataList[0])),
        new("reward-map", static _ => MapRewardDialog.Init(GameDataBase.Instance.worldsItemDataList[0], dayCount: 7)),
        new("unlock-content", static _ => UnlockContentDialog.Init(GameDataBase.Instance.textureProductDataList[^1], null, null)),
        new("currency-shop", static _ => ShopMenu.Show(CurrencyType.Gold)),
        new("video", static _ => AdVideoView.Show(isRewarded: true, static isWatched => Log.Info($"Watched: {isWatched}")).Enabled = false),
        new("notification", static canvas =>
            NotificationView.Show(canvas, static texts => texts.notificationDailyRewardTitle, static texts => texts.notificationDailyRewardDescription)),
        new("achievements", static canvas => AchievementsMenuService.Show(canvas, CreateSampleServices())),
        new("leaderboard", static canvas => LeaderBoardMenu.Show(canvas, CreateSampleServices())),
    ];

    public override void RegisterContent()
    {
        AchievementRewardsData.Register();
        VideoRewardsData.Register();
    }

    public override void RegisterDriveCommands() => DriveCommands.RegisterAction("skip-minutes MINUTES", static line =>
    {
        var offset = TimeSpan.FromMinutes(line.Number(1));
        // The minutes are read before this action is returned, but the clock only when it runs.
        // Each run wraps the current clock, so shifts add up: 5 and then 10 put it 15 minutes
        // ahead.
        return () => TimeManager.Clock = new ShiftedClock(TimeManager.Clock, offset);
    });

    /// <summary>The local provider in an environment of its own. All its requests complete at once.</summary>
    static LocalGameServices CreateSampleServices()
    {
        // Announcements are turned off before the loop below completes any achievement.
        var services = new LocalGameServices { AnnouncesAchievements = false };
        services.Start("preview");
        services.SignIn();
        services.ReportScore(SocialManager.TotalLeaderboard, 1240);
        // With more than five achievements, the sample shows completed and open ones together;
        // with fewer, all are completed.
        foreach (var achievement in AchievementRewardsData.Instance.achievements.Take(5))
            services.CompleteAchievement(achievement.id);
        return services;
    }

    /// <summary>
    /// Shifts UTC time, and the local time that TimeProvider derives from it. Timers and timestamps
    /// come from the base class, so they don't jump.
    /// </summary>
    sealed class ShiftedClock(TimeProvider clock, TimeSpan offset) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => clock.GetUtcNow() + offset;
    }
}
