using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Worlds with the objects that their scene would hold.</summary>
static class TestWorld
{
    /// <summary>A small world as players get it.</summary>
    public static WorldEntity Generate(WorldBiome biome)
    {
        FrameLoop.Reset();
        BlockAssets.Register();
        ChunkAssets.Register();
        WorldAssets.Register();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Initialize();
        LightGeneration.Initialize();
        ChunkCustomMesh.InitializeNow();
        var world = new SceneObject("World").Add<WorldEntity>();
        WorldEntity.Instance = world;
        world.seed = 7;
        world.biome = WorldData.Instance!.biomeList[(int)biome];
        world.ApplyWorldProperties();
        WorldData.Instance.InitMath();
        VillageSystemStandard.Init();
        Begin(world);
        return world;
    }

    /// <summary>Bare hills.</summary>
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
        WorldConstants.SetWorldSizeInChunks(chunksAcross);
        var size = WorldConstants.WorldBlockSizeX;
        PerlinNoise.noiseBuffer = new byte[size * size];
        for (var x = 0; x < size; x++)
            for (var z = 0; z < size; z++)
                PerlinNoise.noiseBuffer[x * size + z] = (byte)(75 + 14 * Math.Sin(x / 19.0) + 9 * Math.Cos((z + x / 3) / 11.0) + (x * 7 ^ z * 13) % 3);
        var world = new SceneObject("World").Add<WorldEntity>();
        WorldEntity.Instance = world;
        var blocks = BlockDataBase.Instance;
        world.biome = new BiomeData { surfaceBlock = blocks.dirtGrassGreen, groundBlock = blocks.dirt, shoreBlock = blocks.sand, waterBlock = blocks.water };
        Begin(world);
        return world;
    }

    static void Begin(WorldEntity world)
    {
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        WorldGeneration.InitChunkDataWorld();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
        CoroutineQueue.Instance.Init(world);
    }
}
