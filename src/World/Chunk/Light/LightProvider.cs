namespace Tamberlyn.World;

/// <summary>
/// Reads the light of single cells by world position, on any thread. For unlit chunks the result is estimated from the sun heights.
/// </summary>
public static class LightProvider
{
    const byte MaxLevel = LightConstant.LIGHT_RESOLUTION;

    /// <summary>Half the edge of the box in which lamps are looked for where the light is unknown.</summary>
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

    public static byte GetBlockLight(int x, int y, int z) =>
        !BlockUtil.IsOutsideWorld(x, z) && FindLights(x, y, z) is { } lights ? (byte)(lights[ChunkCells.IndexOf(x, y, z)] >> 4) : (byte)0;

    /// <summary>Whether lamps light the cell. A master lights no chunks that only others see, so it looks for lamps there, as if no wall were between.</summary>
    public static bool IsLampLit(Vector3Int cell)
    {
        if (FindLights(cell.X, cell.Y, cell.Z) is not null)
            return GetBlockLight(cell.X, cell.Y, cell.Z) > 0;
        var reach = Vector3Int.One * LampSearchRadius;
        foreach (var lamp in new CellBox(cell - reach, cell + reach))
            if (BlockProvider.GetData(lamp.X, lamp.Y, lamp.Z) is { light: > 0 and var light }
                && light > Math.Abs(lamp.X - cell.X) + Math.Abs(lamp.Y - cell.Y) + Math.Abs(lamp.Z - cell.Z))
                return true;
        return false;
    }

    static byte GetSkyLight(int x, int y, int z) =>
        LightGeneration.sunMap is { } sunHeights && y >= sunHeights[LightGeneration.GetColumnIndex(x, z)] ? MaxLevel : (byte)0;

    static byte[]? FindLights(int x, int y, int z) =>
        (uint)y < (uint)WorldConstants.WorldBlockSizeY && ChunkProvider.Get(x, y, z) is { isFilledLightData: true } chunk ? chunk.lights : null;
}
