namespace Tamberlyn.Game;

/// <summary>The ads policy: decides for each request whether an ad is shown, and runs the caller's callbacks at most once. Main thread only.</summary>
public static class AdsManager
{
    /// <summary>The analytics parameter that names an ad.</summary>
    public const string AD_ID = "advertisement_id";

    /// <summary>Keeps the return from one of the game's own ads from triggering an app-return ad.</summary>
    static bool isAdShowing;
    static DateTimeOffset lastInterstitialShowTime, lastAppReturnShowTime;

    /// <summary>Callbacks of the reward video. Those of a world refer to its player, and would keep it in memory.</summary>
    static Action? pendingOpen, pendingReward;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => pendingOpen = pendingReward = null;

    public static bool IsInterstitialAllowed => Config.AndroidAdsEnable && RemoteConfigService.EnableInterstitial;

    public static bool IsAppReturnAllowed => Config.AndroidAdsEnable && RemoteConfigService.EnableAppReturn;

    public static bool IsBannerAllowed => Config.AndroidAdsEnable && RemoteConfigService.EnableBanner;

    public static bool CanShowInterstitial => HasElapsed(lastInterstitialShowTime, RemoteConfigService.InterstitialInterval);

    public static bool CanShowAppReturn => HasElapsed(lastAppReturnShowTime, RemoteConfigService.AppReturnInterval);

    public static bool IsInterstitialLoaded => AdsSdkManager.IsInterstitialReady;

    public static bool IsRewardVideoLoaded => AdsSdkManager.IsRewardVideoReady;

    public static Task<bool> Initialize()
    {
        lastInterstitialShowTime = lastAppReturnShowTime = TimeManager.Now;
        isAdShowing = false;
        App.Paused += OnApplicationPause;
        return AdsSdkManager.Initialize();
    }

    /// <param name="continuation">Runs once: when the ad has opened or failed, or at once if none is shown.</param>
    public static void ShowInterstitial(string advertisementID, string placement, Action? continuation = null)
    {
        if (!LogRequest(advertisementID, IsInterstitialAllowed && CanShowInterstitial && IsInterstitialLoaded))
        {
            continuation?.Invoke();
            return;
        }
        AdsSdkManager.SetInterstitialListener(adEvent =>
        {
            if (adEvent is AdEvent.Closed or AdEvent.Failed)
                EndAd();
            if (adEvent is AdEvent.Opened or AdEvent.Failed)
                RunOnce(ref continuation);
        });
        lastInterstitialShowTime = TimeManager.Now;
        BeginAd();
        AdsSdkManager.ShowInterstitial(placement);
    }

    /// <summary>The interstitial before a world is created, loaded or joined.</summary>
    public static void ShowWorldMenuInterstitial(string advertisementID, string placement, Action enterWorld)
    {
        if (RemoteConfigService.EnableWorldMenuInterstitial)
            ShowInterstitial(advertisementID, placement, enterWorld);
        else
            enterWorld();
    }

    /// <summary>Sets the callbacks of the next <see cref="ShowRewardVideo"/>. They run through the main-thread queue.</summary>
    public static void SetRewardVideoListener(Action? onOpen, Action onReward)
    {
        (pendingOpen, pendingReward) = (onOpen, onReward);
        AdsSdkManager.SetRewardVideoListener(static adEvent =>
        {
            if (adEvent is AdEvent.Completed or AdEvent.Closed or AdEvent.Failed)
                EndAd();
            if (adEvent == AdEvent.Opened)
                RunOnce(ref pendingOpen);
            else if (adEvent == AdEvent.Completed)
                RunOnce(ref pendingReward);
        });
    }

    /// <summary>If no video is available, shows a dialog whose button tries again. <see cref="VideoOffer"/> wraps this call and the listener.</summary>
    public static void ShowRewardVideo(string advertisementID, string placement)
    {
        if (LogRequest(advertisementID, RemoteConfigService.EnableRewardVideo && IsRewardVideoLoaded))
            Show();
        else
            ShowRewardVideoNotLoaded(Show);

        void Show()
        {
            BeginAd();
            AdsSdkManager.ShowRewardVideo(placement);
        }
    }

    public static void ShowAppReturn(string advertisementID)
    {
        if (!IsAppReturnAllowed || !LogRequest(advertisementID, CanShowAppReturn && IsInterstitialLoaded))
            return;
        AdsSdkManager.SetInterstitialListener(static adEvent => isAdShowing &= adEvent is not (AdEvent.Closed or AdEvent.Failed));
        (lastAppReturnShowTime, isAdShowing) = (TimeManager.Now, true);
        AdsSdkManager.ShowInterstitial("AppReturn");
    }

    public static void ShowBanner()
    {
        if (IsBannerAllowed)
            AdsSdkManager.SetBannerVisible(true);
    }

    public static void HideBanner() => AdsSdkManager.SetBannerVisible(false);

    internal static void OnApplicationPause(bool isPaused)
    {
        if (isPaused)
            return;
        if (isAdShowing)
            isAdShowing = false;
        else
            ShowAppReturn("app_return");
    }

    static void ShowRewardVideoNotLoaded(Action retry)
    {
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return;
        var dialog = DialogView.Show(canvas, static texts => texts.dialogRewardVideoNotLoadedTitle, static texts => texts.dialogRewardVideoNotLoadedDescription);
        dialog.buttonText.Localize(static texts => texts.dialogRewardVideoNotLoadedButton);
        dialog.SetOnClickOkButton(retry);
    }

    static bool HasElapsed(DateTimeOffset since, int seconds) => seconds == 0 || (TimeManager.Now - since).TotalSeconds >= seconds;

    /// <summary>Logs the decision and returns it.</summary>
    static bool LogRequest(string advertisementID, bool isShown)
    {
        AnalyticsManager.LogEvent(isShown ? "ad_show" : "ad_not_ready", AD_ID, advertisementID);
        return isShown;
    }

    static void BeginAd() => GameManager.SetPause(isAdShowing = true);

    static void EndAd() => GameManager.SetPause(isAdShowing = false);

    static void RunOnce(ref Action? action)
    {
        action.SafeInvoke();
        action = null;
    }
}
