namespace Tamberlyn.World;

/// <summary>
/// The shape of the loaded world's terrain, computed once for every column, so that generation only looks things up.
/// A column's index is (x &lt;&lt; WorldChunkShiftX) + z. Rivers and villages still edit the heights; after them nothing does.
/// </summary>
public static partial class PerlinNoise
{
    public static int Octaves = 4;
    public static float Lacunarity = 2;
    public static float Persistence = 0.5f;
    public static float Scale = 0.01f;
    public static int Height = 128;

    /// <summary>Added to the height of every column.</summary>
    public static int Plato;
    public static int WaterLevel;

    /// <summary>Height of each column's top ground cell.</summary>
    public static byte[]? noiseBuffer;

    // Columns in which rock and snow start at a lower height.
    public static bool[]? fbmRockBuffer;
    public static bool[]? fbmSnowBuffer;

    /// <summary>Columns that are bare rock at any height; null without landmarks.</summary>
    public static bool[]? cliffBuffer;

    // Three 2D planes approximate 3D noise; each is sampled twice per cell.
    public static float[]? NoiseXZBufferCaveFbm;
    public static float[]? NoiseXYBufferCaveFbm;
    public static float[]? NoiseYZBufferCaveFbm;

    static int _Seed;
    static SeededRandom? _Random;
    static float _OffsetX;
    static float _OffsetY;
    static float _CaveSize;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        SetSettings(octaves: 4, lacunarity: 2, persistence: 0.5f, scale: 0.01f, height: 128, plato: 0);
        WaterLevel = _Seed = 0;
        _OffsetX = _OffsetY = _CaveSize = 0;
        _Random = null;
        noiseBuffer = null;
        fbmRockBuffer = fbmSnowBuffer = cliffBuffer = null;
        NoiseXZBufferCaveFbm = NoiseXYBufferCaveFbm = NoiseYZBufferCaveFbm = null;
    };

    public static void SetSeed(int s)
    {
        _Seed = s;
        _Random = new SeededRandom(_Seed);
        // The noise is periodic. Wrapping the offset preserves float precision; without it gentle slopes show steps.
        _OffsetX = _Random.Next(-100000, 100000) & Noise.Period - 1;
        _OffsetY = _Random.Next(-100000, 100000) & Noise.Period - 1;
    }

    public static void SetSettings(int octaves, float lacunarity, float persistence, float scale, int height, int plato)
    {
        Octaves = octaves;
        Lacunarity = lacunarity;
        Persistence = persistence;
        Scale = scale;
        Height = height;
        Plato = plato;
    }

    public static void SetCaveSize(float size) => _CaveSize = size;

    public static void SetWaterLevel(int level) => WaterLevel = level;

    public static byte GetHeightMap(int x, int z) => noiseBuffer![IndexOf(x, z)];

    public static void OverrideHeightMap(int x, int z, byte value) => noiseBuffer![IndexOf(x, z)] = value;

    public static bool FbmRock(int x, int z) => fbmRockBuffer![IndexOf(x, z)];

    public static bool FbmSnow(int x, int z) => fbmSnowBuffer![IndexOf(x, z)];

    public static bool IsCliff(int x, int z) => cliffBuffer is { } cliffs && cliffs[IndexOf(x, z)];

    /// <summary>Cave noise: low values are caves. The position must be inside the world.</summary>
    public static float FbmCave(int x, int y, int z)
    {
        var (xy, yz, xz) = (NoiseXYBufferCaveFbm!, NoiseYZBufferCaveFbm!, NoiseXZBufferCaveFbm!);
        return (xy[IndexOf(x, y)] + yz[IndexOf(y, z)] + xz[IndexOf(x, z)] + xy[IndexOf(y, x)] + yz[IndexOf(z, y)] + xz[IndexOf(z, x)]) / 6;
    }

    static int IndexOf(int x, int z) => (x << WorldConstants.WorldChunkShiftX) + z;
}
