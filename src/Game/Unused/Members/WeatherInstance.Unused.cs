/*
 * Falls back to NoneWeatherName when the current weather or its name is null.
 */
namespace Tamberlyn.Game;

public sealed partial class WeatherInstance
{
    public string Name => CurrentWeather?.Name ?? NoneWeatherName;
}
