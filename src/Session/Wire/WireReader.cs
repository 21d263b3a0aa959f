using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Unicode;

namespace Tamberlyn.Session;

/// <summary>
/// Deserializes untrusted data. Every length is checked against the remaining bytes before anything is allocated.
/// After the first error, <see cref="Failed"/> stays set and all reads return default values.
/// </summary>
public ref struct WireReader
{
    readonly Runner? runner;
    ReadOnlySpan<byte> remaining;

    internal WireReader(ReadOnlySpan<byte> bytes, Runner? runner = null)
    {
        remaining = bytes;
        this.runner = runner;
    }

    public bool Failed { get; private set; }

    internal readonly ReadOnlySpan<byte> Remaining => remaining;

    /// <summary>True if all bytes were read without an error.</summary>
    public readonly bool IsFullyRead => !Failed && remaining.IsEmpty;

    public T Read<T>() where T : unmanaged
    {
        var bytes = ReadBytes(PaddedSize(Unsafe.SizeOf<T>()));
        if (Failed)
            return default;
        if (typeof(T) == typeof(bool))
        {
            var set = bytes[0] != 0;
            return Unsafe.As<bool, T>(ref set);
        }
        return IsValid<T>(bytes) ? MemoryMarshal.Read<T>(bytes) : Fail<T>();
    }

    /// <summary>Reads an enum value; fails if it is not a defined one.</summary>
    public T ReadEnum<T>() where T : unmanaged, Enum
    {
        var value = Read<T>();
        return Failed || Enum.IsDefined(value) ? value : Fail<T>();
    }

    public string ReadString()
    {
        var size = ReadLength(1);
        var bytes = ReadBytes(PaddedSize(size));
        return Failed ? "" : Decode(bytes[..size]);
    }

    public T[] ReadArray<T>() where T : unmanaged
    {
        var size = ReadLength(Unsafe.SizeOf<T>()) * Unsafe.SizeOf<T>();
        var bytes = ReadBytes(PaddedSize(size));
        if (!Failed && IsValid<T>(bytes))
            return MemoryMarshal.Cast<byte, T>(bytes[..size]).ToArray();
        Failed = true;
        return [];
    }

    /// <summary>Reads an object id and returns this peer's copy, or null if it has none.</summary>
    public NetworkObject? ReadObject() => runner?.Find(Read<uint>());

    /// <summary>Reads an object id and returns that object's behaviour of the given type, or null.</summary>
    public T? ReadBehaviour<T>() where T : NetworkBehaviour => ReadObject()?.GetBehaviour<T>();

    internal byte ReadByte()
    {
        var bytes = ReadBytes(1);
        return Failed ? (byte)0 : bytes[0];
    }

    internal ulong ReadVarInt()
    {
        var value = 0ul;
        for (var shift = 0; shift < 64; shift += 7)
        {
            var part = ReadByte();
            value |= (ulong)(part & 0x7F) << shift;
            if (part < 0x80)
                return value;
        }
        return Fail<ulong>();
    }

    /// <summary>Fails if the value exceeds <paramref name="max"/>.</summary>
    internal int ReadVarInt(int max)
    {
        var value = ReadVarInt();
        return value <= (ulong)max ? (int)value : Fail<int>();
    }

    internal uint ReadObjectId()
    {
        var player = (uint)ReadVarInt(Protocol.MaxPlayerId);
        return (uint)ReadVarInt(int.MaxValue >> Protocol.PlayerIdBits - 1) << Protocol.PlayerIdBits | player;
    }

    internal string ReadCompactString(int maxBytes)
    {
        var bytes = ReadBytes(ReadVarInt(maxBytes));
        return Failed ? "" : Decode(bytes);
    }

    internal string ReadUserId() => Convert.ToHexStringLower(ReadBytes(Identity.IdSize));

    internal ReadOnlySpan<byte> ReadBytes(int size)
    {
        if (Failed || (uint)size > (uint)remaining.Length)
        {
            Failed = true;
            return default;
        }
        var bytes = remaining[..size];
        remaining = remaining[size..];
        return bytes;
    }

    /// <summary>Reads the next message of a batch. Returns false at the end or on an error.</summary>
    internal bool TryReadMessage(out MessageKind kind, out WireReader body)
    {
        kind = default;
        body = default;
        if (remaining.IsEmpty)
            return false;
        var header = ReadBytes(Protocol.LengthPrefixSize);
        var bytes = Failed ? default : ReadBytes(header[0] | header[1] << 8 | header[2] << 16);
        if (Failed || bytes.IsEmpty)
        {
            Failed = true;
            return false;
        }
        kind = (MessageKind)bytes[0];
        body = new WireReader(bytes[1..], runner);
        return true;
    }

    /// <summary>Reads the length prefix of a string or array; fails if the items don't fit in the remaining bytes.</summary>
    int ReadLength(int itemSize)
    {
        var count = Read<int>();
        return (uint)count <= (uint)(remaining.Length / itemSize) ? count : Fail<int>();
    }

    /// <summary>Rejects invalid UTF-8, whose replacement characters would triple in size when the string is written again.</summary>
    string Decode(ReadOnlySpan<byte> bytes)
    {
        Failed |= !Utf8.IsValid(bytes);
        return Failed ? "" : Encoding.UTF8.GetString(bytes);
    }

    T Fail<T>() where T : unmanaged
    {
        Failed = true;
        return default;
    }

    /// <summary>Rejects invalid bools, and NaN or infinite floats, which would propagate through every calculation.</summary>
    static bool IsValid<T>(ReadOnlySpan<byte> bytes) where T : unmanaged
    {
        if (typeof(T) == typeof(bool))
            return !bytes.ContainsAnyExceptInRange((byte)0, (byte)1);
        foreach (var offset in FloatLayout<T>.Offsets)
            for (var i = offset; i <= bytes.Length - sizeof(float); i += Unsafe.SizeOf<T>())
                if (!float.IsFinite(MemoryMarshal.Read<float>(bytes[i..])))
                    return false;
        return true;
    }

    static int PaddedSize(int size) => (size + 3) & ~3;
}
