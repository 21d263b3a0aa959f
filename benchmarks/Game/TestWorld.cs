/*
 * Builds a world, generated or bare, on a reset frame loop; both ways end in PrepareStreaming,
 * which creates the network manager and hands the world to the coroutine queue.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Standalone worlds on a fresh engine, ready for streaming.</summary>
static class TestWorld
{
    /// <summary>A small world as players get it.</summary>
    public static WorldEntity Generate(WorldBiome biome)
    {
        FrameLoop.Reset();
        var world = StandaloneWorld.Create(biome, seed: 7);
        ChunkCustomMesh.InitializeNow();
        return PrepareStreaming(world);
    }

    /// <summary>Bare hills.</summary>
    public static WorldEntity Load(int chunksAcross)
    {
        FrameLoop.Reset();
        Memory.InitAllocate();
        // From coordinate zero up, heights stay between 52 and 100, with 0 to 2 blocks of
        // roughness from the last term; (0, 0) gives 75 + 0 + 9 + 0 = 84.
        return PrepareStreaming(StandaloneWorld.CreateBare(chunksAcross,
            static (x, z) => (int)(75 + 14 * Math.Sin(x / 19.0) + 9 * Math.Cos((z + x / 3) / 11.0) + (x * 7 ^ z * 13) % 3)));
    }

    static WorldEntity PrepareStreaming(WorldEntity world)
    {
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        CoroutineQueue.Instance.Init(world);
        return world;
    }
}
