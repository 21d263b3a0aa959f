/*
 * Load copies the page settings and the locale, the window edits that copy, and Save writes it
 * back. Values are stored boxed under their Setting object, so rows can bind to any setting
 * without a field for it. The named properties are views of the same dictionary for code that
 * needs a particular value.
 */
namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    /// <summary>A copy of the settings, which the window edits without affecting the running game.</summary>
    public sealed partial class SettingsPreset
    {
        /// <summary>
        /// Load fills in an entry for each of SettingsManager.PageSettings. Save relies on this and
        /// throws if one is missing, so a preset made without Load can't be saved.
        /// </summary>
        readonly Dictionary<Setting, object> values = [];

        /// <summary>
        /// Kept apart because the accessors of the dictionary accept only structs.
        /// </summary>
        public string locale = "";

        public int qualityValue { get => Get(SettingsManager.quality); set => Set(SettingsManager.quality, value); }
        public float viewDistanceSlider { get => Get(SettingsManager.viewDistance); set => Set(SettingsManager.viewDistance, value); }
        public bool isChunkShadowsEnabled { get => Get(SettingsManager.chunkShadows); set => Set(SettingsManager.chunkShadows, value); }
        public bool isItemShadowsEnabled { get => Get(SettingsManager.itemShadows); set => Set(SettingsManager.itemShadows, value); }
        public bool isCloudShadowsEnabled { get => Get(SettingsManager.cloudShadows); set => Set(SettingsManager.cloudShadows, value); }
        public bool isShadowsEnabled { get => Get(SettingsManager.shadows); set => Set(SettingsManager.shadows, value); }
        public bool isFogEnabled { get => Get(SettingsManager.fog); set => Set(SettingsManager.fog, value); }
        public bool isAmbientOcclusionEnabled { get => Get(SettingsManager.ambientOcclusion); set => Set(SettingsManager.ambientOcclusion, value); }
        public bool isWeatherEnabled { get => Get(SettingsManager.weather); set => Set(SettingsManager.weather, value); }
        public int cameraViewDropdown { get => Get(SettingsManager.cameraView); set => Set(SettingsManager.cameraView, value); }
        public int controlsSizeValue { get => Get(SettingsManager.controlsSize); set => Set(SettingsManager.controlsSize, value); }
        public int controlsType { get => Get(SettingsManager.controlsType); set => Set(SettingsManager.controlsType, value); }
        public int controlsTransparencyValue { get => Get(SettingsManager.controlsTransparency); set => Set(SettingsManager.controlsTransparency, value); }

        public static SettingsPreset Load()
        {
            var preset = new SettingsPreset { locale = SettingsManager.Locale };
            foreach (var setting in SettingsManager.PageSettings)
                preset.values[setting] = setting.Boxed;
            return preset;
        }

        /// <summary>
        /// A setting that was never loaded or set reads as false or zero. The cast unboxes, so the
        /// stored value must be exactly of type T.
        /// </summary>
        internal T Get<T>(Setting<T> setting) where T : struct => values.TryGetValue(setting, out var value) ? (T)value : default;

        /// <summary>
        /// Accepts any setting, but Save writes only those in PageSettings; a value for another one
        /// stays in the copy.
        /// </summary>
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
            // Quality 0 turns weather off, and higher levels up to MaxQuality turn it on. Outside
            // that range weather keeps its value, while the three settings below are fixed at
            // every level.
            if (qualityValue is >= 0 and <= MaxQuality)
                isWeatherEnabled = qualityValue > 0;
            (isChunkShadowsEnabled, isItemShadowsEnabled, isAmbientOcclusionEnabled) = (true, false, true);
        }
    }
}
