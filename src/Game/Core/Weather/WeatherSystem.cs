namespace Tamberlyn.Game;

/// <summary>The weather that is in force.</summary>
public sealed partial class WeatherSystem : Component
{
    public static WeatherSystem? Instance { get => field.OrNull(); set; }

    /// <summary>Between two kinds of weather.</summary>
    public static bool IsWeatherBreak;
    public static bool isDisabledBySettings;

    public WeatherData? data;
}
