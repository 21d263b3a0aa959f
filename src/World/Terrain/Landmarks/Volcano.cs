namespace Tamberlyn.World;

/// <summary>A cone with a crater. A gorge opens the crater to one side, so that one can look and walk into it.</summary>
sealed class Volcano(Vector2Int center, float radius, float height, SeededRandom random, LandmarkData data) : Landmark(center, radius, height, random)
{
    readonly float craterRadius = radius * data.craterSize;

    protected override float Distortion => 12;

    protected override float GetSurface(float x, float z)
    {
        var distance = Math.Max(Length(x, z), 0.01f);
        var flank = 1 - (distance - craterRadius) / (Radius - craterRadius);
        if (flank <= 0)
            return flank * Radius * 0.5f - 2;
        // Water has cut gullies into the flanks: the noise changes around the cone, hardly down its slope.
        var (dirX, dirZ) = (x / distance, z / distance);
        var gully = 1 - Math.Abs(Sample(dirX * 42 + distance * 0.05f, dirZ * 42, 0.12f, 7) - 0.5f) * 2;
        return GetRim(dirX, dirZ) * flank * (0.35f + 0.65f * flank) - gully * 5 * SmoothStep(0, 0.3f, flank) * SmoothStep(1.05f, 0.8f, flank) + Roughness(x, z) * 1.5f - 2;
    }

    protected override float GetCeiling(float x, float z)
    {
        var distance = Math.Max(Length(x, z), 0.01f);
        var wall = distance / craterRadius;
        var crater = wall < 1.12f ? data.craterFloor + (GetRim(x / distance, z / distance) - data.craterFloor) * SmoothStep(0.62f, 1.12f, wall) : float.MaxValue;
        if (x < 0)
            return crater;
        // The gorge points along x, and on land it rises at its end, so that one can leave it.
        var side = Math.Abs(z + (Sample(x, 0, 0.06f, 9) - 0.5f) * 10) - 3 - craterRadius * 0.12f;
        return Math.Min(crater, data.craterFloor + Math.Max(side, 0) * 2.4f + (data.standsInWater ? 0 : Math.Max(x - Radius * 0.7f, 0) * 0.7f));
    }

    float GetRim(float dirX, float dirZ) => Height * (1 - 0.16f * Sample(dirX * 20, dirZ * 20, 0.1f, 8));
}
