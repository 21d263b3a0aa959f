namespace Tamberlyn.World;

/// <summary>
/// Computes the smooth light of a face corner from the four adjacent cells in front of the face.
/// The result has the light byte in bits 0-7 and the ambient occlusion level (0 to 3) in bits 8-9.
/// </summary>
interface ICornerLight
{
    /// <summary>Whether water quads drop their cell state on all sides, not only on top and bottom.</summary>
    static abstract bool IgnoresWaterState { get; }

    static abstract uint Mix(uint front, uint edge0, uint edge1, uint corner);
}

/// <summary>Averages the light of the cells that do not block light.</summary>
readonly struct AverageLight : ICornerLight
{
    /// <summary>Average light level, clamped to 15, indexed by occlusion × 64 + the sum of four levels.</summary>
    static readonly byte[] averages = CreateAverages();

    public static bool IgnoresWaterState => false;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Mix(uint front, uint edge0, uint edge1, uint corner)
    {
        var sum = front + edge0 + edge1 + corner;
        var occlusion = (edge0 & edge1 & LightCells.Blocked) != 0 ? 3 : Math.Min(sum >> 16, 3);
        return Average(sum, occlusion);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Average(uint sum, uint occlusion) =>
        (uint)(averages[occlusion << 6 | sum & 63] | averages[occlusion << 6 | sum >> 8 & 63] << 4) | occlusion << 8;

    static byte[] CreateAverages()
    {
        var values = new byte[4 * 64];
        for (var i = 0; i < values.Length; i++)
            values[i] = (byte)Math.Min((i & 63) / (4 - i / 64), 15);
        return values;
    }
}

/// <summary>
/// Like <see cref="AverageLight"/>, but a fully occluded corner uses only the light in front of the face. Sunlight and block light
/// stay separate; if they were combined, cave corners would glow by day and go dark at night.
/// </summary>
readonly struct ArrayLight : ICornerLight
{
    public static bool IgnoresWaterState => true;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Mix(uint front, uint edge0, uint edge1, uint corner)
    {
        var sum = front + edge0 + edge1 + corner;
        if ((edge0 & edge1 & LightCells.Blocked) != 0 || sum >> 16 >= 3)
            return front & 15 | front >> 4 & 0xF0 | 3 << 8;
        return AverageLight.Average(sum, sum >> 16);
    }
}
