namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    /// <summary>A copy of the settings, which the window edits without affecting the running game.</summary>
    public sealed class SettingsPreset
    {
        public int qualityValue, cameraViewDropdown, controlsSizeValue, controlsType, controlsTransparencyValue;
        public float brightnessSlider, contrastSlider, saturationSlider, viewDistanceSlider, viewAngleSlider, orthographicSizeSlider;
        public bool isChunkShadowsEnabled, isItemShadowsEnabled, isCloudShadowsEnabled, isShadowsEnabled, isFogEnabled, isAmbientOcclusionEnabled;
        public bool isWeatherEnabled, isBloomEnabled, isDepthEnabled, isOrthographicEnabled, isFpsEnabled, isPostProcessEnabled;
        public float ambientSlider, musicSlider, soundSlider, microVolume, sensitivityXSlider, sensitivityYSlider;
        public bool autoJumpToggle, autoAttackToggle, invertYToggle, invertXToggle, vibrationToggle, crosshairToggle;
        public string locale = "";

        public static SettingsPreset Load() => new()
        {
            qualityValue = SettingsManager.Quality,
            brightnessSlider = SettingsManager.Brightness,
            contrastSlider = SettingsManager.Contrast,
            saturationSlider = SettingsManager.Saturation,
            viewDistanceSlider = SettingsManager.ViewDistance,
            viewAngleSlider = SettingsManager.ViewAngle,
            orthographicSizeSlider = SettingsManager.OrthographicSize,
            isChunkShadowsEnabled = SettingsManager.IsChunkShadowsEnabled,
            isItemShadowsEnabled = SettingsManager.IsItemShadowsEnabled,
            isCloudShadowsEnabled = SettingsManager.IsCloudShadowsEnabled,
            isShadowsEnabled = SettingsManager.IsShadowsEnabled,
            isFogEnabled = SettingsManager.IsFogEnabled,
            isAmbientOcclusionEnabled = SettingsManager.IsAmbientOcclusionEnabled,
            isWeatherEnabled = SettingsManager.IsWeatherEnabled,
            isBloomEnabled = SettingsManager.IsBloomEnabled,
            isDepthEnabled = SettingsManager.IsDepthEnabled,
            isOrthographicEnabled = SettingsManager.IsOrthographicEnabled,
            isFpsEnabled = SettingsManager.IsFpsEnabled,
            isPostProcessEnabled = SettingsManager.IsPostProcessEnabled,
            ambientSlider = SettingsManager.AmbientVolume,
            musicSlider = SettingsManager.MusicVolume,
            soundSlider = SettingsManager.SoundVolume,
            microVolume = SettingsManager.MicroVolume,
            sensitivityXSlider = SettingsManager.SensitivityX,
            sensitivityYSlider = SettingsManager.SensitivityY,
            autoJumpToggle = SettingsManager.AutoJump,
            autoAttackToggle = SettingsManager.AutoAttack,
            invertYToggle = SettingsManager.InvertY,
            invertXToggle = SettingsManager.InvertX,
            vibrationToggle = SettingsManager.Vibration,
            cameraViewDropdown = SettingsManager.CameraView,
            controlsSizeValue = SettingsManager.ControlsSize,
            controlsType = SettingsManager.ControlsType,
            controlsTransparencyValue = SettingsManager.ControlsTransparency,
            crosshairToggle = SettingsManager.CrosshairToggle,
            locale = SettingsManager.Locale,
        };

        /// <summary>Writes the values to <see cref="SettingsManager"/>. Post-processing comes after the effects that it overrides.</summary>
        public void Save()
        {
            SettingsManager.Quality = qualityValue;
            SettingsManager.Brightness = brightnessSlider;
            SettingsManager.Contrast = contrastSlider;
            SettingsManager.Saturation = saturationSlider;
            SettingsManager.ViewDistance = viewDistanceSlider;
            SettingsManager.ViewAngle = viewAngleSlider;
            SettingsManager.OrthographicSize = orthographicSizeSlider;
            SettingsManager.IsChunkShadowsEnabled = isChunkShadowsEnabled;
            SettingsManager.IsItemShadowsEnabled = isItemShadowsEnabled;
            SettingsManager.IsCloudShadowsEnabled = isCloudShadowsEnabled;
            SettingsManager.IsShadowsEnabled = isShadowsEnabled;
            SettingsManager.IsFogEnabled = isFogEnabled;
            SettingsManager.IsAmbientOcclusionEnabled = isAmbientOcclusionEnabled;
            SettingsManager.IsWeatherEnabled = isWeatherEnabled;
            SettingsManager.IsBloomEnabled = isBloomEnabled;
            SettingsManager.IsDepthEnabled = isDepthEnabled;
            SettingsManager.IsOrthographicEnabled = isOrthographicEnabled;
            SettingsManager.IsFpsEnabled = isFpsEnabled;
            SettingsManager.IsPostProcessEnabled = isPostProcessEnabled;
            SettingsManager.AmbientVolume = ambientSlider;
            SettingsManager.MusicVolume = musicSlider;
            SettingsManager.SoundVolume = soundSlider;
            SettingsManager.MicroVolume = microVolume;
            SettingsManager.SensitivityX = sensitivityXSlider;
            SettingsManager.SensitivityY = sensitivityYSlider;
            SettingsManager.AutoJump = autoJumpToggle;
            SettingsManager.AutoAttack = autoAttackToggle;
            SettingsManager.InvertY = invertYToggle;
            SettingsManager.InvertX = invertXToggle;
            SettingsManager.Vibration = vibrationToggle;
            SettingsManager.CameraView = cameraViewDropdown;
            SettingsManager.ControlsSize = controlsSizeValue;
            SettingsManager.ControlsType = controlsType;
            SettingsManager.ControlsTransparency = controlsTransparencyValue;
            SettingsManager.CrosshairToggle = crosshairToggle;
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
