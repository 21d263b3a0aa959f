namespace Tamberlyn.Game;

/// <summary>The entry point for analytics events. Events sent before the provider is ready are dropped.</summary>
public static class AnalyticsManager
{
    public static bool isDebug;

    public static IAnalyticsProvider Service { get; set; } = new LocalAnalytics();

    /// <summary>True once events and crash reports are accepted.</summary>
    public static bool IsInitialized { get; private set => field = CrashReporter.IsEnabled = value; }

    /// <summary>Starts the provider and then fetches the remote configuration, each with its own timeout.</summary>
    public static async Task Initialize()
    {
        IsInitialized = false;
        if (!await PlatformService.Start("AnalyticsManager.Initialize()", static () => Task.Run(Service.Start)))
            return;
        await PlatformService.Start("RemoteConfigService.Initialize()", static async () =>
        {
            await RemoteConfigService.Initialize();
            IsInitialized = true;
            if (TermOfUseDialog.UserIsConsent())
                ApplyConsent();
            return true;
        });
    }

    /// <summary>Accepting the terms grants every consent, unless the player has declined in <see cref="ConsentDialog"/>.</summary>
    public static void ApplyConsent()
    {
        if (!IsInitialized)
            return;
        var isGranted = !ConsentDialog.IsDeclined();
        Service.SetConsent(isGranted ? AnalyticsConsent.All : AnalyticsConsent.None);
        Service.SetUserProperty("personalized_ads", isGranted ? "true" : "false");
        Service.SetCollectionEnabled(isGranted);
    }

    public static void LogEvent(string name)
    {
        Log.D(isDebug, name);
        if (IsInitialized && !string.IsNullOrEmpty(name))
            Service.LogEvent(name, null);
    }

    public static void LogEvent(string name, string parameter, string value)
    {
        Log.D(isDebug, $"{name}, {parameter}, {value}");
        if (IsInitialized && !string.IsNullOrEmpty(name) && !string.IsNullOrEmpty(parameter) && !string.IsNullOrEmpty(value))
            Service.LogEvent(name, (parameter, value));
    }
}
