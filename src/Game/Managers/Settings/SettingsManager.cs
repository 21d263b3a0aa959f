namespace Tamberlyn.Game;

/// <summary>
/// The user settings. A new value is visible to all readers immediately; <see cref="Save"/> persists all values and applies them to the running game.
/// </summary>
public static partial class SettingsManager
{
    public static bool isDebug;

    /// <summary>Constants, so that they can be read before the window opens. The first use of anything else here loads the settings, whose defaults depend on the GPU.</summary>
    internal const string QualityKey = "quality";
    internal const int DefaultQuality = 1;

    static readonly float[] viewDistances = [4, 6, 8, 10];

    /// <summary>In the order in which the settings page stores them. Each setting adds itself.</summary>
    static readonly List<Setting> allSettings = [];

    internal static readonly Setting<int> quality = new(allSettings, QualityKey, static () => DeviceInfoManager.DrawsInSoftware ? 0 : DefaultQuality);
    internal static readonly Setting<float> brightness = new(allSettings, "brightness", 1);
    internal static readonly Setting<float> contrast = new(allSettings, "contrast", 1);
    internal static readonly Setting<float> saturation = new(allSettings, "saturation", 1);
    internal static readonly Setting<bool> bloom = new(allSettings, "bloom_effect_key", false);
    internal static readonly Setting<bool> depth = new(allSettings, "depth_effect_key", false);
    internal static readonly Setting<bool> ambientOcclusion = new(allSettings, "ambient_occlusion_key", true);
    internal static readonly Setting<bool> postProcess = new(allSettings, "post_process", false) { Changed = static value => bloom!.Value = depth!.Value = ambientOcclusion!.Value = value };
    internal static readonly Setting<float> viewDistance = new(allSettings, "view_distance", CalcDefaultViewDistance);
    internal static readonly Setting<float> viewAngle = new(allSettings, "view_angle", 60);
    internal static readonly Setting<float> orthographicSize = new(allSettings, "orthographic_size_key", 5);
    internal static readonly Setting<bool> weather = new(allSettings, "weather_key", true);
    internal static readonly Setting<bool> shadows = new(allSettings, "shadows_key", false);
    internal static readonly Setting<bool> fog = new(allSettings, "fog_key", true);
    internal static readonly Setting<bool> cloudShadows = new(allSettings, "cloud_shadows_key", false);
    internal static readonly Setting<bool> itemShadows = new(allSettings, "item_shadows_key", false);
    internal static readonly Setting<bool> chunkShadows = new(allSettings, "chunk_shadows_key", false);
    internal static readonly Setting<bool> orthographic = new(allSettings, "orthographic_key", false);
    internal static readonly Setting<bool> fps = new(allSettings, "fps_key", false);
    internal static readonly Setting<float> ambientVolume = new(allSettings, "ambient_volume", 0.5f);
    internal static readonly Setting<float> musicVolume = new(allSettings, "music_volume", 0.25f);
    internal static readonly Setting<float> soundVolume = new(allSettings, "sound_volume", 1);
    internal static readonly Setting<float> sensitivityX = new(allSettings, "sensitivity_x", 0.5f);
    internal static readonly Setting<float> sensitivityY = new(allSettings, "sensitivity_y", 0.5f);
    internal static readonly Setting<bool> autoJump = new(allSettings, "auto_jump", true);
    // Keep the typos in the next two keys: existing settings files use them.
    internal static readonly Setting<bool> autoAttack = new(allSettings, "auto_atttack", static () => Keys.Instance.touchControls);
    internal static readonly Setting<bool> enableVoiceChat = new(allSettings, "enable_boice_chat", false) { IsOnPage = false };
    internal static readonly Setting<bool> invertX = new(allSettings, "invert_x", false);
    internal static readonly Setting<bool> invertY = new(allSettings, "invert_y", false);
    internal static readonly Setting<bool> vibration = new(allSettings, "vibration", true);
    internal static readonly Setting<int> cameraView = new(allSettings, "camera_view", static () => 0, FixCameraView);
    internal static readonly Setting<int> controlsSize = new(allSettings, "controls_size", 1);
    internal static readonly Setting<int> controlsTransparency = new(allSettings, "controls_transparency", 1);
    internal static readonly Setting<int> controlsType = new(allSettings, "controls_type", 0);
    internal static readonly Setting<bool> crosshairToggle = new(allSettings, "crosshair_toggle", false);
    internal static readonly Setting<float> microVolume = new(allSettings, "micro_volume", 1);

    internal static IEnumerable<Setting> PageSettings => allSettings.Where(static setting => setting.IsOnPage);

    static SettingsManager() => Initialize();

    /// <summary>Raised by <see cref="Save"/> after persisting, so that subscribers can apply the new values.</summary>
    public static event Action? Applied;

    /// <summary>The graphics quality level, which also limits how much of a world is generated at once.</summary>
    public static int Quality { get => quality.Value; set => quality.Value = value; }

    public static bool IsBloomEnabled { get => bloom.Value; set => bloom.Value = value; }

    public static bool IsDepthEnabled { get => depth.Value; set => depth.Value = value; }

    public static bool IsAmbientOcclusionEnabled { get => ambientOcclusion.Value; set => ambientOcclusion.Value = value; }

    /// <summary>Setting this also sets bloom, depth of field and ambient occlusion.</summary>
    public static bool IsPostProcessEnabled { get => postProcess.Value; set => postProcess.Value = value; }

    /// <summary>In chunks.</summary>
    public static float ViewDistance { get => viewDistance.Value; set => viewDistance.Value = value; }

    /// <summary>In degrees.</summary>
    public static float ViewAngle { get => viewAngle.Value; set => viewAngle.Value = value; }

    public static float OrthographicSize { get => orthographicSize.Value; set => orthographicSize.Value = value; }

    public static bool IsWeatherEnabled { get => weather.Value; set => weather.Value = value; }

    public static bool IsShadowsEnabled { get => shadows.Value; set => shadows.Value = value; }

    public static bool IsFogEnabled { get => fog.Value; set => fog.Value = value; }

    public static bool IsCloudShadowsEnabled { get => cloudShadows.Value; set => cloudShadows.Value = value; }

    public static bool IsItemShadowsEnabled { get => itemShadows.Value; set => itemShadows.Value = value; }

    public static bool IsOrthographicEnabled { get => orthographic.Value; set => orthographic.Value = value; }

    public static bool IsFpsEnabled { get => fps.Value; set => fps.Value = value; }

    public static float AmbientVolume { get => ambientVolume.Value; set => ambientVolume.Value = value; }

    public static float MusicVolume { get => musicVolume.Value; set => musicVolume.Value = value; }

    public static float SoundVolume { get => soundVolume.Value; set => soundVolume.Value = value; }

    public static float SensitivityX { get => sensitivityX.Value; set => sensitivityX.Value = value; }

    public static float SensitivityY { get => sensitivityY.Value; set => sensitivityY.Value = value; }

    public static bool AutoJump { get => autoJump.Value; set => autoJump.Value = value; }

    /// <summary>An aid for touch controls, and on by default only with them.</summary>
    public static bool AutoAttack { get => autoAttack.Value; set => autoAttack.Value = value; }

    public static bool AutoAttackCache => AutoAttack;

    public static bool InvertX { get => invertX.Value; set => invertX.Value = value; }

    public static bool InvertY { get => invertY.Value; set => invertY.Value = value; }

    /// <summary>A <see cref="PlayerViewState"/>.</summary>
    public static int CameraView { get => cameraView.Value; set => cameraView.Value = value; }

    public static int ControlsSize { get => controlsSize.Value; set => controlsSize.Value = value; }

    public static int ControlsTransparency { get => controlsTransparency.Value; set => controlsTransparency.Value = value; }

    /// <summary>0 for the joystick, else direction buttons.</summary>
    public static int ControlsType { get => controlsType.Value; set => controlsType.Value = value; }

    /// <summary>Aim with a crosshair at the screen center.</summary>
    public static bool CrosshairToggle { get => crosshairToggle.Value; set => crosshairToggle.Value = value; }

    public static bool CrosshairToggleCache => CrosshairToggle;

    public static bool EnableVoiceChat { get => enableVoiceChat.Value; set => enableVoiceChat.Value = value; }

    public static float MicroVolume { get => microVolume.Value; set => microVolume.Value = value; }

    /// <summary>Used by voice chat; persisted immediately.</summary>
    public static string MutedPlayers { get => PlayerPrefs.GetString("muted_players"); set => PlayerPrefs.SetString("muted_players", value); }

    public static float CalcDefaultViewDistance() => viewDistances.ElementAtOrDefault(DeviceInfoManager.GetQualityLevel()) is > 0 and var chunks ? chunks : 4;

    /// <summary>The third-person view is stored as 1, so a 2 is not valid. It becomes first person.</summary>
    public static int FixCameraView(int stored) => stored == (int)PlayerViewState.ThirdBack ? 0 : stored;

    /// <summary>Loads all settings from <see cref="PlayerPrefs"/>.</summary>
    internal static void Initialize()
    {
        foreach (var setting in allSettings)
            setting.Load();
        UpdateHDRActive();
    }
}
