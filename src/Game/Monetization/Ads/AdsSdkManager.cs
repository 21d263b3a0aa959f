/*
 * Holds the ad provider and stands between it and AdsManager. Initialize starts the provider and
 * keeps it only on success; until then both kinds of ad read as not ready. Later the provider
 * sends its events to OnAdEvent, which hands them to the current listener for that kind of ad.
 * AdsManager sets its own listener before showing an ad, replacing the previous one.
 */
namespace Tamberlyn.Game;

/// <summary>The only user of the ad provider. It starts the provider, routes its events to one listener per kind of ad, and counts impressions.</summary>
public static class AdsSdkManager
{
    /// <summary>Null until the provider has started.</summary>
    static IAdProvider? manager;
    static Action<AdEvent>? interstitialListener, rewardVideoListener;

    /// <summary>
    /// Must be set before Initialize, which keeps the provider it started. A later change reaches
    /// only the consent request until the next Initialize.
    /// </summary>
    public static IAdProvider Service { get; set; } = new LocalAdProvider();

    /// <summary>The outcome of the last consent request.</summary>
    public static bool isConsentObtained { get; private set; } = true;

    public static bool IsInterstitialReady => manager?.IsReady(AdType.Interstitial) ?? false;

    public static bool IsRewardVideoReady => manager?.IsReady(AdType.Rewarded) ?? false;

    public static Task<bool> Initialize() => PlatformService.Start("AdsSdkManager.InitializeManager()", static async () =>
    {
        // Clearing this first makes ads read as not ready during a restart and after a failed one.
        manager = null;
        var provider = Service;
        // Start returns null on success and otherwise the error.
        if (await provider.Start(OnAdEvent) is { } error)
        {
            Log.Warning($"There are no ads: {error}");
            return false;
        }
        manager = provider;
        // Replaces listeners that were set before the start finished, so callers must set theirs
        // afterwards.
        interstitialListener = static adEvent => LogDefaultEvent(adEvent, "interstitial_default");
        rewardVideoListener = static adEvent => LogDefaultEvent(adEvent, "reward_default");
        if (RemoteConfigService.EnableAppOpen)
            manager.Load(AdType.AppOpen);
        return true;
    });

    public static void SetInterstitialListener(Action<AdEvent> listener) => interstitialListener = listener;

    public static void SetRewardVideoListener(Action<AdEvent> listener) => rewardVideoListener = listener;

    public static void ShowInterstitial(string placement) => Show(AdType.Interstitial, placement);

    public static void ShowRewardVideo(string placement) => Show(AdType.Rewarded, placement);

    public static void SetBannerVisible(bool isVisible) => manager?.SetBannerVisible(isVisible);

    public static async Task ShowConsentDialog()
    {
        // Asks Service and not manager, so consent can be requested before the provider has
        // started. The flag is updated before ApplyConsent runs.
        isConsentObtained = await Service.RequestConsent() == AdConsentStatus.Obtained;
        AnalyticsManager.ApplyConsent();
    }

    static void Show(AdType type, string placement)
    {
        manager?.Show(type);
        PlayMetricsManager.Instance.SendAdImpression(placement, type, Scene.Active.Index, Scene.Active.Name, levelType: "");
    }

    /// <summary>
    /// Events of other types, such as app-open ads, are dropped.
    /// </summary>
    static void OnAdEvent(AdType type, AdEvent adEvent)
    {
        if (type == AdType.Interstitial)
            interstitialListener?.Invoke(adEvent);
        else if (type == AdType.Rewarded)
            rewardVideoListener?.Invoke(adEvent);
    }

    /// <summary>
    /// Completed is logged as advertisement_success, other events by their lower-case name, such as
    /// advertisement_closed.
    /// </summary>
    static void LogDefaultEvent(AdEvent adEvent, string adId) =>
        AnalyticsManager.LogEvent($"advertisement_{(adEvent == AdEvent.Completed ? "success" : $"{adEvent}".ToLowerInvariant())}", AdsManager.AD_ID, adId);
}
