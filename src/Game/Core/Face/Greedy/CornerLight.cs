namespace Tamberlyn.Game;

/// <summary>
/// The light of a face's corner from the four cells that touch it in front of the face: its light byte, and in bits 8 and 9 its shade, 0 to 3.
/// </summary>
interface ICornerLight
{
    /// <summary>Water keeps no state, so that all of it can be joined.</summary>
    static abstract bool IsWaterPlain { get; }

    static abstract uint Mix(uint front, uint edge0, uint edge1, uint corner);
}

/// <summary>The average of the open cells.</summary>
readonly struct AverageLight : ICornerLight
{
    /// <summary>At shade × 64 + sum of four levels: the level of each open cell, never more than 15.</summary>
    static readonly byte[] shares = MakeShares();

    public static bool IsWaterPlain => false;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Mix(uint front, uint edge0, uint edge1, uint corner)
    {
        var sum = front + edge0 + edge1 + corner;
        var shade = (edge0 & edge1 & LightCells.Blocked) != 0 ? 3 : Math.Min(sum >> 16, 3);
        return Share(sum, shade);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Share(uint sum, uint shade) =>
        (uint)(shares[shade << 6 | sum & 63] | shares[shade << 6 | sum >> 8 & 63] << 4) | shade << 8;

    static byte[] MakeShares()
    {
        var values = new byte[4 * 64];
        for (var i = 0; i < values.Length; i++)
            values[i] = (byte)Math.Min((i & 63) / (4 - i / 64), 15);
        return values;
    }
}

/// <summary>
/// The same, but a corner between blocks takes the light in front of the face alone. Sun and torches stay apart:
/// mixed into one, the corners of a cave would glow white by day and go out at night.
/// </summary>
readonly struct ArrayLight : ICornerLight
{
    public static bool IsWaterPlain => true;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static uint Mix(uint front, uint edge0, uint edge1, uint corner)
    {
        var sum = front + edge0 + edge1 + corner;
        if ((edge0 & edge1 & LightCells.Blocked) != 0 || sum >> 16 >= 3)
            return front & 15 | front >> 4 & 0xF0 | 3 << 8;
        return AverageLight.Share(sum, sum >> 16);
    }
}
