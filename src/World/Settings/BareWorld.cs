namespace Tamberlyn.World;

/// <summary>A world of bare ground, without caves, plants or structures, for tests, benchmarks and previews. No chunk is generated until the caller asks for it.</summary>
static class BareWorld
{
    /// <summary>The width must be a power of two. The height is given for each column (x, z).</summary>
    public static void Create(GenerationSettings settings, int widthInChunks, Func<int, int, int> getHeight)
    {
        GenerationSettings.Current = settings;
        WorldData.Instance!.InitMath();
        LightGeneration.Initialize();
        var blocks = BlockDataBase.Instance;
        settings.biome = new BiomeData { surfaceBlock = blocks.dirtGrassGreen, groundBlock = blocks.dirt, shoreBlock = blocks.sand, waterBlock = blocks.water };
        WorldConstants.SetWorldSizeInChunks(widthInChunks);
        var width = WorldConstants.WorldBlockSizeX;
        var heights = PerlinNoise.noiseBuffer = new byte[width << WorldConstants.WorldChunkShiftX];
        for (var x = 0; x < width; x++)
            for (var z = 0; z < width; z++)
                heights[LightGeneration.GetColumnIndex(x, z)] = (byte)getHeight(x, z);
        BuildGrid();
    }

    /// <summary>Creates the empty chunks and the tables of light.</summary>
    public static void BuildGrid()
    {
        WorldGeneration.InitChunkDataWorld();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }
}
