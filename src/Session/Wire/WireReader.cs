using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// Deserializes untrusted data. Every length is checked against the remaining bytes before anything is allocated.
/// After the first error, <see cref="Failed"/> stays set and all reads return default values.
/// </summary>
public ref struct WireReader
{
    readonly Runner? runner;
    ReadOnlySpan<byte> rest;

    internal WireReader(ReadOnlySpan<byte> bytes, Runner? runner = null)
    {
        rest = bytes;
        this.runner = runner;
    }

    public bool Failed { get; private set; }

    internal readonly ReadOnlySpan<byte> Rest => rest;

    /// <summary>True if all bytes were read without an error.</summary>
    public readonly bool IsComplete => !Failed && rest.IsEmpty;

    public T Read<T>() where T : unmanaged
    {
        var bytes = Take(Padded(Unsafe.SizeOf<T>()));
        if (Failed)
            return default;
        if (typeof(T) == typeof(bool))
        {
            var set = bytes[0] != 0;
            return Unsafe.As<bool, T>(ref set);
        }
        return IsSound<T>(bytes) ? MemoryMarshal.Read<T>(bytes) : Fail<T>();
    }

    /// <summary>Reads an enum value; fails if it is not a defined one.</summary>
    public T ReadEnum<T>() where T : unmanaged, Enum
    {
        var value = Read<T>();
        return Failed || Enum.IsDefined(value) ? value : Fail<T>();
    }

    public string ReadText()
    {
        var size = Length(1);
        var bytes = Take(Padded(size));
        return Failed ? "" : Encoding.UTF8.GetString(bytes[..size]);
    }

    public T[] ReadArray<T>() where T : unmanaged
    {
        var size = Length(Unsafe.SizeOf<T>()) * Unsafe.SizeOf<T>();
        var bytes = Take(Padded(size));
        if (!Failed && IsSound<T>(bytes))
            return MemoryMarshal.Cast<byte, T>(bytes[..size]).ToArray();
        Failed = true;
        return [];
    }

    /// <summary>Reads an object id and returns this peer's copy, or null if it has none.</summary>
    public NetworkObject? ReadObject() => runner?.Find(Read<uint>());

    /// <summary>Reads an object id and returns that object's behaviour of the given type, or null.</summary>
    public T? ReadBehaviour<T>() where T : NetworkBehaviour => ReadObject()?.Behaviour<T>();

    internal byte Byte()
    {
        var bytes = Take(1);
        return Failed ? (byte)0 : bytes[0];
    }

    internal ulong Number()
    {
        var value = 0ul;
        for (var shift = 0; shift < 64; shift += 7)
        {
            var part = Byte();
            value |= (ulong)(part & 0x7F) << shift;
            if (part < 0x80)
                return value;
        }
        return Fail<ulong>();
    }

    /// <summary>Fails if the value exceeds <paramref name="max"/>.</summary>
    internal int Number(int most)
    {
        var value = Number();
        return value <= (ulong)most ? (int)value : Fail<int>();
    }

    internal uint ObjectId()
    {
        var player = (uint)Number(Protocol.LastPlayer);
        return (uint)Number(int.MaxValue >> Protocol.PlayerBits - 1) << Protocol.PlayerBits | player;
    }

    internal string Text(int mostBytes)
    {
        var bytes = Take(Number(mostBytes));
        return Failed ? "" : Encoding.UTF8.GetString(bytes);
    }

    internal ReadOnlySpan<byte> Take(int size)
    {
        if (Failed || (uint)size > (uint)rest.Length)
        {
            Failed = true;
            return default;
        }
        var bytes = rest[..size];
        rest = rest[size..];
        return bytes;
    }

    /// <summary>Reads the next message of a batch. Returns false at the end or on an error.</summary>
    internal bool Next(out MessageKind kind, out WireReader body)
    {
        kind = default;
        body = default;
        if (rest.IsEmpty)
            return false;
        var head = Take(Protocol.LengthSize);
        var bytes = Failed ? default : Take(head[0] | head[1] << 8 | head[2] << 16);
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
    int Length(int itemSize)
    {
        var count = Read<int>();
        return (uint)count <= (uint)(rest.Length / itemSize) ? count : Fail<int>();
    }

    T Fail<T>() where T : unmanaged
    {
        Failed = true;
        return default;
    }

    /// <summary>Rejects invalid bools, and NaN or infinite floats, which would propagate through every calculation.</summary>
    static bool IsSound<T>(ReadOnlySpan<byte> bytes) where T : unmanaged
    {
        if (typeof(T) == typeof(bool))
            return !bytes.ContainsAnyExceptInRange((byte)0, (byte)1);
        if (typeof(T) != typeof(float) && typeof(T) != typeof(Vector2) && typeof(T) != typeof(Vector3) && typeof(T) != typeof(Quaternion))
            return true;
        foreach (var part in MemoryMarshal.Cast<byte, float>(bytes))
            if (!float.IsFinite(part))
                return false;
        return true;
    }

    static int Padded(int size) => (size + 3) & ~3;
}
