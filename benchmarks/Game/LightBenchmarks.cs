/*
 * Times the lighting of one surface chunk and of single block changes in its middle column. Build
 * first fills and lights the chunks around it, so that light can cross its borders. The chunk
 * benchmarks light that chunk again, while the others go through Change, which places and breaks a
 * block in turn.
 */
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Light of whole chunks and of single changes, on one core.</summary>
[MemoryDiagnoser, InProcess, WarmupCount(3), IterationCount(7), IterationTime(50)]
public class LightBenchmarks
{
    const int Stone = 40;

    readonly List<Chunk> changed = [];
    Chunk surface = null!;
    bool isPlaced;

    [GlobalSetup]
    public void Build()
    {
        TestWorld.Load(16);
        foreach (var chunk in ChunkProvider.Chunks!)
        {
            // Keeps positions 96 to 160 on both axes, five chunks each way, with the measured
            // chunk at 128 in the middle.
            if (chunk!.position.X is < 96 or > 160 || chunk.position.Z is < 96 or > 160)
                continue;
            ChunkGeneration.CreateChunkData(chunk);
            chunk.isFilledBlockData = chunk.isSpawned = true;
            ChunkGeneration.CreateIsolatedLight(chunk);
            ChunkGeneration.CreateSharedLight(chunk);
        }
        surface = ChunkProvider.SafeGet(128, PerlinNoise.GetHeightMap(136, 136), 128)!;
        PlayerEntity.Instance = new SceneObject("Player").Add<PlayerEntity>();
        ServerScene.IsHeadLessServer = true;
    }

    [Benchmark(Description = "Light of a new surface chunk")]
    public void NewChunk()
    {
        // Build has already lit this chunk, so it is marked as unlit before each run.
        surface.isFilledLightData = false;
        ChunkGeneration.CreateIsolatedLight(surface);
    }

    [Benchmark(Description = "The same, with what passes its borders")]
    public void NewChunkAndBorders()
    {
        NewChunk();
        ChunkGeneration.CreateSharedLight(surface);
    }

    [Benchmark(Description = "Light of a surface chunk after any changes")]
    public void WholeChunk() => LightFlood.RelightChunk(surface, changed);

    [Benchmark(Description = "A block placed or broken on the ground")]
    public void OneBlock() => Change(PerlinNoise.GetHeightMap(136, 136) + 1, Stone, 0);

    [Benchmark(Description = "A torch placed or broken on the ground")]
    public void OneTorch() => Change(PerlinNoise.GetHeightMap(136, 136) + 1, BlockDataBase.TorchID, 0);

    [Benchmark(Description = "A block placed or broken high in the air")]
    public void OneBlockInTheAir() => Change(200, Stone, 0);

    void Change(int y, ushort placed, ushort broken)
    {
        // The first call places and the next one breaks, so each call changes the world and the
        // result is the mean of both.
        isPlaced = !isPlaced;
        new WorldGeneration.UpdateBlock(new Vector3Int(136, y, 136), 0, isPlaced ? placed : broken, isHighPrio: false, dropReplaced: false).Execute();
        // Clears the mesher flag that a change can leave on these chunks, so that the next call
        // starts from the same state.
        foreach (var chunk in surface.Get27Chunks())
            chunk.isAddedToMesherList = false;
    }
}
