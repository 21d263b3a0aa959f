namespace Tamberlyn.Game;

/// <summary>What the player allows the analytics provider to do.</summary>
[Flags]
public enum AnalyticsConsent
{
    None = 0,
    AnalyticsStorage = 1,
    AdStorage = 2,
    AdUserData = 4,
    AdPersonalization = 8,
    All = AnalyticsStorage | AdStorage | AdUserData | AdPersonalization,
}

/// <summary>Receives analytics events. Must be thread-safe.</summary>
public interface IAnalyticsProvider
{
    /// <summary>Checks on a worker thread whether the provider is available.</summary>
    Task<bool> Start();

    void LogEvent(string name, (string Name, string Value)? parameter);

    void SetConsent(AnalyticsConsent consent);

    void SetUserProperty(string name, string value);

    void SetCollectionEnabled(bool isEnabled);
}
