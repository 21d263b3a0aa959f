namespace Tamberlyn.Game;

/// <summary>The terrain of a column, from its surface height alone.</summary>
public static partial class BlockProvider
{
    /// <summary>The block that terrain generation puts into a cell of a column whose surface lies at the given height. Air deep below, where ores go.</summary>
    public static ushort GenerateGround(int y, int surfaceHeight, int x, int z)
    {
        if (WorldEntity.Instance is not { } world)
            return BlockDataBase.EmptyID;
        var biome = world.biome;
        var water = PerlinNoise.WaterLevel;
        if (y == surfaceHeight)
            return Id(surfaceHeight < water + biome.shore ? biome.shoreBlock : Surface(biome, x, z, surfaceHeight, biome.surfaceBlock));
        if (y > surfaceHeight)
            return y < water && world.isGenerateWater ? Id(biome.waterBlock) : (ushort)BlockDataBase.AirID;
        if (y == 0)
            return Id(BlockDataBase.Instance.bedrock);
        if (y != surfaceHeight - 1)
            return BlockDataBase.AirID;
        return Id(y < water
            ? biome.shoreBlock
            : Surface(biome, x, z, surfaceHeight, biome.isDoubleSurfaceDepth ? biome.surfaceBlock : biome.groundBlock));
    }

    /// <summary>Whether snow lies on the column.</summary>
    public static bool TrySpawnSnow(int x, int z, int height) =>
        WorldEntity.Instance?.biome.mountainData is { } mountain
        && (height >= mountain.snowLevel || height >= mountain.snowLevel - mountain.snowLevelFluctation && PerlinNoise.FbmSnow(x, z));

    public static bool TrySpawnSnow(float x, float z) => TrySpawnSnow((int)x, (int)z, PerlinNoise.GetHeightMap((int)x, (int)z));

    public static bool TrySpawnSnow(Vector2 column) => TrySpawnSnow(column.X, column.Y);

    /// <summary>Whether the column is bare rock.</summary>
    public static bool TrySpawnRock(int x, int z, float height) =>
        WorldEntity.Instance?.biome.mountainData is { } mountain
        && (height >= mountain.rockLevel || height >= mountain.rockLevel - mountain.rockLevelFluctation && PerlinNoise.FbmRock(x, z));

    public static bool TrySpawnRock(float x, float z) => TrySpawnRock((int)x, (int)z, PerlinNoise.GetHeightMap((int)x, (int)z));

    public static bool TrySpawnRock(Vector2 column) => TrySpawnRock(column.X, column.Y);

    internal static ushort GetGenerated(int x, int y, int z) =>
        PerlinNoise.noiseBuffer is { } heights ? GenerateGround(y, heights[(x << WorldConstants.WorldChunkShiftX) + z], x, z) : (ushort)BlockDataBase.EmptyID;

    /// <summary>High up, snow or rock takes the place of the land's own block.</summary>
    static BlockData? Surface(BiomeData biome, int x, int z, int height, BlockData? own)
    {
        if (TrySpawnSnow(x, z, height))
            return biome.mountainData!.snowBlock;
        return TrySpawnRock(x, z, (float)height) ? biome.mountainData!.mountainBlock : own;
    }

    static ushort Id(BlockData? block) => (ushort)(block?.id ?? BlockDataBase.AirID);
}
