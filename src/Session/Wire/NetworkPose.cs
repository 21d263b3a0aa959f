/*
 * Packs a pose into bytes and back in two formats that can't be mixed. Write and Read use a fixed
 * layout: the tick, three 24-bit coordinates and a 32-bit rotation. WriteRelative and ReadRelative
 * store 16-bit offsets from an origin and a single angle where they can, and fall back to the
 * fixed layout's parts. Both sides must pass the same origin, because it isn't sent.
 */
using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>An object's position and rotation at a tick, quantized to 14 bytes with a precision of 1/256 block and about 0.1 degrees.</summary>
readonly record struct NetworkPose(byte Tick, Vector3 Position, Quaternion Rotation)
{
    const float StepsPerBlock = 256;
    /// <summary>
    /// The largest signed 24-bit number, so coordinates are clamped to just under 32768 blocks
    /// either way.
    /// </summary>
    const int MaxSteps = (1 << 23) - 1;
    const int ComponentMask = 1023;

    /// <summary>1/sqrt(2), the bound on all but the largest component of a unit quaternion.</summary>
    const float MaxComponent = 0.70710678f;

    /// <summary>
    /// Neither a near offset, at most 32766 steps, nor a half yaw, at most 31416, can take this
    /// value, so the reader can tell it from data.
    /// </summary>
    const short FullValueMarker = short.MinValue;
    const float StepsPerRadian = 10_000;

    /// <summary>A little more than the quantization error that <see cref="PackRotation"/> gives a component of 0.</summary>
    const float MaxUprightTilt = 0.001f;

    public void Write(WireWriter writer)
    {
        writer.WriteByte(Tick);
        WriteCoordinate(writer, Position.X);
        WriteCoordinate(writer, Position.Y);
        WriteCoordinate(writer, Position.Z);
        writer.Write(PackRotation(Rotation));
    }

    public static NetworkPose Read(ref WireReader reader)
    {
        var tick = reader.ReadByte();
        var position = new Vector3(ReadCoordinate(ref reader), ReadCoordinate(ref reader), ReadCoordinate(ref reader));
        return new NetworkPose(tick, position, UnpackRotation(reader.Read<uint>()));
    }

    /// <summary>
    /// The encoding of the server's pose packets, 9 bytes for an upright object within 128 blocks of <paramref name="origin"/>.
    /// Other positions and rotations are written in full, after a marker.
    /// </summary>
    public void WriteRelative(WireWriter writer, Vector3 origin)
    {
        writer.WriteByte(Tick);
        var steps = Vector3.Round((Position - origin) * StepsPerBlock);
        // One distant axis is enough to send all three in full, since a single marker in place of
        // x covers the whole position.
        var isNear = Vector3.LessThanAll(Vector3.Abs(steps), new Vector3(short.MaxValue));
        if (!isNear)
            WriteShort(writer, FullValueMarker);
        for (var axis = 0; axis < 3; axis++)
        {
            if (isNear)
                WriteShort(writer, (short)steps[axis]);
            else
                WriteCoordinate(writer, Position[axis]);
        }
        // A component of 0 comes back from PackRotation as about 0.0007, so an upright rotation
        // that was packed once still takes the short form.
        if (MathF.Abs(Rotation.X) < MaxUprightTilt && MathF.Abs(Rotation.Z) < MaxUprightTilt)
        {
            // For a turn about Y, the quaternion's Y and W are the sine and cosine of half the
            // angle. A yaw of 90 degrees gives 0.7854, sent as 7854, which the reader doubles to
            // 1.5708.
            WriteShort(writer, (short)MathF.Round(MathF.Atan2(Rotation.Y, Rotation.W) * StepsPerRadian));
            return;
        }
        WriteShort(writer, FullValueMarker);
        writer.Write(PackRotation(Rotation));
    }

    public static NetworkPose ReadRelative(ref WireReader reader, Vector3 origin)
    {
        var tick = reader.ReadByte();
        // Either the marker or already the x offset, so it must be read before the format is
        // known.
        var x = ReadShort(ref reader);
        var position = x == FullValueMarker
            ? new Vector3(ReadCoordinate(ref reader), ReadCoordinate(ref reader), ReadCoordinate(ref reader))
            : origin + new Vector3(x, ReadShort(ref reader), ReadShort(ref reader)) / StepsPerBlock;
        var halfYaw = ReadShort(ref reader);
        var rotation = halfYaw == FullValueMarker ? UnpackRotation(reader.Read<uint>()) : Quaternion.CreateFromAxisAngle(Vector3.UnitY, 2 * halfYaw / StepsPerRadian);
        return new NetworkPose(tick, position, rotation);
    }

    static void WriteShort(WireWriter writer, short value)
    {
        writer.WriteByte((byte)value);
        writer.WriteByte((byte)(value >> 8));
    }

    static short ReadShort(ref WireReader reader) => (short)(reader.ReadByte() | reader.ReadByte() << 8);

    static void WriteCoordinate(WireWriter writer, float value)
    {
        var steps = (int)Math.Clamp(MathF.Round(value * StepsPerBlock), -MaxSteps, MaxSteps);
        writer.WriteByte((byte)steps);
        writer.WriteByte((byte)(steps >> 8));
        writer.WriteByte((byte)(steps >> 16));
    }

    static float ReadCoordinate(ref WireReader reader)
    {
        int low = reader.ReadByte(), middle = reader.ReadByte();
        // Only the top byte is sign-extended. One block below zero is -256 steps, the bytes 0,
        // 255, 255, which give 65280 - 65536 = -256.
        return (low | middle << 8 | (sbyte)reader.ReadByte() << 16) / StepsPerBlock;
    }

    /// <summary>Smallest-three compression: the largest component follows from the others, so only its index is sent.</summary>
    static uint PackRotation(Quaternion rotation)
    {
        var largest = 0;
        for (var i = 1; i < 4; i++)
            if (MathF.Abs(rotation[i]) > MathF.Abs(rotation[largest]))
                largest = i;
        // A quaternion and its negative are the same rotation. Making the largest component
        // positive lets the reader take the positive root without a sign bit.
        var sign = rotation[largest] < 0 ? -1 : 1;
        var packed = (uint)largest;
        // Three shifts by 10 move the index to the top two bits. A component of 0.5 becomes 873
        // and is read back as about 0.4997.
        for (var i = 0; i < 4; i++)
            if (i != largest)
                packed = packed << 10 | (uint)Math.Clamp(MathF.Round((rotation[i] * sign / MaxComponent + 1) / 2 * ComponentMask), 0, ComponentMask);
        return packed;
    }

    static Quaternion UnpackRotation(uint packed)
    {
        var largest = (int)(packed >> 30);
        var rotation = default(Quaternion);
        var remainder = 1f;
        // Runs backwards because the component packed last is in the lowest bits.
        for (var i = 3; i >= 0; i--)
        {
            if (i == largest)
                continue;
            rotation[i] = ((packed & ComponentMask) * 2f / ComponentMask - 1) * MaxComponent;
            remainder -= rotation[i] * rotation[i];
            packed >>= 10;
        }
        // Rounding can bring the sum of the other squares above 1, and the root of a negative
        // number would be NaN.
        rotation[largest] = MathF.Sqrt(MathF.Max(remainder, 0));
        return Quaternion.Normalize(rotation);
    }
}
