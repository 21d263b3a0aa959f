/*
 * Checks the rewards of the lobby: daily, timed and video series, the gold videos of the shop and
 * the lucky roll. Each test moves Clock to just before and just after a limit, so that both the
 * refusal and the grant are seen. WatchVideo plays a video to its end, and Claim closes the reward
 * dialog and returns the gold that had already been credited. Claim knows only gold, so rewards in
 * other currencies are compared by balance.
 */
namespace Tamberlyn.Game.Tests.Services;

public sealed class RewardTests : ServicesTest
{
    [Fact]
    public void The_daily_reward_opens_at_startup_doubles_for_a_whole_video_and_reminds_a_day_later()
    {
        PlayerPrefs.SetBool(TutorialManager.COMPLTE_TUTORIAL, true);
        (DailyRewardDialog.OpensAutomatically, Config.Instance.reviewUrl) = (true, "https://example.com");
        StartInLobby();
        // Puts five minutes between launch and claim, so that the two 24-hour periods end at
        // different times.
        Clock.Advance(minutes: 5);
        // A video closed early earns nothing, even after a wait.
        Drive("click object ClaimDouble\nclick object CloseVideo\nwait 6\nexpect no object RewardDialog");
        WatchVideo("ClaimDouble");
        // The first day is worth 100, doubled by the video.
        Assert.Equal(200, Claim());
        Drive("wait-for object YesNoDialogView\nkey Escape");
        Assert.True(NotificationManager.CheckScheduledNotification());

        // The reminder counts from the launch, the reward from the claim.
        Clock.Advance(hours: 23, minutes: 54);
        // The launch was 5 min + 23 h 54 min = 23 h 59 min ago, one minute too early for the
        // reminder.
        Drive("wait 6\nexpect no object NotificationView");
        Clock.Advance(minutes: 1);
        // Now 24 hours have passed since the launch but only 23 h 55 min since the claim: the
        // reminder shows while the reward is still closed.
        Drive("wait-for object NotificationView\nclick object DailyReward\nexpect no object ClaimOnce\nkey Escape");
        Clock.Advance(minutes: 5);
        Drive("click object DailyReward\nclick object ClaimOnce");
        // This is the single reward of the second day, which happens to equal the doubled first
        // one.
        Assert.Equal(200, Claim());
        // The review is requested once per run.
        Drive("wait 3\nexpect no object YesNoDialogView");
    }

    [Fact]
    public void The_daily_series_survives_missed_days_and_ends_after_the_eighth_claim()
    {
        var claimed = new List<string>();
        // The limit of 10 lies above the 8 rewards, so a series that did not end would show up as
        // extra entries and not as an endless loop.
        for (var visit = 0; visit < 10 && DailyRewardManager.GetReward() is { } reward; visit++)
        {
            claimed.Add($"{reward.amount} {reward.type}");
            DailyRewardManager.AddCurrentDay();
            // Closing the preferences between visits makes the progress come from storage.
            PlayerPrefs.Close();
            // A clock set back by two days must not open the next reward.
            Clock.Advance(hours: -48);
            Assert.Null(DailyRewardManager.GetReward());
            // Undoes the step back and adds one day after the first claim, two after the second
            // and so on. Missed days therefore neither skip a reward nor restart the series.
            Clock.Advance(hours: 48 + 24 * (1 + visit));
        }
        Assert.Equal(["100 Gold", "200 Gold", "300 Gold", "400 Gold", "500 Gold", "1000 Gold", "100 Diamonds", "100 Diamonds"], claimed);
    }

    [Fact]
    public void The_button_of_the_daily_reward_goes_with_the_last_one()
    {
        StartInLobby();
        Drive("wait-for object DailyReward");
        for (var day = 0; day < 8; day++)
            DailyRewardManager.AddCurrentDay();
        Drive("wait-for no object DailyReward");
    }

    [Fact]
    public void A_timed_reward_counts_from_the_previous_claim()
    {
        StartInLobby();
        Clock.Advance(minutes: 4, seconds: 59);
        Drive("click object TimeReward\nwait-for \"1 s\"\nexpect no object ClaimOnce");
        // The reward was due at 5 minutes and is claimed at 7. The full 10 minutes that remain
        // afterwards show that the next wait starts at the claim.
        Clock.Advance(minutes: 2, seconds: 1);
        Drive("click object ClaimOnce");
        Assert.Equal(10, Claim());
        Assert.Equal(TimeSpan.FromMinutes(10), TimeRewardManager.GetRemainingTimeSpan());

        Clock.Advance(minutes: 10);
        TimeRewardManager.KeepWaitingReward();
        // Initializing again stands for a restart, after which the finished reward must still be
        // ready.
        TimeRewardManager.Initialize();
        Drive("wait-for object TimeReward/Ready\nclick object TimeReward");
        WatchVideo("ClaimDouble");
        // Twice the second reward of 20.
        Assert.Equal(40, Claim());
        while (TimeRewardManager.HasNextReward)
            TimeRewardManager.StartNextReward();
        Drive($"click object TimeReward\nwait-for \"{LocalizationManager.GetLocalizeData().rewardUnavailable}\"\nexpect no object ClaimOnce");
    }

    [Fact]
    public void The_video_series_ends_and_starts_again_after_its_window()
    {
        StartInLobby();
        Drive("click object VideoReward");
        foreach (var step in SerialRewards.rewardArray)
        {
            // The result of Claim is of no use here, because a step may pay in another currency
            // than gold.
            var before = CurrencyManager.GetCurrency(step.type);
            WatchVideo("Watch");
            Claim();
            Assert.Equal(before + step.amount, CurrencyManager.GetCurrency(step.type));
        }
        // After 23 hours the finished series still starts no video; the next hour completes the
        // day and opens the first step again.
        Clock.Advance(hours: 23);
        Drive("key Escape\nclick object VideoReward\nclick object Watch\nexpect no object CloseVideo\nkey Escape");
        Clock.Advance(hours: 1);
        Drive("click object VideoReward");
        WatchVideo("Watch");
        Assert.Equal(SerialRewards.rewardArray[0].amount, Claim());
    }

    [Fact]
    public void The_shop_opens_at_the_clicked_currency_and_each_video_offers_more_up_to_a_daily_limit()
    {
        StartInLobby();
        Drive("click object KeysCounter\nwait 1");
        // The keys are at the far end of the shop, so the view must have scrolled all the way.
        Assert.True(ShopMenu.Existing!.SceneObject.GetInChildren<ScrollView>()!.HorizontalPosition > 0.99f);
        Assert.True(SceneObject.FindAll<Toggle>().Single(static tab => tab.SceneObject.Name == "KeysTab").IsOn);
        Drive("click object GoldTab\nwait 1");
        WatchVideo("WatchGold");
        Assert.Equal(20, Claim());
        // The next offer has its own Watch button in the dialog, so the path names the parent to
        // tell it from others.
        WatchVideo("RewardVideoDialog/Watch");
        Assert.Equal(30, Claim());
        WatchVideo("RewardVideoDialog/Watch");
        Assert.Equal(40, Claim());
        Clock.Advance(hours: 23);
        // After the three videos of 20, 30 and 40 the limit is reached, and 23 hours later the
        // button brings only a message.
        Drive("expect no object RewardVideoDialog\nclick object WatchGold\nexpect no object CloseVideo\nclick \"OK\"");
        Clock.Advance(hours: 1, seconds: 1);
        WatchVideo("WatchGold");
        // A new day starts again at 20, not at the last step.
        Assert.Equal(20, Claim());
        Assert.Contains("Source=reward_video_dialog SourceType=RewardVideo", ReadEventLog());
    }

    [Fact]
    public void The_common_lucky_roll_costs_a_video_and_then_waits()
    {
        StartInLobby();
        Clock.Advance(seconds: 1);
        Drive("click object Chest");
        WatchVideo("CommonRoll");
        Drive("click \"Collect\"");
        Assert.False(LuckyBlockMenu.IsCommonFree());
        Clock.Advance(hours: 1);
        Assert.True(LuckyBlockMenu.IsCommonFree());
    }
}
