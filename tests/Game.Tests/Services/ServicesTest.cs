namespace Tamberlyn.Game.Tests.Services;

/// <summary>The real game with a reward clock that only the test moves. Restores the providers and switches afterwards.</summary>
public abstract class ServicesTest : RealGameTest
{
    readonly TimeSpan startTimeout = PlatformService.StartTimeout;

    int lastGold, lastGain;

    protected ServicesTest()
    {
        TimeManager.Clock = Clock;
        CurrencyManager.BalanceChanged += RecordGain;
    }

    protected ManualClock Clock { get; } = new();

    protected static int Gold => CurrencyManager.GetCurrency(CurrencyType.Gold);

    public override void Dispose()
    {
        CurrencyManager.BalanceChanged -= RecordGain;
        (TimeManager.Clock, PlatformService.StartTimeout) = (TimeProvider.System, startTimeout);
        (AnalyticsManager.Service, PlayMetricsService.Service, RemoteConfigService.Service) = (new LocalAnalytics(), new LocalAnalytics(), new JsonRemoteConfig());
        (AdsSdkManager.Service, NotificationManager.Service, GamingServices.Service) = (new LocalAdProvider(), new LocalNotifications(), new LocalGameServices());
        (DailyRewardDialog.OpensAutomatically, RateManager.IsNeedShow, Config.Instance.reviewUrl) = (false, true, "");
        base.Dispose();
    }

    protected static string ReadEventLog()
    {
        EventLogFile.Flush();
        return File.ReadAllText(EventLogFile.FilePath);
    }

    /// <summary>Clicks a button that starts a video, and lets the video run to its end.</summary>
    protected static void WatchVideo(string button)
    {
        Drive($"click object {button}\nwait-for object CloseVideo");
        RunFrames((int)(AdVideoView.DurationSeconds * 4) + 2, seconds: 0.25);
    }

    /// <summary>Closes the open reward dialog, and returns the gold that the player had received before that.</summary>
    protected int Claim()
    {
        Drive("wait-for object RewardDialog/Claim");
        var (gain, gold) = (lastGain, Gold);
        Drive("click object RewardDialog/Claim\nwait-for no object RewardDialog");
        RunFrames(2);
        Assert.Equal(gold, Gold);
        return gain;
    }

    void RecordGain() => (lastGain, lastGold) = (Gold - lastGold, Gold);

    protected sealed class ManualClock : TimeProvider
    {
        DateTimeOffset now = new(2030, 3, 10, 10, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => now;

        public void Advance(double hours = 0, double minutes = 0, double seconds = 0) => now = now.AddHours(hours).AddMinutes(minutes).AddSeconds(seconds);
    }
}
