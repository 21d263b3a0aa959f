/*
 * Converts a pose to 14 bytes and back: the tick, three 24-bit coordinates and a rotation packed
 * into 32 bits. Write and Read must handle the parts in the same order, as nothing in the data
 * marks them. WriteNumber pairs with ReadNumber, and Pack with Unpack.
 */
using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>An object's position and rotation at a tick, quantized to 14 bytes with a precision of 1/256 block and about 0.1 degrees.</summary>
readonly record struct Place(byte Tick, Vector3 Position, Quaternion Rotation)
{
    const float Steps = 256;
    /// <summary>
    /// Keeps the step count within 24 signed bits; a coordinate beyond it is clamped, not wrapped
    /// round to the other side.
    /// </summary>
    const int Furthest = (1 << 23) - 1;
    const int TurnMask = 1023;

    /// <summary>1/sqrt(2), the bound on all but the largest component of a unit quaternion.</summary>
    const float MostTurn = 0.70710678f;

    public void Write(WireWriter writer)
    {
        writer.Byte(Tick);
        WriteNumber(writer, Position.X);
        WriteNumber(writer, Position.Y);
        WriteNumber(writer, Position.Z);
        writer.Write(Pack(Rotation));
    }

    public static Place Read(ref WireReader reader)
    {
        var tick = reader.Byte();
        var position = new Vector3(ReadNumber(ref reader), ReadNumber(ref reader), ReadNumber(ref reader));
        return new Place(tick, position, Unpack(reader.Read<uint>()));
    }

    static void WriteNumber(WireWriter writer, float value)
    {
        // For example, 1.3 becomes 333 steps, the bytes 77, 1, 0, and is read back as about
        // 1.3008.
        var steps = (int)Math.Clamp(MathF.Round(value * Steps), -Furthest, Furthest);
        writer.Byte((byte)steps);
        writer.Byte((byte)(steps >> 8));
        writer.Byte((byte)(steps >> 16));
    }

    static float ReadNumber(ref WireReader reader)
    {
        int low = reader.Byte(), middle = reader.Byte();
        // The cast to sbyte restores the sign from the third byte; the lower two must stay
        // unsigned.
        return (low | middle << 8 | (sbyte)reader.Byte() << 16) / Steps;
    }

    /// <summary>Smallest-three compression: the largest component follows from the others, so only its index is sent.</summary>
    static uint Pack(Quaternion turn)
    {
        var largest = 0;
        for (var i = 1; i < 4; i++)
            if (MathF.Abs(turn[i]) > MathF.Abs(turn[largest]))
                largest = i;
        // Negating all components leaves the rotation unchanged, so Unpack can assume that the
        // missing one isn't negative.
        var sign = turn[largest] < 0 ? -1 : 1;
        var packed = (uint)largest;
        for (var i = 0; i < 4; i++)
            if (i != largest)
                packed = packed << 10 | (uint)Math.Clamp(MathF.Round((turn[i] * sign / MostTurn + 1) / 2 * TurnMask), 0, TurnMask);
        return packed;
    }

    static Quaternion Unpack(uint packed)
    {
        var largest = (int)(packed >> 30);
        var turn = default(Quaternion);
        var rest = 1f;
        // Takes the components in the reverse of Pack's order, lowest bits first, and skips the
        // one that wasn't sent.
        for (var i = 3; i >= 0; i--)
        {
            if (i == largest)
                continue;
            turn[i] = ((packed & TurnMask) * 2f / TurnMask - 1) * MostTurn;
            rest -= turn[i] * turn[i];
            packed >>= 10;
        }
        // Unit length yields the missing component. The limit at 0 prevents NaN when the rounded
        // squares add up to more than 1.
        turn[largest] = MathF.Sqrt(MathF.Max(rest, 0));
        return Quaternion.Normalize(turn);
    }
}
