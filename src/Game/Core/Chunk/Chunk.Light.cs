namespace Tamberlyn.Game;

/// <summary>The light byte of each cell: the low four bits are sun light, the high four block light, each 0 to 15.</summary>
public sealed partial class Chunk
{
    /// <summary>Light of each cell; null while all is dark.</summary>
    public byte[]? lights;

    // Light at a border changed, so the neighbour there needs a new mesh.
    public bool isTempLightLeft;
    public bool isTempLightRight;
    public bool isTempLightBackward;
    public bool isTempLightForward;
    public bool isTempLightDown;
    public bool isTempLightTop;

    /// <summary>Which of the 3 × 3 × 3 chunks around need a new mesh too, because light changed beside them.</summary>
    internal int lightTouched;

    /// <summary>The last settling of light that changed the chunk.</summary>
    internal int lightRun;

    /// <summary>Light changed during the current update.</summary>
    public bool isTempLightPass1;
    public bool isTempLightPass2;
    public bool isTempLightPass3;

    /// <summary>The sides through which light goes over into the neighbour: bit 1 &lt;&lt; side.</summary>
    public byte sharedLightOffer;

    /// <summary>Not 0: light came in from a neighbour, so the chunk's own light must run again.</summary>
    public byte sharedLightUpdated;

    public bool IsHasLights => lights is { Length: > 0 };

    public bool IsShouldDoIsolatedLightSide => sharedLightUpdated != 0;

    public void InitLightArray()
    {
        if (lights is not null)
            return;
        lights = Memory.GetMemory();
        if (lights is null)
            Log.Error("Null lights");
        else if (lights.Length == 0)
            Log.Error("0 Lights");
    }

    public byte GetFullLight(int x, int y, int z) => lights is { } light ? light[x << 8 ^ y << 4 ^ z] : (byte)0;
    public byte GetFullLightFast(int x, int y, int z) => lights![x << 8 ^ y << 4 ^ z];
    public byte GetFullLightFastById(int cell) => lights![cell];
    public (byte Sun, byte Block) GetFullLightSplitFastById(int cell) => ((byte)(lights![cell] & 15), (byte)(lights[cell] >> 4));

    public byte GetSunLight(int x, int y, int z) => (byte)(GetFullLight(x, y, z) & 15);
    public byte GetBlockLight(int x, int y, int z) => (byte)(GetFullLight(x, y, z) >> 4);
    public byte GetSunLightFast(int x, int y, int z) => GetSunLightFastById(x << 8 ^ y << 4 ^ z);
    public byte GetSunLightFastById(int cell) => (byte)(lights![cell] & 15);
    public byte GetBlockLightFast(int x, int y, int z) => GetBlockLightFastById(x << 8 ^ y << 4 ^ z);
    public byte GetBlockLightFastById(int cell) => (byte)(lights![cell] >> 4);

    public void SetFullLight(int x, int y, int z, byte light)
    {
        InitLightArray();
        SetFullLightFast(x, y, z, light);
        MarkBorders(x, y, z);
    }

    public void SetSunLight(int x, int y, int z, byte light)
    {
        InitLightArray();
        SetSunLightFast(x, y, z, light);
        MarkBorders(x, y, z);
    }

    public void SetBlockLight(int x, int y, int z, byte light)
    {
        InitLightArray();
        SetBlockLightFast(x, y, z, light);
        MarkBorders(x, y, z);
    }

    public void SetFullLightUpdate(int x, int y, int z, byte light)
    {
        SetFullLight(x, y, z, light);
        isTempLightPass1 = true;
    }

    public void SetSunLightUpdate(int x, int y, int z, byte light)
    {
        SetSunLight(x, y, z, light);
        isTempLightPass1 = true;
    }

    public void SetBlockLightUpdate(int x, int y, int z, byte light)
    {
        SetBlockLight(x, y, z, light);
        isTempLightPass1 = true;
    }

    public void SetFullLightFast(int x, int y, int z, byte light) => lights![x << 8 ^ y << 4 ^ z] = light;
    public void SetSunLightFast(int x, int y, int z, byte light) => SetSunLightFastById(x << 8 ^ y << 4 ^ z, light);
    public void SetSunLightFastById(int cell, byte light) => lights![cell] = (byte)(lights[cell] & 0xF0 ^ light);
    public void SetBlockLightFast(int x, int y, int z, byte light) => SetBlockLightFastById(x << 8 ^ y << 4 ^ z, light);
    public void SetBlockLightFastById(int cell, byte light) => lights![cell] = (byte)(light << 4 | lights[cell] & 0x0F);

    public void ResetLightFlags()
    {
        isTempLightLeft = isTempLightRight = isTempLightBackward = isTempLightForward = isTempLightDown = isTempLightTop = false;
        isTempLightPass1 = isTempLightPass2 = isTempLightPass3 = false;
    }

    /// <summary>Whether a neighbour has light for us at the face that we share.</summary>
    public bool IsNeighborsOfferLightForUs()
    {
        for (var side = 0; side < 6; side++)
            if (neighbors[side ^ 1] is { } neighbor && (neighbor.sharedLightOffer & 1 << side) != 0)
                return true;
        return false;
    }

    void MarkBorders(int x, int y, int z)
    {
        if (x == 15)
            isTempLightRight = true;
        else if (x == 0)
            isTempLightLeft = true;
        if (y == 15)
            isTempLightTop = true;
        else if (y == 0)
            isTempLightDown = true;
        if (z == 15)
            isTempLightForward = true;
        else if (z == 0)
            isTempLightBackward = true;
    }
}
