namespace Tamberlyn.Game;

public enum AdType { Banner, Interstitial, Rewarded, AppOpen }

public enum AdEvent
{
    Loaded,

    /// <summary>The ad could not be loaded or shown.</summary>
    Failed,
    Opened,
    Clicked,

    /// <summary>A rewarded video was watched to its end. <see cref="Closed"/> follows.</summary>
    Completed,
    Closed,
}

public enum AdConsentStatus { Obtained, Declined, NotRequired, Unavailable }

/// <summary>Loads and shows ads. It loads interstitials and rewarded videos by itself.</summary>
public interface IAdProvider
{
    /// <summary>Completes with null when the provider is ready, or with an error message.</summary>
    /// <param name="onEvent">Called on the main thread.</param>
    Task<string?> Start(Action<AdType, AdEvent> onEvent);

    bool IsReady(AdType type);

    void Load(AdType type);

    /// <summary>The outcome arrives as events.</summary>
    void Show(AdType type);

    void SetBannerVisible(bool isVisible);

    /// <summary>Asks the player for consent, and applies the answer.</summary>
    Task<AdConsentStatus> RequestConsent();
}
