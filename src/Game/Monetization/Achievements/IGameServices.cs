namespace Tamberlyn.Game;

public enum LeaderboardPeriod { Today, Week, AllTime }

public sealed record AchievementDescription(string Id, string Title, string Description, Sprite? Image);

public sealed record LeaderboardScore(string UserId, int Rank, long Value);

public sealed record UserProfile(string Id, string Name, Sprite? Image = null);

/// <summary>A provider of accounts, achievements and leaderboards. Called on the main thread; any request may fail or never complete.</summary>
public interface IGameServices
{
    /// <summary>Null while signed out.</summary>
    string? LocalUserId { get; }

    /// <param name="environment">Keeps test data apart from that of players.</param>
    Task<bool> Start(string environment);

    Task<bool> SignIn();

    Task<IReadOnlyList<string>> LoadCompletedAchievements();

    Task<IReadOnlyList<AchievementDescription>> LoadAchievementDescriptions();

    /// <summary>Reporting a completed achievement again has no effect.</summary>
    Task CompleteAchievement(string id);

    Task ReportScore(string leaderboardId, long score);

    /// <summary>Up to <paramref name="maxCount"/> scores around the local user's, best first.</summary>
    Task<IReadOnlyList<LeaderboardScore>> LoadScores(string leaderboardId, LeaderboardPeriod period, int maxCount);

    Task<IReadOnlyList<UserProfile>> LoadProfiles(IReadOnlyList<string> userIds);

    Task<IReadOnlyList<string>> LoadFriends();
}
