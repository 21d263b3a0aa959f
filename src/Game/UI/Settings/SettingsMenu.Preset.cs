namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    /// <summary>A copy of the settings, which the window edits without affecting the running game.</summary>
    public sealed class SettingsPreset
    {
        readonly Dictionary<Setting, object> values = [];

        public string locale = "";

        public int qualityValue { get => Get(SettingsManager.quality); set => Set(SettingsManager.quality, value); }
        public float brightnessSlider { get => Get(SettingsManager.brightness); set => Set(SettingsManager.brightness, value); }
        public float contrastSlider { get => Get(SettingsManager.contrast); set => Set(SettingsManager.contrast, value); }
        public float saturationSlider { get => Get(SettingsManager.saturation); set => Set(SettingsManager.saturation, value); }
        public float viewDistanceSlider { get => Get(SettingsManager.viewDistance); set => Set(SettingsManager.viewDistance, value); }
        public float viewAngleSlider { get => Get(SettingsManager.viewAngle); set => Set(SettingsManager.viewAngle, value); }
        public float orthographicSizeSlider { get => Get(SettingsManager.orthographicSize); set => Set(SettingsManager.orthographicSize, value); }
        public bool isChunkShadowsEnabled { get => Get(SettingsManager.chunkShadows); set => Set(SettingsManager.chunkShadows, value); }
        public bool isItemShadowsEnabled { get => Get(SettingsManager.itemShadows); set => Set(SettingsManager.itemShadows, value); }
        public bool isCloudShadowsEnabled { get => Get(SettingsManager.cloudShadows); set => Set(SettingsManager.cloudShadows, value); }
        public bool isShadowsEnabled { get => Get(SettingsManager.shadows); set => Set(SettingsManager.shadows, value); }
        public bool isFogEnabled { get => Get(SettingsManager.fog); set => Set(SettingsManager.fog, value); }
        public bool isAmbientOcclusionEnabled { get => Get(SettingsManager.ambientOcclusion); set => Set(SettingsManager.ambientOcclusion, value); }
        public bool isWeatherEnabled { get => Get(SettingsManager.weather); set => Set(SettingsManager.weather, value); }
        public bool isBloomEnabled { get => Get(SettingsManager.bloom); set => Set(SettingsManager.bloom, value); }
        public bool isDepthEnabled { get => Get(SettingsManager.depth); set => Set(SettingsManager.depth, value); }
        public bool isOrthographicEnabled { get => Get(SettingsManager.orthographic); set => Set(SettingsManager.orthographic, value); }
        public bool isFpsEnabled { get => Get(SettingsManager.fps); set => Set(SettingsManager.fps, value); }
        public bool isPostProcessEnabled { get => Get(SettingsManager.postProcess); set => Set(SettingsManager.postProcess, value); }
        public float ambientSlider { get => Get(SettingsManager.ambientVolume); set => Set(SettingsManager.ambientVolume, value); }
        public float musicSlider { get => Get(SettingsManager.musicVolume); set => Set(SettingsManager.musicVolume, value); }
        public float soundSlider { get => Get(SettingsManager.soundVolume); set => Set(SettingsManager.soundVolume, value); }
        public float microVolume { get => Get(SettingsManager.microVolume); set => Set(SettingsManager.microVolume, value); }
        public float sensitivityXSlider { get => Get(SettingsManager.sensitivityX); set => Set(SettingsManager.sensitivityX, value); }
        public float sensitivityYSlider { get => Get(SettingsManager.sensitivityY); set => Set(SettingsManager.sensitivityY, value); }
        public bool autoJumpToggle { get => Get(SettingsManager.autoJump); set => Set(SettingsManager.autoJump, value); }
        public bool autoAttackToggle { get => Get(SettingsManager.autoAttack); set => Set(SettingsManager.autoAttack, value); }
        public bool invertYToggle { get => Get(SettingsManager.invertY); set => Set(SettingsManager.invertY, value); }
        public bool invertXToggle { get => Get(SettingsManager.invertX); set => Set(SettingsManager.invertX, value); }
        public bool vibrationToggle { get => Get(SettingsManager.vibration); set => Set(SettingsManager.vibration, value); }
        public int cameraViewDropdown { get => Get(SettingsManager.cameraView); set => Set(SettingsManager.cameraView, value); }
        public int controlsSizeValue { get => Get(SettingsManager.controlsSize); set => Set(SettingsManager.controlsSize, value); }
        public int controlsType { get => Get(SettingsManager.controlsType); set => Set(SettingsManager.controlsType, value); }
        public int controlsTransparencyValue { get => Get(SettingsManager.controlsTransparency); set => Set(SettingsManager.controlsTransparency, value); }
        public bool crosshairToggle { get => Get(SettingsManager.crosshairToggle); set => Set(SettingsManager.crosshairToggle, value); }

        public static SettingsPreset Load()
        {
            var preset = new SettingsPreset { locale = SettingsManager.Locale };
            foreach (var setting in SettingsManager.PageSettings)
                preset.values[setting] = setting.Boxed;
            return preset;
        }

        internal T Get<T>(Setting<T> setting) where T : struct => values.TryGetValue(setting, out var value) ? (T)value : default;

        internal void Set<T>(Setting<T> setting, T value) where T : struct => values[setting] = value;

        /// <summary>Writes the values to <see cref="SettingsManager"/>, in the order in which it defines them.</summary>
        public void Save()
        {
            foreach (var setting in SettingsManager.PageSettings)
                setting.Boxed = values[setting];
            SettingsManager.Locale = locale;
        }

        /// <summary>Sets the values that have no control of their own.</summary>
        public void ApplyQualityLevel()
        {
            if (qualityValue is >= 0 and <= MaxQuality)
                isWeatherEnabled = qualityValue > 0;
            (isChunkShadowsEnabled, isItemShadowsEnabled, isAmbientOcclusionEnabled) = (true, false, true);
        }
    }
}
