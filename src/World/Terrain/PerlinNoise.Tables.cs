namespace Tamberlyn.World;

/// <summary>How the tables are computed. Single precision in a fixed order, so that every player's machine gets the same bits.</summary>
public static partial class PerlinNoise
{
    /// <summary>Computes all tables for the current seed, settings and world size.</summary>
    public static void SetNoiseBuffer(float freqX, float freqZ)
    {
        var (sizeX, sizeZ) = (WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeZ);
        var heights = new byte[sizeX * sizeZ];
        var (rock, snow) = (new bool[heights.Length], new bool[heights.Length]);
        var (xz, xy, yz) = (new float[heights.Length], new float[heights.Length], new float[heights.Length]);
        // Large offsets decorrelate the planes, which sample the same noise.
        float farX = sizeX * 4.13f, farZ = sizeZ * 1.37f, fartherX = sizeX * 17.61f, fartherZ = sizeZ * 43.75f;
        Parallel.For(0, sizeX, i =>
        {
            for (var j = 0; j < sizeZ; j++)
            {
                var column = IndexOf(i, j);
                heights[column] = (byte)ComputeHeight(i * freqX, j * freqZ);
                xz[column] = Fbm(i, j, 3, 0.5f, 2, _CaveSize);
                xy[column] = Fbm(farX + i, farZ + j, 3, 0.5f, 2, _CaveSize);
                yz[column] = Fbm(fartherX + i, fartherZ + j, 3, 0.5f, 2, _CaveSize);
                rock[column] = Fbm(fartherX + i, fartherZ + j, 2, 0.5f, 2, 0.1f) >= 0.4f;
                snow[column] = Fbm(farX + i, farZ + j, 3, 0.5f, 2, 0.1f) >= 0.5f;
            }
        });
        (noiseBuffer, fbmRockBuffer, fbmSnowBuffer, cliffBuffer) = (heights, rock, snow, null);
        (NoiseXZBufferCaveFbm, NoiseXYBufferCaveFbm, NoiseYZBufferCaveFbm) = (xz, xy, yz);
    }

    /// <summary>Computes the height from the noise, ignoring changes by rivers and villages.</summary>
    public static byte GetHeightMapSlow(float x, float z) => (byte)ComputeHeight(x, z);

    static int ComputeHeight(float x, float z)
    {
        var fraction = Math.Clamp(Fbm(x, z, Octaves, Persistence, Lacunarity, Scale), 0, 1);
        return Plato + (float.IsNaN(fraction) ? 0 : (int)(fraction * Height));
    }

    /// <summary>Fractal Brownian motion: a normalized sum of Perlin noise octaves.</summary>
    static float Fbm(float x, float z, int octaves, float persistence, float lacunarity, float scale)
    {
        float amplitude = 1, frequency = 1, sum = 0, total = 0;
        var (u, v) = (scale * x + _OffsetX, scale * z + _OffsetY);
        for (var octave = 0; octave < octaves; octave++)
        {
            sum += amplitude * Noise.Perlin(u * frequency, v * frequency);
            total += amplitude;
            amplitude *= persistence;
            frequency *= lacunarity;
        }
        return sum / total;
    }
}
