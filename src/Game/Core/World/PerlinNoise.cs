namespace Tamberlyn.Game;

/// <summary>The shape of the loaded world's terrain, computed once for every column. A column's index is (x &lt;&lt; WorldChunkShiftX) + z.</summary>
public static partial class PerlinNoise
{
    /// <summary>Height of each column's top ground cell.</summary>
    public static byte[]? noiseBuffer;
    public static bool[]? fbmRockBuffer;
    public static bool[]? fbmSnowBuffer;
    public static int WaterLevel;

    public static byte GetHeightMap(int x, int z) => noiseBuffer![IndexOf(x, z)];

    public static bool FbmRock(int x, int z) => fbmRockBuffer![IndexOf(x, z)];

    public static bool FbmSnow(int x, int z) => fbmSnowBuffer![IndexOf(x, z)];

    static int IndexOf(int x, int z) => (x << WorldConstants.WorldChunkShiftX) + z;
}
