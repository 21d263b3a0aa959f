namespace Tamberlyn.Game;

/// <summary>Build settings: a build can start one fixed world instead of offering a choice.</summary>
public sealed class BuildManager : EngineObject
{
    const string AssetPath = "Data/Settings/BuildManager";

    /// <summary>The lobby's Play button starts the fixed world.</summary>
    public bool isSingleBuild;

    /// <summary>The name under which the fixed world is saved.</summary>
    public string worldSaveName = nameof(BuildManager);

    /// <summary>The template for the fixed world; without one it starts flat and empty.</summary>
    public WorldSaveSO? worldSaveData;

    public static BuildManager Instance => Assets.Load<BuildManager>(AssetPath) ?? new();

    public bool HasWorldData => worldSaveData is not null;

    internal static void Register() => Assets.Register(AssetPath, Load);

    /// <summary>Continues the fixed world, or creates it if it was never saved. An unreadable save is reported and never replaced.</summary>
    public void LoadSingleBuildWorld()
    {
        if (TryLoadWorld(worldSaveName) != WorldLoadResult.Missing)
            return;
        if (HasWorldData)
            CreateNewWorldFromSo(worldSaveData, worldSaveName);
        else
            CreateNewEmptyWorld(worldSaveName);
    }

    public static WorldLoadResult TryLoadWorld(string saveName) => SavedWorlds.Open(saveName);

    /// <summary>Hosts the template as an offline survival world on the easiest difficulty.</summary>
    public static void CreateNewWorldFromSo(WorldSaveSO? worldSo, string saveName)
    {
        if (worldSo is null)
        {
            Log.Error("There are no world SO to create from");
            return;
        }
        worldSo.Load();
        SessionManager.WorldName = saveName;
        SessionManager.PlayerCount = 1;
        SessionManager.WorldOnline = false;
        SessionManager.WorldMode = (int)WorldMode.Survival;
        SessionManager.WorldDifficulty = (int)WorldDifficulty.Easy;
        ServerScene.SetSpecificPosition(SessionManager.FileSpecificPosition, worldSo.worldInfo.isAlwaysSpawnAtSpecificPosition);
        Log.D(WorldEntity.isDebug, "Creating world from so");
        SavedWorlds.Host(worldSo.worldInfo.texturePack);
    }

    /// <summary>Hosts a small flat building world with nothing in it.</summary>
    public static void CreateNewEmptyWorld(string saveName)
    {
        new WorldOptions { Name = saveName, Seed = 1, Type = WorldType.Flat, Mode = WorldMode.Building, Hour = 6, IsBare = true }.Apply();
        SessionManager.WorldWeather = 0;
        SessionManager.BlockRiversGeneration = false;
        SessionManager.EnableWater = true;
        Log.D(WorldEntity.isDebug, "Creating world from empty");
        SavedWorlds.Host(texturePack: null);
    }

    static BuildManager? Load()
    {
        if (Assets.FindFile(AssetPath, ".yaml") is not { } file)
            return null;
        var node = DataNode.Load(file);
        var settings = new BuildManager();
        DataReader.Fill(settings, node);
        if (string.IsNullOrEmpty(settings.worldSaveName))
            throw node.Error("worldSaveName is empty");
        return settings.worldSaveData is { worldInfo.IsValid: false } ? throw node.Error("worldInfo has an unknown size, mode, biome, type or difficulty") : settings;
    }
}
