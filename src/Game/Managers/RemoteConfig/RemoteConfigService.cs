/*
 * Holds the ads switches and intervals as static properties, driven by one table that pairs each
 * key with a default and a setter. The static constructor fills the properties from the table, so
 * they are usable before Initialize runs. Initialize then hands the same defaults to the provider,
 * fetches, activates, and runs each setter again with the provider's value. To add a setting, add
 * a property and a table row.
 */
namespace Tamberlyn.Game;

/// <summary>The switches and intervals of the ads policy. They are fetched once at startup, and keep their defaults if that fails.</summary>
public static class RemoteConfigService
{
    /// <summary>The keys with their defaults, and the property that each one sets. Ads that the player did not ask for default to off.</summary>
    static readonly (string Key, object Default, Action<object> Set)[] settings =
    [
        ("enable_interstitial", false, static value => EnableInterstitial = (bool)value),
        ("enable_reward_video", true, static value => EnableRewardVideo = (bool)value),
        ("enable_reward_interstitial", false, static value => EnableRewardInterstitial = (bool)value),
        ("enable_app_open", false, static value => EnableAppOpen = (bool)value),
        ("enable_app_return", false, static value => EnableAppReturn = (bool)value),
        ("enable_banner", false, static value => EnableBanner = (bool)value),
        ("enable_cross_promo", false, static value => EnableCrossPromo = (bool)value),
        ("enable_lobby_scene_interstitial", true, static value => EnableLobbySceneInterstitial = (bool)value),
        ("enable_world_scene_interstitial", true, static value => EnableWorldSceneInterstitial = (bool)value),
        ("enable_world_menu_interstitial", true, static value => EnableWorldMenuInterstitial = (bool)value),
        ("interstitial_interval", 0, static value => InterstitialInterval = (int)value),
        ("app_return_interval", 0, static value => AppReturnInterval = (int)value),
    ];

    /// <summary>
    /// Static initializers run before this body, so the table is already built here.
    /// </summary>
    static RemoteConfigService() => ApplyDefaults();

    public static IRemoteConfigProvider Service { get; set; } = new JsonRemoteConfig();

    public static bool EnableInterstitial { get; internal set; }
    public static bool EnableRewardVideo { get; internal set; }
    public static bool EnableRewardInterstitial { get; private set; }
    public static bool EnableAppOpen { get; private set; }
    public static bool EnableAppReturn { get; internal set; }
    public static bool EnableBanner { get; internal set; }
    public static bool EnableCrossPromo { get; private set; }
    public static bool EnableLobbySceneInterstitial { get; private set; }
    public static bool EnableWorldSceneInterstitial { get; private set; }
    public static bool EnableWorldMenuInterstitial { get; private set; }

    /// <summary>The minimum number of seconds between two interstitials.</summary>
    public static int InterstitialInterval { get; internal set; }

    /// <summary>The minimum number of seconds between two app-return ads.</summary>
    public static int AppReturnInterval { get; private set; }

    public static async Task Initialize()
    {
        // Drops values from an earlier call, so a failed or unfinished fetch leaves the defaults
        // in place.
        ApplyDefaults();
        // Must precede the reads below: the provider returns these for keys that the fetched data
        // lacks.
        Service.SetDefaults(settings.ToDictionary(static setting => setting.Key, static setting => setting.Default));
        if (await Service.Fetch() != FetchStatus.Success)
            return;
        Service.Activate();
        // The type of the default picks the getter. Each result is boxed as its own type, bool or
        // int, which the setter's cast requires.
        foreach (var (key, defaultValue, set) in settings)
            set(defaultValue is bool ? GetBooleanRemoteConfig(key) : GetIntRemoteConfig(key));
    }

    static void ApplyDefaults()
    {
        foreach (var (_, defaultValue, set) in settings)
            set(defaultValue);
    }

    static bool GetBooleanRemoteConfig(string key) => Service.GetBoolean(key);

    /// <summary>
    /// Clamps instead of wrapping: 3000000000 becomes 2147483647.
    /// </summary>
    static int GetIntRemoteConfig(string key) => int.CreateSaturating(Service.GetLong(key));
}
