namespace Tamberlyn.World;

/// <summary>Terrain blocks of a column, derived from its surface height.</summary>
public static partial class BlockProvider
{
    /// <summary>The block that terrain generation puts in this cell. Returns air below the surface layers, which ore generation fills later.</summary>
    public static ushort GenerateGround(int y, int surfaceHeight, int x, int z)
    {
        if (GenerationSettings.Current is not { } world)
            return BlockDataBase.EmptyID;
        var biome = world.biome;
        var waterLevel = PerlinNoise.WaterLevel;
        if (y == surfaceHeight)
            return GetIdOrAir(surfaceHeight < waterLevel + biome.shore ? biome.shoreBlock : GetSurfaceBlock(biome, x, y, z, surfaceHeight, biome.surfaceBlock));
        if (y > surfaceHeight)
            return y < waterLevel && world.isGenerateWater ? GetIdOrAir(biome.waterBlock) : (ushort)BlockDataBase.AirID;
        if (y == 0)
            return GetIdOrAir(BlockDataBase.Instance.bedrock);
        if (y != surfaceHeight - 1)
            return BlockDataBase.AirID;
        return GetIdOrAir(y < waterLevel
            ? biome.shoreBlock
            : GetSurfaceBlock(biome, x, y, z, surfaceHeight, biome.isDoubleSurfaceDepth ? biome.surfaceBlock : biome.groundBlock));
    }

    /// <summary>Whether the column is covered with snow.</summary>
    public static bool TrySpawnSnow(int x, int z, int height) =>
        GenerationSettings.Current?.biome.mountainData is { } mountain && !PerlinNoise.IsCliff(x, z)
        && (height >= mountain.snowLevel || height >= mountain.snowLevel - mountain.snowLevelFluctation && PerlinNoise.FbmSnow(x, z));

    /// <summary>Whether the column is bare rock.</summary>
    public static bool TrySpawnRock(int x, int z, float height) =>
        GenerationSettings.Current?.biome.mountainData is { } mountain
        && (height >= mountain.rockLevel || height >= mountain.rockLevel - mountain.rockLevelFluctation && PerlinNoise.FbmRock(x, z) || PerlinNoise.IsCliff(x, z));

    internal static ushort GetGenerated(int x, int y, int z) =>
        PerlinNoise.noiseBuffer is { } heights ? GenerateGround(y, heights[(x << WorldConstants.WorldChunkShiftX) + z], x, z) : (ushort)BlockDataBase.EmptyID;

    /// <summary>The surface block: snow or rock at mountain heights, otherwise the biome's block.</summary>
    static BlockData? GetSurfaceBlock(BiomeData biome, int x, int y, int z, int height, BlockData? biomeBlock)
    {
        if (TrySpawnSnow(x, z, height))
            return biome.mountainData!.snowBlock;
        return TrySpawnRock(x, z, (float)height) ? GetRock(biome.mountainData!, x, y, z) : biomeBlock;
    }

    /// <summary>The mountain block, or the layer of rock at this height. Integers give every player the same gentle folds.</summary>
    static BlockData? GetRock(MountainData mountain, int x, int y, int z)
    {
        if (mountain.strata.Length == 0)
            return mountain.mountainBlock;
        var fold = Math.Abs((x + z / 2) % 88 - 44) / 10 + Math.Abs((z + WorldConstants.WorldBlockSizeX - x / 3) % 56 - 28) / 9;
        return mountain.strata[(y + fold) % mountain.strata.Length];
    }

    static ushort GetIdOrAir(BlockData? block) => (ushort)(block?.id ?? BlockDataBase.AirID);
}
