namespace Tamberlyn.World;

/// <summary>
/// Reads the light of single cells by world position, on any thread. For unlit chunks the result is estimated from the sun heights.
/// </summary>
public static class LightProvider
{
    const byte MaxLevel = LightConstant.LIGHT_RESOLUTION;

    /// <summary>Half the edge of the box in which a server that lights no chunks looks for lamps.</summary>
    const int LampSearchRadius = 8;

    public static byte GetLightAsOneValue(int x, int y, int z)
    {
        if (BlockUtil.IsOutsideWorld(x, z))
            return 0;
        return FindLights(x, y, z) is { } lights ? lights[ChunkCells.IndexOf(x, y, z)] : GetSkyLight(x, y, z);
    }

    public static (byte Sun, byte Block) GetLight(int x, int y, int z)
    {
        if (LightGeneration.sunMap is null && !BlockUtil.IsOutsideWorld(x, z))
            Log.Error($"GetLight: sunMap is not initialized ({x}/{y}/{z})");
        return GetLightNoWarn(x, y, z);
    }

    public static (byte Sun, byte Block) GetLightNoWarn(int x, int y, int z)
    {
        if (LightGeneration.sunMap is null)
            return default;
        var light = GetLightAsOneValue(x, y, z);
        return ((byte)(light & 15), (byte)(light >> 4));
    }

    /// <summary>Full at and above the column's sun height, whatever is stored there.</summary>
    public static byte GetSunLight(int x, int y, int z)
    {
        if (BlockUtil.IsOutsideWorld(x, z))
            return 0;
        if (GetSkyLight(x, y, z) == MaxLevel)
            return MaxLevel;
        return FindLights(x, y, z) is { } lights ? (byte)(lights[ChunkCells.IndexOf(x, y, z)] & 15) : (byte)0;
    }

    public static byte GetBlockLight(int x, int y, int z) => BlockUtil.IsOutsideWorld(x, z) ? (byte)0
        : FindLights(x, y, z) is { } lights ? (byte)(lights[ChunkCells.IndexOf(x, y, z)] >> 4)
        : WorldHost.Peer.IsHeadless ? FindLampLight(new(x, y, z)) : (byte)0;

    /// <summary>The light of the lamps nearby, as if no wall were between.</summary>
    static byte FindLampLight(Vector3Int cell)
    {
        var (reach, brightest) = (Vector3Int.One * LampSearchRadius, 0);
        foreach (var lamp in new CellBox(cell - reach, cell + reach))
            if (BlockProvider.GetData(lamp.X, lamp.Y, lamp.Z) is { light: > 0 and var light })
                brightest = Math.Max(brightest, light - Math.Abs(lamp.X - cell.X) - Math.Abs(lamp.Y - cell.Y) - Math.Abs(lamp.Z - cell.Z));
        return (byte)brightest;
    }

    static byte GetSkyLight(int x, int y, int z) =>
        LightGeneration.sunMap is { } sunHeights && y >= sunHeights[LightGeneration.GetColumnIndex(x, z)] ? MaxLevel : (byte)0;

    static byte[]? FindLights(int x, int y, int z) =>
        (uint)y < (uint)WorldConstants.WorldBlockSizeY && ChunkProvider.Get(x, y, z) is { isFilledLightData: true } chunk ? chunk.lights : null;
}
