using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>A new world as the command line describes it: "seed=7 size=small biome=Taiga hour=18". What it doesn't name is as in any new world.</summary>
public sealed record WorldOptions
{
    public const string Help = "seed, size (Small, Medium, Large), biome, type (Default, Flat, Mountains, Empty), mode (Survival, Building, Adventure, Battle) and hour";

    public string Name { get; init; } = "World 001";

    public int Seed { get; init; } = Random.Shared.Next(1, int.MaxValue);

    public WorldSize Size { get; init; }

    public WorldBiome Biome { get; init; }

    public WorldType Type { get; init; }

    public WorldMode Mode { get; init; } = WorldMode.Building;

    public float Hour { get; init; } = 9;

    /// <summary>Reads the text; a mistake is a <see cref="StartException"/>.</summary>
    public static WorldOptions Parse(string text)
    {
        var result = new WorldOptions();
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, value) = word.Split('=') is [var left, var right] ? (left, right) : throw new StartException($"--world: '{word}' is no setting like seed=7");
            result = name switch
            {
                "seed" when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var seed) => result with { Seed = seed },
                "hour" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var hour) && hour is >= 0 and <= 24 => result with { Hour = hour },
                "size" => result with { Size = Read<WorldSize>(value) },
                "biome" => result with { Biome = Read<WorldBiome>(value) },
                "type" => result with { Type = Read<WorldType>(value) },
                "mode" => result with { Mode = Read<WorldMode>(value) },
                "seed" or "hour" => throw new StartException($"--world: '{value}' is no {name}"),
                _ => throw new StartException($"--world: there is no setting '{name}'; there are {Help}"),
            };
        }
        return result;
    }

    /// <summary>Makes the world and takes the player there.</summary>
    public void Open()
    {
        Apply();
        LoadingMenu.Existing.OrNull()?.Show();
        SessionLobby.HostGame();
    }

    internal void Apply()
    {
        SessionManager.ResetValues();
        SessionManager.WorldName = Name;
        SessionManager.WorldSeed = Seed;
        SessionManager.WorldSize = (int)Size;
        SessionManager.WorldBiome = (int)Biome;
        SessionManager.WorldType = (int)Type;
        SessionManager.WorldMode = (int)Mode;
        SessionManager.WorldDayTimeValue = Hour / 24;
    }

    static T Read<T>(string value) where T : struct, Enum =>
        Enum.TryParse<T>(value, ignoreCase: true, out var found) && Enum.IsDefined(found)
            ? found
            : throw new StartException($"--world: '{value}' is none of {string.Join(", ", Enum.GetNames<T>())}");
}
