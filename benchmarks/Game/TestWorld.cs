using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>A world of hills and the objects that its scene would hold.</summary>
static class TestWorld
{
    public static WorldEntity Load(int chunksAcross)
    {
        FrameLoop.Reset();
        BlockAssets.Register();
        ChunkAssets.Register();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        Memory.InitAllocate();
        WorldData.Instance = new WorldData();
        LightGeneration.Initialize();
        WorldConstants.SetChunkSize(chunksAcross);
        var size = WorldConstants.WorldBlockSizeX;
        PerlinNoise.noiseBuffer = new byte[size * size];
        for (var x = 0; x < size; x++)
            for (var z = 0; z < size; z++)
                PerlinNoise.noiseBuffer[x * size + z] = (byte)(75 + 14 * Math.Sin(x / 19.0) + 9 * Math.Cos((z + x / 3) / 11.0) + (x * 7 ^ z * 13) % 3);
        var world = new SceneObject("World").Add<WorldEntity>();
        WorldEntity.Instance = world;
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        var blocks = BlockDataBase.Instance;
        world.biome = new BiomeData { surfaceBlock = blocks.dirtGrassGreen, groundBlock = blocks.dirt, shoreBlock = blocks.sand, waterBlock = blocks.water };
        WorldGeneration.InitChunkDataWorld();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
        CoroutineQueue.Instance.Init(world);
        return world;
    }
}
