namespace Tamberlyn.Game;

/// <summary>
/// The light of single cells by world coordinates. Chunks that have no light yet are answered from the sun heights alone.
/// Reads take no lock; a write locks its chunk and is true when it is the first into that chunk during the current update.
/// </summary>
public static class LightProvider
{
    const byte Full = LightConstant.LIGHT_RESOLUTION;

    public static byte GetLightAsOneValue(int x, int y, int z)
    {
        if (IsColumnOutside(x, z))
            return 0;
        return FindLights(x, y, z) is { } lights ? lights[CellOf(x, y, z)] : GetSky(x, y, z);
    }

    public static (byte Sun, byte Block) GetLight(int x, int y, int z)
    {
        if (LightGeneration.sunMap is null && !IsColumnOutside(x, z))
            Log.Error($"GetLight: sunMap не инициализирован ({x}/{y}/{z})");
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
        if (IsColumnOutside(x, z))
            return 0;
        if (GetSky(x, y, z) == Full)
            return Full;
        return FindLights(x, y, z) is { } lights ? (byte)(lights[CellOf(x, y, z)] & 15) : (byte)0;
    }

    public static byte GetBlockLight(int x, int y, int z) =>
        !IsColumnOutside(x, z) && FindLights(x, y, z) is { } lights ? (byte)(lights[CellOf(x, y, z)] >> 4) : (byte)0;

    /// <summary>Refused where the sky is open.</summary>
    public static bool SetSunLight(int x, int y, int z, byte sunLight) => SetSun(x, y, z, sunLight, isUpdate: false);

    /// <summary>Also marks the chunk as changed by the current update.</summary>
    public static bool SetSunLightUpdate(int x, int y, int z, byte sunLight) => SetSun(x, y, z, sunLight, isUpdate: true);

    public static bool SetBlockLight(int x, int y, int z, byte blockLight) => Set(x, y, z, 0x0F, blockLight << 4, isUpdate: false);

    /// <summary>Also marks the chunk as changed by the current update.</summary>
    public static bool SetBlockLightUpdate(int x, int y, int z, byte blockLight) => Set(x, y, z, 0x0F, blockLight << 4, isUpdate: true);

    public static bool SetLight(int x, int y, int z, byte sunLight, byte blockLight) =>
        Set(x, y, z, 0, blockLight << 4 | (!IsColumnOutside(x, z) && GetSky(x, y, z) == Full ? Full : sunLight), isUpdate: false);

    static bool SetSun(int x, int y, int z, byte sunLight, bool isUpdate) =>
        LightGeneration.sunMap is { } suns && !IsColumnOutside(x, z) && y < suns[LightGeneration.ColumnOf(x, z)]
        && Set(x, y, z, 0xF0, sunLight, isUpdate);

    static bool Set(int x, int y, int z, int kept, int light, bool isUpdate)
    {
        if (ChunkProvider.SafeGet(x, y, z) is not { } chunk)
            return false;
        var isFirst = !chunk.isTempLightPass1;
        var (localX, localY, localZ) = (x & 15, y & 15, z & 15);
        lock (chunk)
        {
            var old = chunk.GetFullLight(localX, localY, localZ);
            chunk.SetFullLight(localX, localY, localZ, (byte)(old & kept | light));
            chunk.isNotHaveLightData = false;
            chunk.isTempLightPass1 |= isUpdate;
        }
        return isFirst;
    }

    static byte GetSky(int x, int y, int z) =>
        LightGeneration.sunMap is { } suns && y >= suns[LightGeneration.ColumnOf(x, z)] ? Full : (byte)0;

    static byte[]? FindLights(int x, int y, int z) =>
        (uint)y < (uint)WorldConstants.WorldBlockSizeY && ChunkProvider.Get(x, y, z) is { isNotHaveLightData: false } chunk ? chunk.lights : null;

    static bool IsColumnOutside(int x, int z) => (uint)x >= (uint)WorldConstants.WorldBlockSizeX || (uint)z >= (uint)WorldConstants.WorldBlockSizeZ;

    static int CellOf(int x, int y, int z) => (x & 15) << 8 | (y & 15) << 4 | z & 15;
}
