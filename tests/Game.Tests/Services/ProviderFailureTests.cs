/*
 * Checks that the game starts and stays playable when its outside services throw, hang, answer
 * late or deliver damaged settings. Faulty builds a failing provider for whichever interface is
 * asked for, and SlowConfig holds back its answer until the test gives it. Providers and
 * StartTimeout are static, so they must be set before startup; ServicesTest restores them
 * afterwards. The JSON tests run JsonRemoteConfig on a file in App.PersistentPath.
 */
using System.Reflection;

namespace Tamberlyn.Game.Tests.Services;

public sealed class ProviderFailureTests : ServicesTest
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void The_game_starts_and_is_usable_when_its_providers_throw_or_hang(bool hangs, bool analyticsWorks)
    {
        // Startup waits for a hanging provider until this timeout, so a short one keeps the
        // hanging cases quick.
        PlatformService.StartTimeout = TimeSpan.FromMilliseconds(100);
        // The remote configuration is only fetched after analytics has started.
        if (!analyticsWorks)
            AnalyticsManager.Service = Faulty<IAnalyticsProvider>(hangs);
        (PlayMetricsService.Service, RemoteConfigService.Service) = (Faulty<IPlayMetricsProvider>(hangs), Faulty<IRemoteConfigProvider>(hangs));
        (AdsSdkManager.Service, NotificationManager.Service) = (Faulty<IAdProvider>(hangs), Faulty<INotificationProvider>(hangs));
        GamingServices.Service = Faulty<IGameServices>(hangs);

        StartInLobby();

        // The doubled reward needs a video that cannot be shown. The player is told to try again
        // and can still take the single reward of 100.
        Drive("click object DailyReward\nclick object ClaimDouble\nclick \"Try again\"\nclick object ClaimOnce");
        Assert.Equal(100, Claim());
        SocialManager.AddBuildScore();
        SocialManager.ShowAchievementsView();
        Drive("click \"OK\"");
        var continuations = 0;
        AdsManager.ShowInterstitial("id", "placement", () => continuations++);
        // No frame has run since the request, so the continuation is called at once and the game
        // does not wait for the broken provider.
        Assert.Equal(1, continuations);
    }

    [Fact]
    public void A_provider_that_answers_after_the_timeout_still_becomes_usable()
    {
        var config = new SlowConfig();
        (RemoteConfigService.Service, PlatformService.StartTimeout) = (config, TimeSpan.FromMilliseconds(100));
        var hasStarted = false;
        // Repeated, because on a loaded machine the analytics worker itself may miss the short timeout.
        while (!config.IsFetching)
        {
            // Without this reset, a second round would find the flag still set and RunUntil would
            // return before the new attempt had finished.
            hasStarted = false;
            Begin(async () =>
            {
                await AnalyticsManager.Initialize();
                hasStarted = true;
            });
            // Initialize has to return although Answer is still open, which means that it gives up
            // waiting after the timeout.
            RunUntil(() => hasStarted);
        }
        // Events logged before initialization are dropped, not kept for later: this one is missing
        // from the log even after the late answer.
        AnalyticsManager.LogEvent("too_early");

        config.Answer.SetResult(FetchStatus.Success);
        RunUntil(static () => AnalyticsManager.IsInitialized);
        AnalyticsManager.LogEvent("in_time");
        // An event with an empty parameter value is not written at all.
        AnalyticsManager.LogEvent("no_value", "id", "");

        Assert.Equal(30, RemoteConfigService.InterstitialInterval);
        var log = ReadEventLog();
        Assert.Contains("in_time", log);
        Assert.DoesNotContain("too_early", log);
        Assert.DoesNotContain("no_value", log);
    }

    /// <summary>
    /// A value of the wrong type falls back alone, and the fetch still counts as a success: "no" is
    /// not a boolean and 1.5 is not a whole number. Cut-off JSON or a missing file is an error and
    /// leaves all defaults in force.
    /// </summary>
    [Theory]
    [InlineData("""{"on": false, "seconds": 45}""", FetchStatus.Success, false, 45)]
    [InlineData("""{"on": "no", "seconds": 1.5}""", FetchStatus.Success, true, 7)]
    [InlineData("""{"on": fal""", FetchStatus.Error, true, 7)]
    [InlineData(null, FetchStatus.Error, true, 7)]
    public void The_remote_configuration_falls_back_to_its_defaults(string? json, FetchStatus expected, bool isOn, int seconds)
    {
        if (json is not null)
            File.WriteAllText(Path.Combine(App.PersistentPath, "RemoteConfig.json"), json);
        var config = new JsonRemoteConfig { Folder = App.PersistentPath };
        config.SetDefaults(new Dictionary<string, object> { ["on"] = true, ["seconds"] = 7 });
        FetchStatus? status = null;
        Begin(async () => status = await config.Fetch());
        RunUntil(() => status is not null);
        // Activate is called after a failed fetch too, and must not disturb the defaults then.
        config.Activate();
        Assert.Equal((expected, isOn, seconds), (status!.Value, config.GetBoolean("on"), (int)config.GetLong("seconds")));
    }

    [Theory]
    [InlineData("""{"enable_interstitial": true}""", true)]
    [InlineData("""{"enable_interstitial": "false"}""", false)]
    [InlineData("""{"enable_interstitial": fal""", false)]
    [InlineData(null, false)]
    public void Interstitials_are_on_only_if_the_remote_configuration_says_so(string? json, bool isOn)
    {
        if (json is not null)
            File.WriteAllText(Path.Combine(App.PersistentPath, "RemoteConfig.json"), json);
        (RemoteConfigService.Service, RemoteConfigService.EnableInterstitial) = (new JsonRemoteConfig { Folder = App.PersistentPath }, !isOn);
        Task? start = null;
        Begin(() => start = RemoteConfigService.Initialize());
        // The start is null until Begin has run the lambda, and the pattern treats that as not
        // completed.
        RunUntil(() => start is { IsCompleted: true });
        // EnableInterstitial was set to the opposite of the expected value beforehand, so a match
        // proves that Initialize wrote it. The other two switches are absent from the JSON and
        // show their defaults.
        Assert.Equal((isOn, false, true), (RemoteConfigService.EnableInterstitial, RemoteConfigService.EnableAppReturn, RemoteConfigService.EnableRewardVideo));
    }

    /// <summary>
    /// T must be an interface. The created object derives from FaultyProvider and implements T, but
    /// the compiler cannot know that, hence the cast through object.
    /// </summary>
    static T Faulty<T>(bool hangs)
    {
        var provider = DispatchProxy.Create<T, FaultyProvider>();
        ((FaultyProvider)(object)provider!).Hangs = hangs;
        return provider;
    }

    /// <summary>Throws from every member, or returns default values and tasks that never complete.</summary>
    public class FaultyProvider : DispatchProxy
    {
        /// <summary>
        /// Can be set only after creation, because DispatchProxy uses the parameterless
        /// constructor. Until then, calls throw.
        /// </summary>
        public bool Hangs { get; set; }

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            // The throwing kind ends here; everything below serves the hanging kind.
            var type = Hangs ? targetMethod!.ReturnType : throw new InvalidOperationException("on purpose");
            // Members that return no task answer at once: a bool gives false, while a reference
            // type or void gives null.
            if (!type.IsAssignableTo(typeof(Task)))
                return type.IsValueType && type != typeof(void) ? Activator.CreateInstance(type) : null;
            // For Task<FetchStatus> this makes a TaskCompletionSource<FetchStatus>. A plain Task
            // has no type argument, so bool is taken, since a Task<bool> is also a Task.
            var source = typeof(TaskCompletionSource<>).MakeGenericType(type.GenericTypeArguments.FirstOrDefault(typeof(bool)));
            // Nothing keeps the source, so nothing can ever complete its task.
            return source.GetProperty(nameof(Task))!.GetValue(Activator.CreateInstance(source));
        }
    }

    sealed class SlowConfig : IRemoteConfigProvider
    {
        public TaskCompletionSource<FetchStatus> Answer { get; } = new();

        /// <summary>
        /// Tells the test that startup got as far as the fetch, which it may miss if analytics runs
        /// into the timeout first.
        /// </summary>
        public bool IsFetching { get; private set; }

        public void SetDefaults(IReadOnlyDictionary<string, object> defaults) { }

        public Task<FetchStatus> Fetch()
        {
            IsFetching = true;
            // Repeated fetches share one task, so a single SetResult answers them all.
            return Answer.Task;
        }

        public void Activate() { }

        public bool GetBoolean(string key) => false;

        public long GetLong(string key) => 30;
    }
}
