namespace Tamberlyn.Game;

/// <summary>The world's settings, read from the session's replicated properties.</summary>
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

    /// <summary>The fixed spawn position; zero lets the game choose one.</summary>
    public Vector3 specificPosition;

    /// <summary>The world comes from a file.</summary>
    public bool isLoaded;

    /// <summary>The template that the world was made from, if any.</summary>
    public string basedOnSnapshot = "";
    public bool spawnBots;

    public bool IsBasedOnSnapshot => basedOnSnapshot.Length > 0;

    /// <summary>False when the session's settings object is missing.</summary>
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
        if (!settings.IsValid || !settings.IsChosenLand)
            throw new LoadingStoppedException("The host's world settings are invalid");
        ReadSettings(settings);
        return true;
    }

    void ReadSettings(CustomPropertiesNetwork settings)
    {
        // The replicated name is cut to 16 characters, and the host saves under this one.
        name = NetworkManager.IsMasterClient ? SessionManager.WorldName : settings.WorldName;
        pvp = settings.PvP;
        generation.version = settings.GenerationVersion;
        seed = settings.WorldSeed;
        Log.D(isDebug, $"isServer:{NetworkManager.IsMasterClient}, seed:{seed}");
        playerCount = settings.PlayerCount;
        size = (WorldSize)settings.WorldSize;
        mode = (WorldMode)settings.WorldMode;
        modeData = WorldModeData.GetTemplate(mode) ?? throw new InvalidDataException($"Unknown world mode {settings.WorldMode}");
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
        AddonSystem.AddMasterAddons(settings.Addons);
    }

    /// <summary>Numbers past the last biome wrap around and raise the cloud layer.</summary>
    void SetBiome(int number)
    {
        var known = WorldData.Instance!.biomeList;
        biome = known[number % known.Count];
        if (number >= known.Count && CloudGeneration.Instance.OrNull() is { } clouds)
            clouds.Transform.Position += new Vector3(0, biome.plato, 0);
    }
}
