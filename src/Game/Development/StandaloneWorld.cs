namespace Tamberlyn.Game;

/// <summary>
/// Builds a world without a session, a player or streaming, for unit tests, benchmarks, tools and development scenes. No chunk is
/// generated until the caller asks for it. <see cref="WorldLifetime.End"/> ends it.
/// </summary>
static class StandaloneWorld
{
    /// <summary>A world with the settings, biomes and structures of the real game.</summary>
    /// <param name="configure">Changes further settings before anything is generated.</param>
    public static WorldEntity Create(WorldBiome biome, int seed, WorldSize size = WorldSize.Small, Action<WorldEntity>? configure = null)
    {
        LoadBlocks();
        WorldData.Initialize();
        var world = Begin();
        (world.seed, world.size, world.biome) = (seed, size, WorldData.Instance!.biomeList[(int)biome]);
        configure?.Invoke(world);
        world.ApplyWorldProperties();
        VillageSystemStandard.Init();
        BareWorld.BuildGrid();
        return world;
    }

    /// <summary>Bare ground with the given height for each column (x, z). The width must be a power of two.</summary>
    public static WorldEntity CreateBare(int widthInChunks, Func<int, int, int> getHeight)
    {
        LoadBlocks();
        WorldData.Instance = new WorldData();
        var world = Begin();
        BareWorld.Create(world.generation, widthInChunks, getHeight);
        return world;
    }

    static void LoadBlocks()
    {
        GameStart.RegisterContent();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
    }

    static WorldEntity Begin()
    {
        // Ended explicitly, because inside a scene that is being built the component's OnCreate is deferred.
        WorldLifetime.End();
        var world = WorldEntity.Instance = new SceneObject("World").Add<WorldEntity>();
        world.IsStandalone = true;
        WorldData.Instance!.InitMath();
        LightGeneration.Initialize();
        return world;
    }
}
