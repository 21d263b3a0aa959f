namespace Tamberlyn.Game;

/// <summary>Tracks the current weather.</summary>
public sealed partial class WeatherSystem : Component
{
    public static WeatherSystem? Instance { get => field.OrNull(); set; }

    /// <summary>True during the clear interval between two weather periods.</summary>
    public static bool IsWeatherBreak;
    public static bool isDisabledBySettings;

    public WeatherData? data;
}
