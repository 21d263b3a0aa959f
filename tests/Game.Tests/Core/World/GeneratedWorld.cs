/*
 * Sets up a world in the order its parts depend on each other: assets and block definitions, then
 * seed and biome, then terrain, villages, chunks and light. Generate then fills the chosen chunks
 * and returns when they are done. The world lives in static state, so only one can exist at a
 * time, and Dispose must run before the next.
 */
namespace Tamberlyn.Game.Tests;

/// <summary>A small world as players get it, with all authored content. Chunks are generated on demand.</summary>
sealed class GeneratedWorld : IDisposable
{
    readonly SceneObject holder = new("World");

    public GeneratedWorld(WorldBiome biome, int seed)
    {
        BlockAssets.Register();
        WorldAssets.Register();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Initialize();
        var world = WorldEntity.Instance = holder.Add<WorldEntity>();
        world.seed = seed;
        world.biome = WorldData.Instance!.biomeList[(int)biome];
        LightGeneration.Initialize();
        world.ApplyWorldProperties();
        WorldData.Instance.InitMath();
        VillageSystemStandard.Init();
        WorldGeneration.InitChunkDataWorld();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }

    public static void Generate(IEnumerable<Chunk> chunks, bool isNear)
    {
        var batch = chunks.ToList();
        foreach (var chunk in batch)
            if (isNear)
                chunk.SetFull();
            else
                chunk.SetSimple();
        // Runs on the thread pool, so the blocked caller isn't needed to continue the chain.
        // GetResult rethrows the first exception itself.
        Task.Run(() => WorldGeneration.RunGenerationChain(batch, isHost: false)).GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        ChunkProvider.DestroyAll();
        VillageSystemStandard.Clear();
        EngineObject.DestroyNow(holder);
        WorldEntity.Instance = null;
    }
}
