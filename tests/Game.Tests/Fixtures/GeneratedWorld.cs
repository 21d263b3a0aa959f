/*
 * Creates a standalone world on construction, either from a biome, seed and size or from saved
 * settings that a callback copies onto it. Generate runs a batch of chunks through the generation
 * chain, and Dispose destroys the world's scene object.
 */
namespace Tamberlyn.Game.Tests;

/// <summary>A world as players get it, with all authored content. Chunks are generated on demand.</summary>
sealed class GeneratedWorld : IDisposable
{
    readonly WorldEntity world;

    public GeneratedWorld(WorldBiome biome, int seed, WorldSize size = WorldSize.Small) => world = StandaloneWorld.Create(biome, seed, size);

    /// <param name="settings">As in a saved world.</param>
    /// <param name="version">See <see cref="GenerationSettings.version"/>.</param>
    public GeneratedWorld(WorldInfoSave settings, int version) =>
        world = StandaloneWorld.Create((WorldBiome)settings.biome, settings.seed, (WorldSize)settings.size, created =>
        {
            (created.generation.version, created.type, created.blockRiversGeneration) = (version, (WorldType)settings.type, settings.blockRiversGeneration);
            (created.isGenerateTrees, created.isGeneratePlants, created.isGenerateStructures) = (settings.generateTrees, settings.generatePlants, settings.generateStructures);
            (created.isGenerateCaves, created.isGenerateOres, created.isGenerateWater) = (settings.generateCaves, settings.generateOres, settings.generateWater);
        });

    public static void Generate(IEnumerable<Chunk> chunks, bool isNear)
    {
        // Enumerates the sequence just once, so the loop and the generation chain get the same
        // chunks even if it is lazy.
        var batch = chunks.ToList();
        foreach (var chunk in batch)
            if (isNear)
                chunk.SetFull();
            else
                chunk.SetSimple();
        // Blocks until the chain on the thread pool ends. GetResult rethrows a failure itself, not
        // wrapped in an AggregateException.
        Task.Run(() => WorldGeneration.RunGenerationChain(batch, isHost: false)).GetAwaiter().GetResult();
    }

    public void Dispose() => EngineObject.DestroyNow(world.SceneObject);
}
