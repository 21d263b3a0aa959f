namespace Tamberlyn.Game;

/// <summary>Derives the sky state and the sunlight intensity from the time of day.</summary>
public sealed partial class LightDayNight
{
    /// <summary>Rate at which weather dims or restores the sunlight, per second.</summary>
    const float WeatherFadeSpeed = 0.05f;

    /// <summary>How bright the sun is now, 0 to 1.</summary>
    public static float sunLightValue = 1;

    [ModuleInitializer]
    internal static void ResetSunLightOnWorldEnd() => WorldLifetime.Ended += static () => sunLightValue = 1;

    public TimesOfDay timesOfDay;

    /// <summary>The sun never gets darker than this.</summary>
    public float minSunLight = 0.2f;

    /// <summary>0 in the day, 0.5 at night; it runs up to 1 through the sunrise.</summary>
    public float skyboxOffset;

    /// <summary>0 in the day, 1 at night.</summary>
    public float starsAlpha;

    /// <summary>Light reduction caused by the weather; 0 or negative.</summary>
    float weatherLerp;

    /// <summary>The brightness of a cell: the greater of its sunlight and its block light.</summary>
    /// <param name="minSunIntensity">The sun counts as at least this bright.</param>
    public static float GetMaxLight(Vector3Int cell, float minSunIntensity = 0)
    {
        if (LightGeneration.LightValues.Length == 0)
            return 1;
        var (sun, block) = LightProvider.GetLightNoWarn(cell.X, cell.Y, cell.Z);
        return Math.Max(LightGeneration.LightValues[block], LightGeneration.LightValues[sun] * Math.Max(sunLightValue, minSunIntensity));
    }

    /// <summary>The block light of a cell.</summary>
    public static float GetLampLight(Vector3Int cell) =>
        LightGeneration.LightValues.Length == 0 ? 0 : LightGeneration.LightValues[LightProvider.GetBlockLight(cell.X, cell.Y, cell.Z)];

    void UpdateSky()
    {
        var now = displayTimeV3.ToSeconds();
        var (day, sunset, night, sunrise) = (_dayTime.ToSeconds(), _sunsetTime.ToSeconds(), _nightTime.ToSeconds(), _sunriseTime.ToSeconds());
        if (day <= now && now < sunset)
            (timesOfDay, skyboxOffset, starsAlpha) = (TimesOfDay.Day, 0, 0);
        else if (sunset <= now && now < night)
        {
            // The coming night is the first one with enemies.
            if (timesOfDay == TimesOfDay.Day && daysPassed == 1 && WorldEntity.Instance is { modeData.noHealth: false })
                NetworkManager.ShowChatLine(LocalizationManager.GetLocalizeData().tip1);
            var fraction = (now - sunset) / (float)(night - sunset);
            (timesOfDay, skyboxOffset, starsAlpha) = (TimesOfDay.Sunset, 0.5f * fraction, fraction);
        }
        else if (now >= night || now < sunrise)
            (timesOfDay, skyboxOffset, starsAlpha) = (TimesOfDay.Night, 0.5f, 1);
        else
        {
            var fraction = (now - sunrise) / (float)(day - sunrise);
            (timesOfDay, skyboxOffset, starsAlpha) = (TimesOfDay.Sunrise, 0.5f + 0.5f * fraction, 1 - fraction);
        }
    }

    void UpdateSunLight()
    {
        var target = WeatherSystem.IsWeatherBreak ? 0 : -(WeatherSystem.Instance.OrNull()?.data?.reducedLight ?? 0);
        var step = WeatherFadeSpeed * Time.Delta;
        weatherLerp += Math.Clamp(target - weatherLerp, -step, step);
        var day = 2 * MathF.Abs(skyboxOffset - 0.5f);
        sunLightValue = Math.Clamp((WeatherSystem.isDisabledBySettings ? 0 : weatherLerp) + day, minSunLight, 1);
        ShaderGlobals.SetFloat("_SunLightIntensity", sunLightValue);
    }
}
