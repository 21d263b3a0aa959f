namespace Tamberlyn.Game;

/// <summary>The saved parts of the world that is about to be hosted; all empty for a new world. See <see cref="WorldSave"/>.</summary>
public static partial class SessionManager
{
    public static object[] WorldBlockSave = [];
    public static object[] WorldRotationSave = [];
    public static object[] WorldHiddenMapSave = [];

    public static byte[] WorldPlayerSave = [];
    public static byte[] WorldChestSave = [];
    public static byte[] WorldCreatureSave = [];
    public static byte[] WorldCharacterSave = [];
    public static byte[] WorldCharacterCustomizationSave = [];
    public static byte[] WorldSpawnedCreatureChunksSave = [];
    public static byte[] WorldSpawnedAgressiveCreatureChunksSave = [];
    public static byte[] WorldSpawnedCharacterChunksSave = [];
    public static byte[] GameHourTimeEventSave = [];
    public static byte[] GameMinuteTimeEventSave = [];
    public static byte[] ScriptsSave = [];
    public static byte[] VehiclesSave = [];
    public static byte[] BanListSave = [];

    /// <summary>See <see cref="WorldSave.hostId"/>.</summary>
    public static string? LastHostId;

    /// <inheritdoc cref="WorldSave.playersSeal"/>
    public static byte[]? WorldPlayerSeal;

    // Ids of the world's add-ons, and of those that have already given their starting items.
    public static string[] WorldAddons = [];
    public static string[] WorldInittedAddons = [];

    /// <summary>Seconds between autosaves; below 1 there are none.</summary>
    public static int SaveWorldPeriod;

    /// <summary>This process runs the official server.</summary>
    public static bool OfficialServerValue;

    /// <summary>In a global online world, the local player is restored from their own file.</summary>
    public static bool EnableGlobalSaves;

    /// <summary>Makes a saved world or a template the one that the next session hosts.</summary>
    public static void SetValues(WorldInfoSave info, WorldSave save)
    {
        ResetValues();
        SetSettings(info);
        GenerationVersion = info.generationVersion;
        var width = 256u << info.size;
        var isSpawnInside = (uint)save.spawnX < width && (uint)save.spawnY < 256 && (uint)save.spawnZ < width;
        FileSpecificPosition = isSpawnInside ? new Vector3Int(save.spawnX, save.spawnY, save.spawnZ) : default;
        WorldDayTimeValue = save.dayTime / 255f;
        WorldDaysPassed = save.daysPassed;
        WorldLoaded = true;
        SetSavedParts(save);
    }

    /// <summary>Takes over the settings of a new or saved world.</summary>
    public static void SetSettings(WorldInfoSave info)
    {
        WorldName = info.name;
        WorldSeed = info.seed;
        PlayerCount = Math.Clamp(info.playerCount, 1, MaxPlayerCount);
        (PvP, WorldOnline, HasBeenOnline, BlockRiversGeneration) = (info.pvp, info.online, info.hasBeenOnline, info.blockRiversGeneration);
        (WorldSize, WorldType, WorldMode) = (info.size, info.type, info.mode);
        (WorldBiome, WorldWeather, WorldDifficulty) = (info.biome, info.weather, info.difficulty);
        (EnableTrees, EnablePlants, EnableAnimals, EnableCharacters) = (info.generateTrees, info.generatePlants, info.generateAnimals, info.generateCharacters);
        (EnableStructures, EnableCaves, EnableOres, EnableWater) = (info.generateStructures, info.generateCaves, info.generateOres, info.generateWater);
        (EnableGlobalSaves, SpawnBots) = (info.enableGlobalSaves, info.spawnBots);
    }

    /// <summary>A record with only the serialized streams and the host filled in.</summary>
    internal static WorldSave GetSavedStreams() => new()
    {
        players = WorldPlayerSave,
        playersSeal = WorldPlayerSeal,
        chests = WorldChestSave,
        creatures = WorldCreatureSave,
        characters = WorldCharacterSave,
        charactersCustomization = WorldCharacterCustomizationSave,
        spawnedCreaturesChunks = WorldSpawnedCreatureChunksSave,
        spawnedAgressiveCreaturesChunks = WorldSpawnedAgressiveCreatureChunksSave,
        spawnedCharacterChunks = WorldSpawnedCharacterChunksSave,
        gameHourTimeEvent = GameHourTimeEventSave,
        gameMinuteTimeEvent = GameMinuteTimeEventSave,
        commandBlocks = ScriptsSave,
        vehicles = VehiclesSave,
        banList = BanListSave,
        hostId = LastHostId,
    };

    static void SetSavedParts(WorldSave save)
    {
        BasedOnSnapshot = save.snapshotName ?? "";
        WorldBlockSave = save.blocks ?? [];
        WorldRotationSave = save.rotations ?? [];
        WorldHiddenMapSave = save.hiddenMap ?? [];
        (WorldPlayerSave, WorldPlayerSeal) = (save.players ?? [], save.playersSeal);
        WorldChestSave = save.chests ?? [];
        WorldCreatureSave = save.creatures ?? [];
        WorldCharacterSave = save.characters ?? [];
        WorldCharacterCustomizationSave = save.charactersCustomization ?? [];
        WorldSpawnedCreatureChunksSave = save.spawnedCreaturesChunks ?? [];
        WorldSpawnedAgressiveCreatureChunksSave = save.spawnedAgressiveCreaturesChunks ?? [];
        WorldSpawnedCharacterChunksSave = save.spawnedCharacterChunks ?? [];
        GameHourTimeEventSave = save.gameHourTimeEvent ?? [];
        GameMinuteTimeEventSave = save.gameMinuteTimeEvent ?? [];
        ScriptsSave = save.commandBlocks ?? [];
        VehiclesSave = save.vehicles ?? [];
        BanListSave = save.banList ?? [];
        LastHostId = save.hostId;
        WorldAddons = save.addons ?? [];
        WorldInittedAddons = save.inittedAddons ?? [];
        QuestSystem.Load(save.questId, save.enableQuestTutorialPointers);
    }
}
