/*
 * Exposes the settings of a preset as typed properties. Each one hands a setting object from
 * SettingsManager to the preset's Get and Set, so the setting serves as the key and no property
 * has a field of its own. The getter and setter of a property must name the same setting, or a
 * written value would not be read back. Despite names such as slider and toggle, the properties
 * carry plain float and bool values, not controls.
 */
namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    public sealed partial class SettingsPreset
    {
        /// <summary>
        /// Passes the setting object itself, whereas SettingsManager.Brightness reads and writes
        /// that object's Value directly.
        /// </summary>
        public float brightnessSlider { get => Get(SettingsManager.brightness); set => Set(SettingsManager.brightness, value); }

        public float contrastSlider { get => Get(SettingsManager.contrast); set => Set(SettingsManager.contrast, value); }

        public float saturationSlider { get => Get(SettingsManager.saturation); set => Set(SettingsManager.saturation, value); }

        public float viewAngleSlider { get => Get(SettingsManager.viewAngle); set => Set(SettingsManager.viewAngle, value); }

        /// <summary>
        /// Separate from isOrthographicEnabled: this property passes on only the size and does not
        /// switch the projection.
        /// </summary>
        public float orthographicSizeSlider { get => Get(SettingsManager.orthographicSize); set => Set(SettingsManager.orthographicSize, value); }

        public bool isBloomEnabled { get => Get(SettingsManager.bloom); set => Set(SettingsManager.bloom, value); }

        public bool isDepthEnabled { get => Get(SettingsManager.depth); set => Set(SettingsManager.depth, value); }

        public bool isOrthographicEnabled { get => Get(SettingsManager.orthographic); set => Set(SettingsManager.orthographic, value); }

        public bool isFpsEnabled { get => Get(SettingsManager.fps); set => Set(SettingsManager.fps, value); }

        /// <summary>
        /// Names only the postProcess setting; bloom and depth have their own entries and are not
        /// changed along with it here.
        /// </summary>
        public bool isPostProcessEnabled { get => Get(SettingsManager.postProcess); set => Set(SettingsManager.postProcess, value); }

        /// <summary>
        /// The volume properties drop the word "volume" from the setting's name, so ambientSlider
        /// maps to ambientVolume; microVolume keeps it.
        /// </summary>
        public float ambientSlider { get => Get(SettingsManager.ambientVolume); set => Set(SettingsManager.ambientVolume, value); }

        public float musicSlider { get => Get(SettingsManager.musicVolume); set => Set(SettingsManager.musicVolume, value); }

        public float soundSlider { get => Get(SettingsManager.soundVolume); set => Set(SettingsManager.soundVolume, value); }

        public float microVolume { get => Get(SettingsManager.microVolume); set => Set(SettingsManager.microVolume, value); }

        /// <summary>
        /// The axes are stored apart, so a caller that wants equal sensitivity must set both X and
        /// Y.
        /// </summary>
        public float sensitivityXSlider { get => Get(SettingsManager.sensitivityX); set => Set(SettingsManager.sensitivityX, value); }

        public float sensitivityYSlider { get => Get(SettingsManager.sensitivityY); set => Set(SettingsManager.sensitivityY, value); }

        public bool autoJumpToggle { get => Get(SettingsManager.autoJump); set => Set(SettingsManager.autoJump, value); }

        public bool autoAttackToggle { get => Get(SettingsManager.autoAttack); set => Set(SettingsManager.autoAttack, value); }

        public bool invertYToggle { get => Get(SettingsManager.invertY); set => Set(SettingsManager.invertY, value); }

        public bool invertXToggle { get => Get(SettingsManager.invertX); set => Set(SettingsManager.invertX, value); }

        public bool vibrationToggle { get => Get(SettingsManager.vibration); set => Set(SettingsManager.vibration, value); }

        public bool crosshairToggle { get => Get(SettingsManager.crosshairToggle); set => Set(SettingsManager.crosshairToggle, value); }
    }
}
