/*
 * Checks the figures that PlayMetricsManager keeps in PlayerPrefs over restarts, and the events
 * that purchases, consent and addons send to the event log. A restart is imitated by saving,
 * moving Clock and loading again. The last test covers the log file itself, whose size has to stay
 * limited.
 */
namespace Tamberlyn.Game.Tests.Services;

public sealed class PlayMetricsTests : ServicesTest
{
    static PlayMetricsManager Metrics => PlayMetricsManager.Instance;

    [Fact]
    public void Launches_days_and_foreground_time_add_up_over_restarts()
    {
        // The first two launches fall on one day and the third comes 24 hours later, which makes 3
        // sessions on 2 days.
        foreach (var hoursUntilNextLaunch in (int[])[0, 24, 0])
        {
            Metrics.LoadMetrics();
            Metrics.StartSession();
            Clock.Advance(seconds: 20);
            // The minute without focus is not counted: each launch adds 20 + 5 seconds, and three
            // launches give 75.
            Metrics.OnFocusChanged(false);
            Clock.Advance(minutes: 1);
            Metrics.OnFocusChanged(true);
            Clock.Advance(seconds: 5);
            Metrics.SendAdImpression("Shop", AdType.Rewarded, 1, "Lobby", "");
            Metrics.SaveMetrics();
            Clock.Advance(hoursUntilNextLaunch);
        }
        var stored = Metrics.persistent;
        Assert.Equal((3, 2, 75, 3), (stored.sessionCount, stored.playDay, stored.userPlayTime, stored.adTypeImpressionsCount[AdType.Rewarded]));
        // The ad type is stored by its name, so a changed order of the enum would not shift saved
        // counts.
        Assert.Contains("\"Rewarded\": 3", PlayerPrefs.GetString(PlayMetricsManager.SAVE_KEY));
    }

    [Theory]
    [InlineData("{broken", 0)]
    [InlineData("""{"sessionCount": 4, "currencySpent": null}""", 4)]
    public void Damaged_metrics_are_usable(string json, int sessionCount)
    {
        PlayerPrefs.SetString(PlayMetricsManager.SAVE_KEY, json);
        // LoadMetrics is not called here, so the 4 sessions of the second case show that the
        // stored text is read on the way to persistent. The null dictionary must have been
        // replaced, or this call would throw.
        Metrics.persistent.AddSpendCurrency(CurrencyType.Gold, 5);
        Assert.Equal((sessionCount, 5), (Metrics.persistent.sessionCount, Metrics.persistent.currencySpent[CurrencyType.Gold]));
    }

    [Fact]
    public void Purchases_are_reported_until_the_player_declines()
    {
        StartInLobby();
        CurrencyManager.SetCurrency(CurrencyType.Gold, 100);
        Buy("first");
        Begin(AdsSdkManager.ShowConsentDialog);
        Drive("click \"No, thanks\"\nwait 0.1");
        // This purchase succeeds too, as Buy asserts, so its absence from the log is due to the
        // declined consent alone.
        Buy("second");

        var log = ReadEventLog();
        Assert.Contains("ItemID=first ItemType=Pet SpentTypeInteractionCount=1", log);
        Assert.Contains("CurrencyType=Gold CurrencyAmount=70 CurrencyReceived=0 CurrencyReceivedCount=0 CurrencySpent=30", log);
        Assert.DoesNotContain("second", log);

        static void Buy(string id) =>
            Assert.True(PurchaseManager.TryBuy(new PetProductData { id = id, type = BaseGameProductData.Type.Pet, currency = new(CurrencyType.Gold, 30) }));
    }

    [Fact]
    public void Starting_a_world_reports_how_many_addons_are_enabled()
    {
        // Enabled in an earlier run.
        PlayerPrefs.SetBool(AddonManager.MAGIC_KEY, true);
        StartInLobby();
        // One addon comes from the stored key and one is switched on now, hence the count of 2.
        AddonManager.TurnAddon(AddonManager.TRANSPORT_KEY);
        Drive("click object Play\nwait 0.2\nclick object NewWorld\nclick object Start\nwait-for scene WorldScene");
        Assert.Contains("addons_count=2", ReadEventLog());
    }

    [Fact]
    public void The_event_log_is_bounded_and_keeps_the_newest_lines()
    {
        var padding = new string('x', 50_000);
        for (var i = 0; i < 100; i++)
            EventLogFile.Write("event", $"line {i} {padding}");
        // ReadEventLog flushes the log first, so the sizes measured next include the pending
        // lines.
        Assert.Contains("line 99 ", ReadEventLog());
        // Allows for two files, each of which may pass MaxBytes by one entry: 50,000 characters of
        // padding and up to 1,000 bytes around them.
        Assert.InRange(Directory.GetFiles(App.PersistentPath, "events*").Sum(static file => new FileInfo(file).Length), 0, 2 * (EventLogFile.MaxBytes + 51_000));
    }
}
