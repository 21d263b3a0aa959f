/*
 * Checks when AdsManager puts an ad video on screen, what the game does while or after it runs,
 * and which lines that leaves in the event log. The first test calls AdsManager directly and moves
 * Clock by hand up to the edge of the cooldown. The other two reach the videos through the game's
 * own buttons. Startup writes the RemoteConfigService switches, so the tests set them only after
 * StartInLobby.
 */
namespace Tamberlyn.Game.Tests.Services;

public sealed class AdsTests : ServicesTest
{
    [Fact]
    public void Interstitials_are_off_as_shipped_and_otherwise_obey_their_cooldown()
    {
        StartInLobby();
        var continuations = 0;
        AdsManager.ShowInterstitial("shipped", "Test", () => continuations++);
        // With the app-return ad still off, this return leaves no line in the log, as the list at
        // the end shows.
        AdsManager.OnApplicationPause(isPaused: false);
        (RemoteConfigService.EnableInterstitial, RemoteConfigService.InterstitialInterval) = (true, 30);
        // No ad has been shown yet, but the interval of 30 already holds: the request at 29
        // seconds is refused and the one at 30 is shown.
        Clock.Advance(seconds: 29);
        AdsManager.ShowInterstitial("early", "Test", () => continuations++);
        // A refused request still runs its continuation, within the call itself, since no frame
        // has run here. Otherwise a caller would wait forever.
        Assert.Equal(2, continuations);
        Drive("expect no object CloseVideo");

        Clock.Advance(seconds: 1);
        AdsManager.ShowInterstitial("due", "Test", () => continuations++);
        RunFrames(2);
        // The continuation has run while the video is still open. The same count after closing
        // shows that it does not run again.
        Assert.Equal(3, continuations);
        // Returning to the game during its own ad requests no further ad; the next return does.
        RemoteConfigService.EnableAppReturn = true;
        AdsManager.OnApplicationPause(isPaused: false);
        Drive("click object CloseVideo\nwait-for no object CloseVideo");
        // The clock has not moved since the ad "due", so the interval of 30 seconds does not hold
        // back this ad.
        AdsManager.OnApplicationPause(isPaused: false);
        Drive("click object CloseVideo\nwait-for no object CloseVideo");

        Assert.Equal(3, continuations);
        Assert.Equal(
            ["ad_not_ready advertisement_id=shipped", "ad_not_ready advertisement_id=early", "ad_show advertisement_id=due", "ad_show advertisement_id=app_return"],
            ReadEventLog().Split('\n').Where(static line => line.Contains("event: ad_")).Select(static line => line.Split("event: ")[1]));
    }

    [Fact]
    public void A_new_world_shows_an_interstitial_and_leaving_it_sends_the_level_status()
    {
        StartInLobby();
        RemoteConfigService.EnableInterstitial = true;
        Drive("click object Play\nclick object CreateWorld\nclick object Start\nwait-for object CloseVideo");
        Drive("wait-for loaded = true\nwait-for no object CloseVideo");
        // Only the test moves this clock, so the logged PlayTime is exactly 90.
        Clock.Advance(seconds: 90);
        Drive("key Escape\nclick object Leave\nwait-for scene LobbyScene");

        var log = ReadEventLog();
        Assert.Contains("AdImpression AdPlacement=NewWorld AdType=Interstitial AdCount=1", log);
        Assert.Contains("Name=Default GameCount=1 PlayTime=90", log);
    }

    [Fact]
    public void The_death_bonus_needs_the_whole_video_and_then_respawns_with_the_crate()
    {
        EnterWorld($"{FlatWorld} mode=Survival");
        // Closing the video early must not revive: the player is still dead one second later.
        Drive("wait-for loaded = true\nconsole \"suicide\"\nwait-for dead = true\nwait 0.5\nclick object Boost\nclick object CloseVideo\nwait 1\nexpect dead = true");
        var slot = GameDataBase.Instance.resourcesItemDataList[0].slotList[0];
        var before = CountItems();
        WatchVideo("Boost");
        Drive("wait-for dead = false");
        Assert.Equal(before + slot.count, CountItems());

        // What does not fit lies on the ground.
        while (Local.Inventory.TryAddToEmptySlot(new(BlockDataBase.Instance.dynamite, 1)) || Local.QuickBar.TryAddToEmptySlot(new(BlockDataBase.Instance.dynamite, 1)))
        {
        }
        RewardVideoPackDialog.ShowWithDelay(GameDataBase.Instance.resourcesItemDataList[0]);
        WatchVideo("Watch");
        Drive("wait-for no object RewardVideoPackDialog");
        // The slots are full of dynamite, so the second crate can add to the count only through
        // stacks with room or drops on the ground.
        Assert.Equal(before + 2 * slot.count, CountItems());

        // Both crates of the day are taken.
        Drive("wait-for no object BonusPackButton\nconsole \"suicide\"\nwait-for dead = true\nwait-for object Respawn\nexpect no object Boost");

        // Counts carried stacks and drops together, so an item that falls to the ground is not
        // lost from the sum.
        int CountItems() => Local.CarriedStacks.Concat(DropEntity.All.Select(static drop => drop.drop!)).Where(held => held.baseData == slot.baseData).Sum(static held => held.count);
    }
}
