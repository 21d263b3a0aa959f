namespace Tamberlyn.Game.Tests;

/// <summary>A world as players get it, with all authored content. Chunks are generated on demand.</summary>
sealed class GeneratedWorld(WorldBiome biome, int seed, WorldSize size = WorldSize.Small) : IDisposable
{
    readonly WorldEntity world = StandaloneWorld.Create(biome, seed, size);

    public static void Generate(IEnumerable<Chunk> chunks, bool isNear)
    {
        var batch = chunks.ToList();
        foreach (var chunk in batch)
            if (isNear)
                chunk.SetFull();
            else
                chunk.SetSimple();
        Task.Run(() => WorldGeneration.RunGenerationChain(batch, isHost: false)).GetAwaiter().GetResult();
    }

    public void Dispose() => EngineObject.DestroyNow(world.SceneObject);
}
