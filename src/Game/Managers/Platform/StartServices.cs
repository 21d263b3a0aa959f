namespace Tamberlyn.Game;

/// <summary>Advertising partners. There are none on a PC.</summary>
public static class AdsManager
{
    public static IPlatformService Service { get; set; } = new NullPlatformService();

    public static Task<bool> Initialize() => PlatformService.Start(Service);

    /// <summary>Offers a video for a reward. Without an ad provider, it tells the player that there is none.</summary>
    public static void ShowRewardedVideo(string placement, Action onOpen, Action onReward)
    {
        if (CanvasUtil.GetCanvasTransform() is { } canvas)
            DialogView.Show(canvas, static texts => texts.dialogRewardVideoNotLoadedTitle, static texts => texts.dialogRewardVideoNotLoadedDescription);
    }
}

/// <summary>System notifications shown while the game is closed. There are none on a PC.</summary>
public static class NotificationManager
{
    public static IPlatformService Service { get; set; } = new NullPlatformService();

    public static Task<bool> Initialize() => PlatformService.Start(Service);
}

/// <summary>The store's accounts and achievements. There are none on a PC.</summary>
public static class GamingServices
{
    public static IPlatformService Service { get; set; } = new NullPlatformService();

    public static Task<bool> Initialize() => PlatformService.Start(Service);
}
