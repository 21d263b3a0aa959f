using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// Serializes messages into a reusable buffer. Values are padded to 32-bit words, so that the size of a
/// remote call follows from its signature; message headers use compact encodings.
/// </summary>
public sealed class WireWriter
{
    const int InitialCapacity = 1024;

    byte[] buffer = new byte[InitialCapacity];

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, Length);

    /// <summary>Writes a value padded to whole words; a bool takes one word.</summary>
    public void Write<T>(T value) where T : unmanaged
    {
        var size = Unsafe.SizeOf<T>();
        var destination = Reserve(PaddedSize(size));
        destination[size..].Clear();
        MemoryMarshal.Write(destination, in value);
    }

    /// <summary>Writes a length-prefixed UTF-8 string; null is written as empty.</summary>
    public void Write(string? text)
    {
        var size = Encoding.UTF8.GetByteCount(text ?? "");
        Write(size);
        var destination = Reserve(PaddedSize(size));
        destination[size..].Clear();
        Encoding.UTF8.GetBytes(text, destination);
    }

    /// <summary>Writes a length-prefixed array; null is written as empty.</summary>
    public void Write<T>(T[]? values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values.AsSpan());
        Write(values?.Length ?? 0);
        var destination = Reserve(PaddedSize(bytes.Length));
        destination[bytes.Length..].Clear();
        bytes.CopyTo(destination);
    }

    /// <summary>A reference to a networked object, which every peer resolves to its own copy.</summary>
    public void Write(NetworkObject? target) => Write(target?.Id ?? 0);

    public void Write(NetworkBehaviour? target) => Write(target?.Object);

    internal void Clear() => Length = 0;

    /// <summary>Clears the writer and frees its buffer if a burst has grown it beyond <paramref name="maxCapacity"/> bytes.</summary>
    internal void Reset(int maxCapacity)
    {
        Length = 0;
        if (buffer.Length > maxCapacity)
            buffer = new byte[InitialCapacity];
    }

    internal void Truncate(int length) => Length = length;

    internal void RemoveStart(int count)
    {
        Written[count..].CopyTo(buffer);
        Length -= count;
    }

    internal void WriteByte(byte value) => Reserve(1)[0] = value;

    internal void SetByte(int offset, byte value) => buffer[offset] = value;

    internal void WriteBytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Reserve(bytes.Length));

    /// <summary>Writes a variable-length integer, 7 bits per byte.</summary>
    internal void WriteVarInt(ulong value)
    {
        for (; value > 0x7F; value >>= 7)
            WriteByte((byte)(value | 0x80));
        WriteByte((byte)value);
    }

    internal void WriteVarInt(int value) => WriteVarInt((uint)value);

    /// <summary>Writes the player id and the serial number as separate varints, since both are usually small.</summary>
    internal void WriteObjectId(uint id)
    {
        WriteVarInt(id & Protocol.MaxPlayerId);
        WriteVarInt(id >> Protocol.PlayerIdBits);
    }

    internal void WriteUserId(string id) => WriteBytes(Convert.FromHexString(id));

    internal void WriteCompactString(string text)
    {
        var size = Encoding.UTF8.GetByteCount(text);
        WriteVarInt(size);
        Encoding.UTF8.GetBytes(text, Reserve(size));
    }

    /// <summary>Reserves the length prefix and writes the kind. Pass the result to <see cref="EndMessage"/>, which fills in the length.</summary>
    internal int BeginMessage(MessageKind kind)
    {
        var start = Length;
        Reserve(Protocol.LengthPrefixSize);
        WriteByte((byte)kind);
        return start;
    }

    internal void EndMessage(int start)
    {
        var size = Length - start - Protocol.LengthPrefixSize;
        buffer[start] = (byte)size;
        buffer[start + 1] = (byte)(size >> 8);
        buffer[start + 2] = (byte)(size >> 16);
    }

    Span<byte> Reserve(int size)
    {
        if (Length + size > buffer.Length)
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, Length + size));
        Length += size;
        return buffer.AsSpan(Length - size, size);
    }

    static int PaddedSize(int size) => (size + 3) & ~3;
}
