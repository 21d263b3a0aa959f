using System.Globalization;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game;

/// <summary>The options of a new world, parsed from text such as "seed=7 size=small biome=Taiga hour=18". Omitted options keep their defaults.</summary>
public sealed partial record WorldOptions
{
    public const string Help = "seed, size (Small, Medium, Large), biome, type (Default, Flat, Mountains, Empty), mode (Survival, Building, Adventure, Battle), hour, name (continues a saved world of that name), bare, animals and bots (true, false)";

    public string Name { get; init; } = "World 001";

    /// <summary>If a world of this name is saved, it is continued and only the online options apply.</summary>
    public bool ReopensSave { get; init; }

    public int Seed { get; init; } = Random.Shared.Next(1, int.MaxValue);

    public WorldSize Size { get; init; }

    public WorldBiome Biome { get; init; }

    public WorldType Type { get; init; }

    public WorldMode Mode { get; init; } = WorldMode.Building;

    public float Hour { get; init; } = 9;

    /// <summary>Generates only the terrain: no trees, plants, structures, caves, ores, water or inhabitants.</summary>
    public bool IsBare { get; init; }

    /// <summary>Creatures spawn by themselves, on the surface and in caves. A bare world has none.</summary>
    public bool HasAnimals { get; init; } = true;

    /// <summary>Bots join the world while it is online.</summary>
    public bool HasBots { get; init; }

    /// <summary>Other players can join.</summary>
    public bool IsOnline { get; init; }

    /// <summary>What they must enter; empty for none. Internal, which keeps it out of the record's text form and so out of logs.</summary>
    internal string Password { get; init; } = "";

    /// <summary>Throws <see cref="StartupException"/> on invalid input.</summary>
    public static WorldOptions Parse(string text)
    {
        var result = new WorldOptions();
        foreach (var pair in SplitPairs().Split(text.Trim()).Where(static pair => pair.Length > 0))
        {
            var (name, value) = pair.Split('=') is [var left, var right] ? (left, right) : throw new StartupException($"--world: '{pair}' is not a name=value pair, such as seed=7");
            result = name switch
            {
                "seed" when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var seed) => result with { Seed = seed },
                "hour" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var hour) && hour is >= 0 and <= 24 => result with { Hour = hour },
                "size" => result with { Size = ParseEnum<WorldSize>(value) },
                "biome" => result with { Biome = ParseEnum<WorldBiome>(value) },
                "type" => result with { Type = ParseEnum<WorldType>(value) },
                "mode" => result with { Mode = ParseEnum<WorldMode>(value) },
                "name" => result with { Name = value, ReopensSave = true },
                "bare" when bool.TryParse(value, out var isBare) => result with { IsBare = isBare },
                "animals" when bool.TryParse(value, out var hasAnimals) => result with { HasAnimals = hasAnimals },
                "bots" when bool.TryParse(value, out var hasBots) => result with { HasBots = hasBots },
                "seed" or "hour" or "bare" or "animals" or "bots" => throw new StartupException($"--world: '{value}' is not a valid {name}"),
                _ => throw new StartupException($"--world: unknown option '{name}'; the options are {Help}"),
            };
        }
        return result;
    }

    /// <summary>A space separates two options only if another name=value pair follows, as names of worlds have spaces.</summary>
    [GeneratedRegex(@" +(?=[^ =]+=)")]
    private static partial Regex SplitPairs();

    /// <summary>Creates the world, or continues the saved one, and enters it. A new world never takes the name of a saved one.</summary>
    public void Open()
    {
        SessionManager.Password = IsOnline ? Password : "";
        var result = ReopensSave ? SavedWorlds.Open(Name, IsOnline) : WorldLoadResult.Missing;
        if (result == WorldLoadResult.Unreadable && LobbyScene.Instance is null)
            GameManager.LoadLobbyScene();
        if (result != WorldLoadResult.Missing)
            return;
        (this with { Name = SavedWorlds.GetFreeName(Name) }).Apply();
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
        SessionManager.WorldOnline = IsOnline;
        SessionManager.PlayerCount = IsOnline ? NetworkManager.GLOBAL_MAX_PLAYERS : 1;
        SessionManager.BlockRiversGeneration = IsBare;
        SessionManager.EnableTrees = SessionManager.EnablePlants = SessionManager.EnableStructures = SessionManager.EnableCaves = !IsBare;
        SessionManager.EnableOres = SessionManager.EnableWater = SessionManager.EnableCharacters = !IsBare;
        SessionManager.EnableAnimals = HasAnimals && !IsBare;
        SessionManager.SpawnBots = HasBots;
    }

    static T ParseEnum<T>(string value) where T : struct, Enum =>
        Enum.TryParse<T>(value, ignoreCase: true, out var found) && Enum.IsDefined(found)
            ? found
            : throw new StartupException($"--world: '{value}' is not one of {string.Join(", ", Enum.GetNames<T>())}");
}
