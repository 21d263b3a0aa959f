namespace Tamberlyn.World;

/// <summary>Two heights for every column of the world, at index (x &lt;&lt; WorldChunkShiftX) + z.</summary>
public static partial class LightGeneration
{
    /// <summary>The sun height: from here up the column is open to the sky.</summary>
    public static byte[]? sunMap;

    /// <summary>The ground height: the highest block.</summary>
    public static byte[]? heightMap;

    [ModuleInitializer]
    internal static void ResetMapsOnWorldEnd() => WorldLifetime.Ended += static () => sunMap = heightMap = null;

    public static int GetColumnIndex(int x, int z) => (x << WorldConstants.WorldChunkShiftX) + z;

    /// <summary>Builds both maps from the terrain and the player edits. Called during world loading.</summary>
    public static void InitDefaultSunMap()
    {
        var heights = (byte[])PerlinNoise.noiseBuffer!.Clone();
        // 256 does not fit in a byte, so the top layer is always lit.
        var sunHeights = Array.ConvertAll(heights, height => (byte)Math.Min(height + 1, 255));
        WorldHost.Edits.ForEachEdit((index, id) =>
        {
            var cell = BlockUtil.GetWorldPositionByIndex(index);
            var column = GetColumnIndex(cell.X, cell.Z);
            heights[column] = (byte)Math.Max(heights[column], cell.Y);
            if (!IsSunPass(id) && cell.Y < 255)
                sunHeights[column] = (byte)Math.Max(sunHeights[column], cell.Y + 1);
        });
        (heightMap, sunMap) = (heights, sunHeights);
    }

    /// <summary>Updates <see cref="heightMap"/> after a block change.</summary>
    public static void TryUpdateHeight(int x, int y, int z, int blockId)
    {
        if (heightMap is not { } heights)
            return;
        var column = GetColumnIndex(x, z);
        var isAir = blockId is BlockDataBase.AirID or BlockDataBase.EmptyID;
        if (isAir && y == heights[column])
            heights[column] = FindGroundHeight(x, y, z);
        else if (!isAir && y > heights[column])
            heights[column] = (byte)y;
    }

    static byte FindGroundHeight(int x, int y, int z)
    {
        while (y > 0 && GetColumnBlock(x, y, z) is BlockDataBase.AirID or BlockDataBase.EmptyID)
            y--;
        return (byte)y;
    }

    /// <summary>Underground, <see cref="BlockProvider"/> reports air in chunks that are not generated yet.</summary>
    internal static ushort GetColumnBlock(int x, int y, int z) =>
        ChunkProvider.SafeGet(x, y, z) is { isFilledBlockData: false } ? WorldHost.Edits.GetExpectedBlock(new Vector3Int(x, y, z)) : BlockProvider.Get(x, y, z);
}
