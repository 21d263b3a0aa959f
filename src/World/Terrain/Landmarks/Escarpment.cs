namespace Tamberlyn.World;

/// <summary>Tilted land: a long slope that anyone can walk up, and a cliff where it breaks off.</summary>
sealed class Escarpment(Vector2Int center, float radius, float height, SeededRandom random) : Landmark(center, radius, height, random)
{
    protected override float GetSurface(float x, float z)
    {
        // The edge of the cliff runs along x in bays and headlands.
        var bay = Math.Abs(Sample(x, 0, 0.035f, 7) - 0.5f) * 44 + (Sample(x, 0, 0.11f, 9) - 0.5f) * 14;
        var inward = z + Radius * 0.35f - bay + x * x / (Radius * 2.6f);
        var taper = SmoothStep(1, 0.55f, Math.Abs(x) / Radius);
        var top = Height * taper * (0.86f + 0.28f * Sample(x, z, 0.03f, 8));
        var cliff = 0.24f * Rise(-18, 0, inward) + 0.46f * SmoothStep(0, 2.5f, inward) + 0.3f * SmoothStep(5, 8, inward);
        // Here and there the cliff has collapsed into a slope.
        var front = Blend(Rise(-18, 26, inward), cliff, SmoothStep(0.34f, 0.46f, Sample(x, 0, 0.05f, 10)));
        var back = Math.Clamp(1 - inward / (Radius * 1.25f), 0, 1);
        return top * front * back * (2 - back) + Roughness(x, z) * taper - 14 * (1 - taper) - 2;
    }
}
