/*
 * Follows scores from play to achievements, rewards and leaderboards. Two tests play in a survival
 * world and collect gold through the menus. Another calls the services directly to see what
 * signing in sends, and the last checks which rows a leaderboard picks. Achievement ids such as
 * "craft_5" join a counter with the count to reach, and the tests compare gold before and after a
 * claim to see what was paid.
 */
namespace Tamberlyn.Game.Tests.Services;

public sealed class AchievementTests : ServicesTest
{
    [Fact]
    public void Playing_earns_an_achievement_that_pays_once_and_survives_a_restart()
    {
        StartInLobby();
        EnterWorld($"{FlatWorld} mode=Survival");
        Drive("""
            wait-for loaded = true
            give dirt 5
            aim ~2 ~-1 ~ top
            click right
            wait-for object NotificationView
            mine ~2 ~ ~
            console "day"
            mine ~2 ~-1 ~
            """);
        // Two blocks were mined but only one counts: the second came after the console command
        // "day".
        Assert.Equal((1, 1), (SocialManager.GetLocalScore(ScoreCounter.Build), SocialManager.GetLocalScore(ScoreCounter.Destroy)));
        LeaveWorld();
        // Closing the preferences and initializing the services again stands for a restart, so
        // what the menu shows next must have been stored.
        PlayerPrefs.Close();
        Begin(GamingServices.Initialize);
        Begin(SocialManager.Authenticate);

        var before = Gold;
        Drive("""
            wait-for object Settings/Highlight
            click object Settings
            wait 0.2
            click object AccountTab
            click object Achievements
            click object Claim_build_1
            wait-for no object Claim_build_1
            expect object Claim_destroy_1
            expect no object Claim_craft_1
            key Escape
            click object Leaderboard
            wait-for object Points
            """);
        // The menu has already paid this reward. Claiming it again must add nothing, so the gold
        // rises by 100 and not 200.
        AchievementRewardsData.Instance.ClaimReward("build_1");
        Assert.Equal(before + 100, Gold);
        Assert.Equal("2", SceneObject.FindAll<Text>().Single(static text => text.SceneObject.Name == "Points").Value);
    }

    [Fact]
    public void The_quest_list_leads_to_rewards_that_wait_and_all_are_collected_at_once()
    {
        StartInLobby();
        EnterWorld($"{FlatWorld} mode=Survival");
        Drive("wait-for loaded = true\nstart-quest 5\nexpect no object QuestsButton/Highlight");
        // Five crafts reach both craft_1 and craft_5, whose rewards make up the 200 gold checked
        // at the end.
        for (var i = 0; i < 5; i++)
            SocialManager.AddCraftScore();
        var before = Gold;
        Drive("""
            wait-for "Press [Tab], then choose Achievements to collect its reward."
            expect object QuestsButton/Highlight
            key Tab
            click object Achievements
            click object ClaimAll
            wait-for no object ClaimAll
            expect no object Claim_craft_1
            key Escape
            wait-for no object QuestsButton/Highlight
            expect no object NotificationView
            """);
        Assert.Equal(before + 200, Gold);
    }

    [Fact]
    public async Task Signing_in_reports_what_was_reached_while_signed_out()
    {
        await GamingServices.Initialize();
        SocialManager.IsEnable = true;
        // These crafts happen before signing in, so the service can only learn of them when
        // Authenticate reports them.
        for (var i = 0; i < 9; i++)
            SocialManager.AddCraftScore();
        await SocialManager.Authenticate();
        // Sorting makes the comparison independent of the order in which the service returns the
        // ids.
        Assert.Equal(["craft_1", "craft_5"], (await GamingServices.Service.LoadCompletedAchievements()).Order());

        // Thirty hours are more than a day, so the score drops out of today's list but must stay
        // in the week's.
        Clock.Advance(hours: 30);
        Assert.Empty(await GamingServices.Service.LoadScores("craft", LeaderboardPeriod.Today, 25));
        Assert.Equal(9, Assert.Single(await GamingServices.Service.LoadScores("craft", LeaderboardPeriod.Week, 25)).Value);
    }

    [Theory]
    [InlineData(3, 2, "1 2 3")]
    [InlineData(7, 7, "1 2 3 4 5 6 7")]
    [InlineData(25, 2, "1 2 3 4 5 6 7 8 9 10 11 12")]
    [InlineData(25, 13, "1 2 3 4 5 6 13 14 15 16 17 18 19")]
    [InlineData(25, 40, "1 2 3 4 5 6")]
    public void A_leaderboard_shows_the_leaders_the_player_and_the_followers(int count, int ownRank, string expected)
    {
        // The user id equals the rank, so ownRank picks the player. Rank 13 gives the six leaders,
        // the player and six followers. Rank 2 is already among the leaders and is not repeated,
        // which gives 1 to 12. Rank 40 does not exist among 25, so only the leaders remain.
        var scores = Enumerable.Range(1, count).Select(static rank => new LeaderboardScore($"{rank}", rank, 100 - rank)).ToArray();
        Assert.Equal(expected, string.Join(' ', LeaderBoardMenu.SelectRows(scores, $"{ownRank}").Select(static score => score.Rank)));
    }
}
