/*
 * Builds the static state that block, light and chunk code reads, and takes it down again after
 * the test. The constructor goes in order: blocks and light tables first, then size and heights,
 * then the world, its chunks and the sun map that depend on them.
 */
namespace Tamberlyn.Game.Tests;

/// <summary>A small world, 256 blocks across, whose ground lies at one height until the test says otherwise. No chunk is generated yet.</summary>
public abstract class WorldTest : GameTest, IDisposable
{
    protected const int Ground = 70;
    protected const int Stone = 40;
    protected const int Glass = 89;

    protected readonly WorldEntity world;

    protected WorldTest()
    {
        BlockAssets.Register();
        // The database is static and outlives a test, so only the first one fills it.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Instance = new WorldData();
        LightDayNight.sunLightValue = 1;
        LightGeneration.Initialize();
        WorldConstants.SetWorldSizeInChunks(16);
        PerlinNoise.SetWaterLevel(0);
        // One height per column, at x * 256 + z, for 16 chunks of 16 blocks.
        PerlinNoise.noiseBuffer = new byte[256 * 256];
        Array.Fill(PerlinNoise.noiseBuffer, (byte)Ground);
        world = new SceneObject("World").Add<WorldEntity>();
        WorldEntity.Instance = world;
        var blocks = BlockDataBase.Instance;
        world.biome = new BiomeData { surfaceBlock = blocks.dirtGrassGreen, groundBlock = blocks.dirt, shoreBlock = blocks.sand, waterBlock = blocks.water };
        WorldGeneration.InitChunkDataWorld();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }

    /// <summary>
    /// These are static, so they would otherwise leak into the next test.
    /// </summary>
    public virtual void Dispose()
    {
        ChunkProvider.DestroyAll();
        WorldEntity.Instance = null;
        PlayerEntity.Instance = null;
        NetworkManager.Instance = null;
        GC.SuppressFinalize(this);
    }

    protected static Chunk ChunkAt(int x, int y, int z) => ChunkProvider.SafeGet(x, y, z)!;
}
