namespace Tamberlyn.Game;

/// <summary>The settings of the world, as everybody in the session learns them.</summary>
public sealed partial class WorldEntity
{
    /// <summary>Players may hurt each other.</summary>
    public bool pvp;
    public int playerCount;
    public WorldMode mode;
    public WorldDifficulty difficulty;

    /// <summary>1 when the weather changes, 0 when it doesn't.</summary>
    public int weather;
    public bool deleteCreaturesOnStart;

    /// <summary>Everybody starts here instead of anywhere; zero for anywhere.</summary>
    public Vector3 specificPosition;

    /// <summary>The world comes from a file.</summary>
    public bool isLoaded;

    /// <summary>The template that the world was made from, if any.</summary>
    public string basedOnSnapshot = "";
    public bool spawnBots;

    /// <summary>Who decided about the world when it was entered. Another one later means that the first has left.</summary>
    public Session.PlayerRef firstNetworkStateAuth;

    public bool IsBasedOnSnapshot => basedOnSnapshot.Length > 0;

    /// <summary>False when the session has lost its settings; the world then stays behind its loading view.</summary>
    bool GetWorldProperties()
    {
        Log.D(isDebug, nameof(GetWorldProperties));
        if (CustomPropertiesNetwork.Instance.OrNull() is not { } settings)
        {
            Log.D(isDebug, "Not Found");
            CrashReportLogger.Send("WorldLoading", "Custom properties not found", generateException: true);
            return false;
        }
        Log.D(isDebug, $"Found: {settings.WorldName}");
        ReadSettings(settings);
        return true;
    }

    void ReadSettings(CustomPropertiesNetwork settings)
    {
        firstNetworkStateAuth = NetworkManager.Instance!.MasterClient;
        name = settings.WorldName;
        pvp = settings.PvP;
        seed = settings.WorldSeed;
        Log.D(isDebug, $"isServer:{NetworkManager.IsMasterClient}, seed:{seed}");
        playerCount = settings.PlayerCount;
        size = (WorldSize)settings.WorldSize;
        mode = (WorldMode)settings.WorldMode;
        modeData = WorldModeData.GetTemplate(mode) ?? throw new InvalidDataException($"There is no way to play number {settings.WorldMode}");
        SetBiome(settings.WorldBiome);
        weather = settings.WorldWeather;
        blockRiversGeneration = settings.BlockRiversGeneration;
        deleteCreaturesOnStart = settings.DeleteCreaturesOnStart;
        type = (WorldType)settings.WorldType;
        online = settings.WorldOnline;
        difficulty = (WorldDifficulty)settings.WorldDifficulty;
        isGenerateTrees = settings.EnableTrees;
        isGeneratePlants = settings.EnablePlants;
        isGenerateAnimals = settings.EnableAnimals;
        isGenerateCharacters = settings.EnableCharacters;
        isGenerateStructures = settings.EnableStructures;
        isGenerateCaves = settings.EnableCaves;
        isGenerateOres = settings.EnableOres;
        isGenerateWater = settings.EnableWater;
        specificPosition = settings.SpecificSpawnPosition;
        if (LightDayNight.Instance.OrNull() is { } clock)
            (clock.realtimeCurrent, clock.daysPassed) = (settings.WorldDayTimeValue, settings.WorldDaysPassedValue);
        isLoaded = settings.WorldLoaded;
        basedOnSnapshot = settings.BasedOnSnapshot;
        spawnBots = settings.SpawnBots;
    }

    /// <summary>Numbers past the last landscape begin anew, in a world whose clouds hang higher.</summary>
    void SetBiome(int number)
    {
        var known = WorldData.Instance!.biomeList;
        biome = known[number % known.Count];
        if (number >= known.Count && CloudGeneration.Instance.OrNull() is { } clouds)
            clouds.Transform.Position += new Vector3(0, biome.plato, 0);
    }
}
