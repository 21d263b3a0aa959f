/*
 * Shows the scores of the chosen board in rows, for all players or for friends. A change of tab or
 * dropdown calls Reload, which has the base class run Request and hand its rows to Fill. Request
 * reads the controls, loads scores, picks the rows and looks up their profiles. Show calls Reload
 * last, because Request reads both dropdowns and Load writes to List and Status.
 */
namespace Tamberlyn.Game;

/// <summary>Shows a leaderboard for a period, or the friends' places on it.</summary>
public sealed class LeaderBoardMenu : GameServicesWindow
{
    const int LoadedScoreCount = 25;
    const int LeaderCount = 6, FollowerCount = 6;

    Dropdown boardDropdown = null!, timePeriodDropdown = null!;
    bool showsFriends;

    public static void Show(Transform parent, IGameServices services)
    {
        var menu = Open<LeaderBoardMenu>(parent, static texts => texts.leaderboard, width: 1160, height: 760);
        var header = Ui.Row(menu.Content, spacing: 8, name: "Header").Rect.SetLayoutSize(height: Theme.Current.controlHeight).Stretch(height: 0);
        var tabs = MenuFrame.AddTabs(header, menu.SelectTab, ("AllPlayers", static texts => texts.allPlayers), ("Friends", static texts => texts.friends));
        MenuFrame.SelectTab(tabs, 0);
        Ui.Space(header);
        menu.timePeriodDropdown = menu.AddDropdown(header, "Period", static texts => [texts.today, texts.thisWeek, texts.allTime]);
        menu.boardDropdown = menu.AddDropdown(header, "Board", static texts => [texts.totalScore, texts.blocksPlaced, texts.blocksBroken, texts.blocksCrafted]);
        (menu.Services, menu.List) = (services, Ui.ScrollList(menu.Content, spacing: 6).Content);
        menu.Status = Ui.Hint(menu.Content);
        menu.Status.Alignment = TextAnchor.MiddleCenter;
        menu.Reload();
    }

    /// <summary>The leaders, then the local user if not among them, then the scores that follow.</summary>
    internal static IEnumerable<LeaderboardScore> SelectRows(IReadOnlyList<LeaderboardScore> scores, string? localUserId)
    {
        // With 25 scores and the local user third, the rows are places 1 to 12; with the user
        // tenth, 1 to 6 and 10 to 16. If the user isn't in the scores, SkipWhile passes over all
        // the rest and only the six leaders remain.
        var leaders = scores.Take(LeaderCount);
        var rest = scores.Skip(LeaderCount);
        return leaders.Concat(leaders.Any(score => score.UserId == localUserId)
            ? rest.Take(FollowerCount)
            : rest.SkipWhile(score => score.UserId != localUserId).Take(1 + FollowerCount));
    }

    Dropdown AddDropdown(Transform row, string name, Func<LocalizationData, string[]> options)
    {
        var dropdown = GameUi.Dropdown(row, name, options);
        dropdown.Rect.SetLayoutSize(290, Theme.Current.controlHeight);
        dropdown.OnValueChanged.AddListener(_ => Reload());
        return dropdown;
    }

    void SelectTab(int index)
    {
        showsFriends = index == 1;
        // Request asks for all time on the friends tab, so there is no period to choose there.
        timePeriodDropdown.SceneObject.SetActive(!showsFriends);
        Reload();
    }

    void Reload() => Load(Request, Fill).Forget();

    async Task<(LeaderboardScore Score, UserProfile? User)[]> Request()
    {
        // Option 0 is the total; the others are counters shifted by one, so option 1 is
        // ScoreCounter 0. The options must keep the order of that enum.
        var board = boardDropdown.Value == 0 ? SocialManager.TotalLeaderboard : SocialManager.GetLeaderboardId((ScoreCounter)(boardDropdown.Value - 1));
        var friends = showsFriends ? await Services.LoadFriends() : null;
        var scores = await Services.LoadScores(board, friends is null ? (LeaderboardPeriod)timePeriodDropdown.Value : LeaderboardPeriod.AllTime, LoadedScoreCount);
        // Goes by the friends loaded above, not by showsFriends, which may have changed during an
        // await.
        var rows = (friends is null ? SelectRows(scores, Services.LocalUserId) : scores.Where(score => friends.Contains(score.UserId))).ToArray();
        var profiles = await Services.LoadProfiles([.. rows.Select(static score => score.UserId)]);
        // Profiles are matched by id, so their order doesn't matter; a score without one gets a
        // null user.
        return [.. rows.Select(score => (score, profiles.FirstOrDefault(profile => profile.Id == score.UserId)))];
    }

    void Fill((LeaderboardScore Score, UserProfile? User)[] rows)
    {
        foreach (var (score, user) in rows)
            LeaderBoardEntryView.Build(List, score, user, isLocalUser: score.UserId == Services.LocalUserId);
        Status.Localize(texts => rows.Length == 0 ? texts.noScores : texts.leaderboardHint);
    }
}
