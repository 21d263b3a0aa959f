/*
 * Stores all data of one environment as a single JSON record in PlayerPrefs. Start picks the
 * record and signs the user out, SignIn then sets the user id, and requests that need the record
 * load it whole and, if they change it, write it back whole. Nothing here runs asynchronously: the
 * work is done during the call and the returned task is already completed, so errors are thrown
 * from the call itself.
 */
namespace Tamberlyn.Game;

/// <summary>Keeps achievements and scores in <see cref="PlayerPrefs"/>. Its leaderboards list only the players who have reported on this machine.</summary>
sealed class LocalGameServices : IGameServices
{
    /// <summary>
    /// Null until Start has run. SignIn then returns false, and Load throws.
    /// </summary>
    string? storeKey;

    public string? LocalUserId { get; private set; }

    /// <summary>Whether a completed achievement shows a notification.</summary>
    public bool AnnouncesAchievements { get; init; } = true;

    public Task<bool> Start(string environment)
    {
        (storeKey, LocalUserId) = ($"GAME_SERVICES_{environment}", null);
        return Task.FromResult(true);
    }

    public Task<bool> SignIn()
    {
        LocalUserId = storeKey is null ? null : PlayerSaveUtil.GetPlayerId();
        return Task.FromResult(LocalUserId is not null);
    }

    public Task<IReadOnlyList<string>> LoadCompletedAchievements() => AsResult(Load().Achievements);

    public Task<IReadOnlyList<AchievementDescription>> LoadAchievementDescriptions() => AsResult(AchievementRewardsData.Instance.achievements
        .Select(static entry => new AchievementDescription(entry.id, entry.title.Get(), entry.description.Get(), entry.icon)));

    public Task CompleteAchievement(string id)
    {
        var store = Load();
        // Add returns false for an id that is already in the set, so a repeated completion neither
        // writes nor notifies again.
        if (!store.Achievements.Add(id))
            return Task.CompletedTask;
        PlayerPrefs.SetJson(storeKey!, store);
        if (AnnouncesAchievements && AchievementRewardsData.Instance.Find(id) is { } achievement && CanvasUtil.GetCanvasTransform() is { } canvas)
            NotificationView.Show(canvas, texts => string.Format(texts.achievementUnlocked, achievement.title.Get()), GetRewardHint, achievement.icon, isOutdated: () => AchievementRewardsData.IsClaimed(id));
        return Task.CompletedTask;
    }

    public Task ReportScore(string leaderboardId, long score)
    {
        var store = Load();
        // Removing the old entry first keeps one entry per user and board. It holds the latest
        // score, even if that is lower, and the time of the latest report.
        store.Scores.RemoveAll(entry => entry.Board == leaderboardId && entry.UserId == LocalUserId);
        store.Scores.Add(new(leaderboardId, LocalUserId!, PlayerSaveUtil.GetPlayerNick(), score, TimeManager.Now));
        PlayerPrefs.SetJson(storeKey!, store);
        return Task.CompletedTask;
    }

    public Task<IReadOnlyList<LeaderboardScore>> LoadScores(string leaderboardId, LeaderboardPeriod period, int maxCount)
    {
        // Today begins at midnight: at 15:30 the time of day is subtracted, giving 00:00. Week is
        // the last seven days up to this moment, not a calendar week.
        var since = period switch
        {
            LeaderboardPeriod.Today => TimeManager.Now - TimeManager.Now.TimeOfDay,
            LeaderboardPeriod.Week => TimeManager.Now.AddDays(-7),
            _ => DateTimeOffset.MinValue,
        };
        // Ranks are counted after the filter, so they are ranks within the period. Equal scores
        // get different ranks, in stored order.
        var scores = Load().Scores.Where(entry => entry.Board == leaderboardId && entry.Time >= since).OrderByDescending(static entry => entry.Value)
            .Select(static (entry, index) => new LeaderboardScore(entry.UserId, index + 1, entry.Value)).ToList();
        // Centres the window on the user but keeps it full at the end of the list. With 20 scores
        // and a maxCount of 5, index 10 gives min(8, 15) = 8, so ranks 9 to 13; index 19 gives
        // min(17, 15) = 15, so ranks 16 to 20. A negative result, as for a user without a score,
        // makes Skip start at the top.
        var first = Math.Min(scores.FindIndex(score => score.UserId == LocalUserId) - maxCount / 2, scores.Count - maxCount);
        return AsResult(scores.Skip(first).Take(maxCount));
    }

    /// <summary>
    /// The name comes from the first stored entry of each user. Ids without a score are left out of
    /// the result.
    /// </summary>
    public Task<IReadOnlyList<UserProfile>> LoadProfiles(IReadOnlyList<string> userIds) => AsResult(Load().Scores
        .Where(entry => userIds.Contains(entry.UserId)).DistinctBy(static entry => entry.UserId).Select(static entry => new UserProfile(entry.UserId, entry.UserName)));

    public Task<IReadOnlyList<string>> LoadFriends() => AsResult(Load().Scores.Select(static entry => entry.UserId).Distinct().Where(PlayerSocialManager.Instance.IsFriend));

    /// <summary>Names the shortest way to the reward.</summary>
    static string GetRewardHint(LocalizationData texts) => LocalPlayer.Instance is not null && QuestSystem.IsEnable && !Keys.Instance.touchControls
        ? string.Format(texts.achievementRewardKey, Keys.Instance.quests.DisplayName)
        : texts.achievementRewardHint;

    /// <summary>
    /// Copying into a new list runs the lazy queries here and keeps callers from holding the
    /// store's own collections.
    /// </summary>
    static Task<IReadOnlyList<T>> AsResult<T>(IEnumerable<T> items) => Task.FromResult<IReadOnlyList<T>>([.. items]);

    Store Load() => PlayerPrefs.GetJson<Store>(storeKey ?? throw new InvalidOperationException("The game services have not been started"));

    sealed record StoredScore(string Board, string UserId, string UserName, long Value, DateTimeOffset Time);

    sealed class Store
    {
        public HashSet<string> Achievements { get; set; } = [];

        public List<StoredScore> Scores { get; set; } = [];
    }
}
