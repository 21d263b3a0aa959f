using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// Reads what another peer wrote. Nothing in it is trusted: every length is checked against what is left before memory is taken,
/// and after the first fault all further reads give defaults and <see cref="Failed"/> stays set.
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

    /// <summary>Everything was read and nothing was wrong.</summary>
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

    /// <summary>A value of an enumeration, which must be a declared one.</summary>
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

    /// <summary>This peer's copy of the object that is meant, or null when it has none.</summary>
    public NetworkObject? ReadObject() => runner?.Find(Read<uint>());

    /// <summary>The behaviour of that type on the object that is meant, or null.</summary>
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

    /// <summary>A number with an upper bound.</summary>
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

    /// <summary>Cuts the next message off a batch. False at its end and at a fault.</summary>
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

    /// <summary>The length word of a text or an array whose items must fit into the rest.</summary>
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

    /// <summary>An infinite or undefined coordinate would spread into everything that is computed from it.</summary>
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
