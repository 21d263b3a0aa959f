namespace Tamberlyn.Game.Tests;

/// <summary>A small world as players get it, with all authored content. Chunks are generated on demand.</summary>
sealed class GeneratedWorld(WorldBiome biome, int seed) : IDisposable
{
    readonly WorldEntity world = StandaloneWorld.Create(biome, seed);

    /// <param name="chunks">The chunks to generate.</param>
    /// <param name="isNear">False generates neither ores nor caves, as for a chunk that only another player sees.</param>
    public static void Generate(IEnumerable<Chunk> chunks, bool isNear)
    {
        var batch = chunks.ToList();
        foreach (var chunk in batch)
            if (isNear)
                chunk.SetFull();
        Task.Run(() => WorldGeneration.RunGenerationChain(batch, isHost: false)).GetAwaiter().GetResult();
    }

    public void Dispose() => EngineObject.DestroyNow(world.SceneObject);
}
