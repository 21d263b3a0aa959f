namespace Tamberlyn.Game;

/// <summary>The settings of the world that is about to be opened, or is being played.</summary>
public static partial class SessionManager
{
    public const int MaxPlayerCount = 100;

    public static string WorldName = "World 001";
    public static int WorldSeed = 1;
    public static int PlayerCount = 1;
    public static bool PvP;

    /// <summary>Whether other players can join.</summary>
    public static bool WorldOnline;

    /// <summary>Whether others could join the saved world when it was open before.</summary>
    public static bool HasBeenOnline;

    /// <summary>Whether the world was loaded from a save file.</summary>
    public static bool WorldLoaded;

    /// <summary>The template that the world was made from, if any.</summary>
    public static string BasedOnSnapshot = "";

    /// <summary>The template itself is entered, not a player's own copy of it, which is hosted and saved like any world.</summary>
    public static bool IsSharedTemplate;

    /// <summary>See <see cref="GenerationSettings.version"/>.</summary>
    public static int GenerationVersion = GenerationSettings.LatestVersion;

    // World generation options.
    public static bool EnableTrees = true;
    public static bool EnablePlants = true;
    public static bool EnableAnimals = true;
    public static bool EnableCharacters = true;
    public static bool EnableStructures = true;
    public static bool EnableCaves = true;
    public static bool EnableOres = true;
    public static bool EnableWater = true;
    public static bool BlockRiversGeneration;

    // Integer values of the enums with the same names.
    public static int WorldSize;
    public static int WorldType;
    public static int WorldMode;
    public static int WorldBiome;
    public static int WorldDifficulty;

    /// <summary>1 when the weather changes, 0 when it doesn't.</summary>
    public static int WorldWeather;

    /// <summary>The time of day, from 0 to 1.</summary>
    public static float WorldDayTimeValue = 0.45f;
    public static byte WorldDaysPassed;

    /// <summary>A fixed spawn position for all players; zero if there is none.</summary>
    public static Vector3Int FileSpecificPosition;
    public static bool SpawnBots;

    /// <summary>The pack that the world prescribes; empty if the player's own applies.</summary>
    public static string WorldTexturePack = "";

    /// <summary>Restores the defaults for a new world.</summary>
    public static void ResetValues()
    {
        PvP = WorldOnline = HasBeenOnline = WorldLoaded = BlockRiversGeneration = false;
        EnableTrees = EnablePlants = EnableAnimals = EnableCharacters = EnableStructures = EnableCaves = EnableOres = EnableWater = true;
        WorldSeed = PlayerCount = WorldWeather = 1;
        WorldSize = WorldType = WorldMode = WorldDifficulty = 0;
        WorldBiome = WorldData.Instance?.biomeList.Count ?? 0;
        GenerationVersion = GenerationSettings.LatestVersion;
        WorldDayTimeValue = 0.25f;
        WorldDaysPassed = 0;
        FileSpecificPosition = default;
        ServerScene.SetSpecificPosition(default, isAlways: false);
        WorldTexturePack = "";
        SpawnBots = EnableGlobalSaves = IsSharedTemplate = false;
        SetSavedParts(new WorldSave());
    }
}
