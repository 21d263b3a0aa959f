/*
 * Finds a weather of the current biome by name and hands its index to WeatherSystem, separately
 * for the mountains and the general cycle. SetWeather parses the line and leaves the change to
 * TrySetWeather; SpawnLightning takes its data from the general cycle.
 */
namespace Tamberlyn.Game;

/// <summary>The weather and lightning commands.</summary>
public static partial class ConsoleManager
{
    /// <summary>Sets the first weather of the cycle whose name contains the text; "none" clears it. Returns false if there is no match.</summary>
    internal static bool TrySetWeather(bool isMountain, string name)
    {
        var index = Array.FindIndex(GetWeatherSet(isMountain), weather => weather.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        // Tested before the failed search, because "none" need not be in the cycle. It also
        // overrides a match found above.
        if (name.Equals(WeatherInstance.NoneWeatherName, StringComparison.OrdinalIgnoreCase))
            index = WeatherInstance.Clear;
        else if (index < 0)
            return false;
        else if (!isMountain)
            WorldEntity.Instance!.weather = 1;
        if (isMountain)
            WeatherSystem.Instance!.SetMountainWeatherManually(index);
        else
            WeatherSystem.Instance!.SetGeneralWeatherManually(index);
        return true;
    }

    static WeatherData[] GetWeatherSet(bool isMountain) => isMountain ? WeatherSystem.Biome.mountainWeather : WeatherSystem.Biome.generalWeather;

    static void SetWeather(string[] words)
    {
        var (region, name) = (words[1].ToLowerInvariant(), words[2].ToLowerInvariant());
        var isMountain = region is "m" or "mountain" or "mountains";
        // The last operand does the work: TrySetWeather changes the weather while the condition is
        // evaluated. An unknown region or an empty cycle stops before it and prints nothing.
        if ((isMountain || region is "g" or "general") && GetWeatherSet(isMountain).Length > 0 && !TrySetWeather(isMountain, name))
            Print($"There is no {(isMountain ? "mountain" : "general")} weather {name}");
    }

    static void SpawnLightning(string[] words)
    {
        var weathers = WeatherSystem.Biome.generalWeather;
        var (x, z) = (0, 0);
        // With no general weathers the coordinates are not parsed, so the answer is that lightning
        // is unsupported, not that the format is wrong. "120,-40" means x 120 and z -40.
        if (weathers.Length > 0 && !(words[1].Split(',') is [var first, var second] && TryParseInt(first, out x) && TryParseInt(second, out z)))
            Print("Wrong format: spawn_lightning x,z");
        else if (Array.Find(weathers, static weather => weather.lightningData is not null)?.lightningData is { } data)
            CloudGeneration.Instance!.SpawnLightningLPC(x, z, data);
        else
            Print("Current biome does not support lightnings");
    }
}
