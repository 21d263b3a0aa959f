namespace Tamberlyn.Game;

/// <summary>The switches and intervals of the ads policy. They are fetched once at startup, and keep their initial values if that fails.</summary>
public static class RemoteConfigService
{
    /// <summary>The keys with their defaults, and the property that each one sets.</summary>
    static readonly (string Key, object Default, Action<string> Read)[] settings =
    [
        ("enable_interstitial", true, static key => EnableInterstitial = GetBooleanRemoteConfig(key)),
        ("enable_reward_video", true, static key => EnableRewardVideo = GetBooleanRemoteConfig(key)),
        ("enable_reward_interstitial", true, static key => EnableRewardInterstitial = GetBooleanRemoteConfig(key)),
        ("enable_app_open", true, static key => EnableAppOpen = GetBooleanRemoteConfig(key)),
        ("enable_app_return", true, static key => EnableAppReturn = GetBooleanRemoteConfig(key)),
        ("enable_banner", true, static key => EnableBanner = GetBooleanRemoteConfig(key)),
        ("enable_cross_promo", false, static key => EnableCrossPromo = GetBooleanRemoteConfig(key)),
        ("enable_lobby_scene_interstitial", true, static key => EnableLobbySceneInterstitial = GetBooleanRemoteConfig(key)),
        ("enable_world_scene_interstitial", true, static key => EnableWorldSceneInterstitial = GetBooleanRemoteConfig(key)),
        ("enable_world_menu_interstitial", true, static key => EnableWorldMenuInterstitial = GetBooleanRemoteConfig(key)),
        ("interstitial_interval", 0, static key => InterstitialInterval = GetIntRemoteConfig(key)),
        ("app_return_interval", 0, static key => AppReturnInterval = GetIntRemoteConfig(key)),
    ];

    public static IRemoteConfigProvider Service { get; set; } = new JsonRemoteConfig();

    public static bool EnableInterstitial { get; internal set; } = true;
    public static bool EnableRewardVideo { get; internal set; } = true;
    public static bool EnableRewardInterstitial { get; private set; } = true;
    public static bool EnableAppOpen { get; private set; } = true;
    public static bool EnableAppReturn { get; internal set; } = true;
    public static bool EnableBanner { get; internal set; } = true;
    public static bool EnableCrossPromo { get; private set; } = true;
    public static bool EnableLobbySceneInterstitial { get; private set; } = true;
    public static bool EnableWorldSceneInterstitial { get; private set; } = true;
    public static bool EnableWorldMenuInterstitial { get; private set; } = true;

    /// <summary>The minimum number of seconds between two interstitials.</summary>
    public static int InterstitialInterval { get; internal set; }

    /// <summary>The minimum number of seconds between two app-return ads.</summary>
    public static int AppReturnInterval { get; private set; }

    public static async Task Initialize()
    {
        Service.SetDefaults(settings.ToDictionary(static setting => setting.Key, static setting => setting.Default));
        if (await Service.Fetch() != FetchStatus.Success)
            return;
        Service.Activate();
        foreach (var (key, _, read) in settings)
            read(key);
    }

    static bool GetBooleanRemoteConfig(string key) => Service.GetBoolean(key);

    static int GetIntRemoteConfig(string key) => int.CreateSaturating(Service.GetLong(key));
}
