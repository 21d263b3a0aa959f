using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Texture packs are applied on each way to the lobby and to a world, where a frame has to stay short.</summary>
[MemoryDiagnoser, InProcess, WarmupCount(3), IterationCount(7), IterationTime(50)]
public class TexturePackBenchmarks
{
    bool isPastel;

    [GlobalSetup]
    public void Read()
    {
        FrameLoop.Reset();
        BlockAssets.Register();
        InventoryAssets.Register();
        DatabaseAssets.Register();
        WorldAssets.Register();
        GameDataBase.Initialize();
    }

    [Benchmark(Description = "The pack that the blocks wear already")]
    public void Again() => BlockTextureManager.SetTexturePack(isPastel ? "Pastel" : "Default");

    [Benchmark(Description = "Another pack that was worn before")]
    public void Change()
    {
        isPastel = !isPastel;
        Again();
    }

    [Benchmark(Description = "Materials of all blocks")]
    public void Materials() => MaterialDataBase.Initialize();
}
