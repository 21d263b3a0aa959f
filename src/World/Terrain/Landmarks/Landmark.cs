namespace Tamberlyn.World;

/// <summary>
/// The shape of one landmark, in a frame of its own: x runs along its longer axis, the origin is its center, and heights are in blocks above
/// the water level. Computed with single-precision basic arithmetic only, so that every player's machine gets the same blocks.
/// </summary>
abstract class Landmark(Vector2Int center, float radius, float height, SeededRandom random)
{
    /// <summary>How softly the landmark rises from the land around it.</summary>
    const float FootWidth = 6;

    readonly (float Sin, float Cos) axis = Direction(random);
    readonly (float X, float Z) noiseOffset = (random.Next(Noise.Period), random.Next(Noise.Period));

    public Vector2Int Center { get; } = center;

    public float Radius { get; } = radius;

    protected float Height { get; } = height;

    /// <summary>The outline is distorted by up to this many blocks, so that no shape looks geometric.</summary>
    protected virtual float Distortion => 22;

    /// <summary>No part of the landmark is farther from its center, along x or z.</summary>
    public virtual int Reach => (int)(Radius * 1.35f) + 12;

    /// <summary>The new height of a column, from the present height of its ground.</summary>
    public float Shape(int x, int z, float ground)
    {
        float dx = x - Center.X, dz = z - Center.Y;
        dx += (Sample(dx, dz, 0.021f, 0) - 0.5f) * 2 * Distortion + (Sample(dx, dz, 0.085f, 1) - 0.5f) * 0.25f * Distortion;
        dz += (Sample(dx, dz, 0.021f, 2) - 0.5f) * 2 * Distortion + (Sample(dx, dz, 0.085f, 3) - 0.5f) * 0.25f * Distortion;
        (dx, dz) = (dx * axis.Cos + dz * axis.Sin, dz * axis.Cos - dx * axis.Sin);
        // Outside its radius, every landmark ends below the ground.
        var outside = Math.Max(Length(dx, dz) - Radius, 0);
        return Math.Min(Join(ground, GetSurface(dx, dz) - outside, FootWidth), GetCeiling(dx, dz));
    }

    /// <summary>The height up to which the landmark fills the column.</summary>
    protected abstract float GetSurface(float x, float z);

    /// <summary>The height down to which it is dug out, for craters and gorges.</summary>
    protected virtual float GetCeiling(float x, float z) => float.MaxValue;

    /// <summary>Noise from 0 to 1 that differs for each landmark and channel.</summary>
    protected float Sample(float x, float z, float frequency, int channel) =>
        Noise.Perlin(x * frequency + noiseOffset.X + channel * 31.7f, z * frequency + noiseOffset.Z + channel * 17.3f);

    /// <summary>Uneven ground: several octaves around 0.</summary>
    protected float Roughness(float x, float z) =>
        (Sample(x, z, 0.045f, 4) - 0.5f) * 2 + (Sample(x, z, 0.11f, 5) - 0.5f) + (Sample(x, z, 0.23f, 6) - 0.5f) * 0.5f;

    /// <summary>The higher of two surfaces, with a rounded transition.</summary>
    protected static float Join(float a, float b, float width)
    {
        var overlap = Math.Max(width - Math.Abs(a - b), 0) / width;
        return Math.Max(a, b) + overlap * overlap * width * 0.25f;
    }

    protected static float SmoothStep(float from, float to, float value)
    {
        var t = Rise(from, to, value);
        return t * t * (3 - 2 * t);
    }

    protected static float Rise(float from, float to, float value) => Math.Clamp((value - from) / (to - from), 0, 1);

    protected static float Blend(float a, float b, float share) => a + (b - a) * share;

    protected static float Length(float x, float z) => MathF.Sqrt(x * x + z * z);

    protected static float Between(SeededRandom random, float min, float max) => min + (float)random.NextDouble() * (max - min);

    protected static (float Sin, float Cos) Direction(SeededRandom random)
    {
        var angle = Between(random, 0, 2 * MathF.PI);
        return (StableMath.Sin(angle), StableMath.Cos(angle));
    }
}
