/*
 * Walks a block of serialized bytes with one cursor, Position, which reads and skips move forward
 * and which callers such as RecordIndex can set back. Fixed-width values go through Take, while
 * strings carry a length of variable size and chars are UTF-8, so both must be decoded to find
 * their end. A skip has to advance exactly as far as the matching read, or the records after it
 * are misread.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Runtime.Serialization;
using System.Text;

namespace Tamberlyn.Common;

/// <summary>Reads the format's numbers and strings. Reading past the end throws.</summary>
sealed class RecordBytes(ReadOnlyMemory<byte> data)
{
    // A world's changed blocks are millions of boxed values with few distinct ones.
    static readonly object[] byteBoxes = [.. Enumerable.Range(0, 256).Select(static value => (object)(byte)value)];
    /// <summary>
    /// Shares the boxes of 0 to 1023; ReadPrimitive boxes larger values anew.
    /// </summary>
    static readonly object[] ushortBoxes = [.. Enumerable.Range(0, 1024).Select(static value => (object)(ushort)value)];

    public int Position { get; set; }

    public byte PeekByte() => data.Span[Position];

    public byte ReadByte() => data.Span[Position++];

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    /// <summary>A length or a number of elements.</summary>
    public int ReadCount() => ReadInt32() is >= 0 and var count ? count : throw new SerializationException("A count is negative");

    public string ReadString() => Encoding.UTF8.GetString(Take(ReadStringLength()));

    public void SkipString() => Take(ReadStringLength());

    /// <summary>
    /// Slice throws on a negative or too large count before Position moves. The result is a view of
    /// the data, not a copy.
    /// </summary>
    public ReadOnlySpan<byte> Take(int count)
    {
        var taken = data.Span.Slice(Position, count);
        Position += count;
        return taken;
    }

    /// <summary>
    /// Boxes each value as its own type, so a caller has to unbox to exactly the type that the kind
    /// names.
    /// </summary>
    public object ReadPrimitive(PrimitiveKind kind) => kind switch
    {
        PrimitiveKind.Bool => ReadByte() != 0,
        PrimitiveKind.Byte => byteBoxes[ReadByte()],
        PrimitiveKind.Char => ReadChar(),
        PrimitiveKind.Double => BinaryPrimitives.ReadDoubleLittleEndian(Take(8)),
        PrimitiveKind.Int16 => BinaryPrimitives.ReadInt16LittleEndian(Take(2)),
        PrimitiveKind.Int32 => ReadInt32(),
        PrimitiveKind.Int64 => BinaryPrimitives.ReadInt64LittleEndian(Take(8)),
        PrimitiveKind.SByte => (sbyte)ReadByte(),
        PrimitiveKind.Single => BinaryPrimitives.ReadSingleLittleEndian(Take(4)),
        PrimitiveKind.UInt16 => BinaryPrimitives.ReadUInt16LittleEndian(Take(2)) is var value && value < ushortBoxes.Length ? ushortBoxes[value] : value,
        PrimitiveKind.UInt32 => BinaryPrimitives.ReadUInt32LittleEndian(Take(4)),
        PrimitiveKind.UInt64 => BinaryPrimitives.ReadUInt64LittleEndian(Take(8)),
        _ => throw Unknown(kind),
    };

    public void SkipPrimitives(PrimitiveKind kind, int count)
    {
        // A char has no fixed width, so each one is decoded. For the other kinds, checked keeps a
        // product such as 8 * 536,870,912 from wrapping to 0 and skipping nothing.
        if (kind == PrimitiveKind.Char)
            for (; count > 0; count--)
                ReadChar();
        else
            Take(checked(GetSize(kind) * count));
    }

    /// <summary>Fills an array of a primitive type.</summary>
    public void ReadAll(Array array, PrimitiveKind kind)
    {
        // Bools are read singly so that any byte but 0 becomes a proper true. The block copy takes
        // its byte count from the array, so the element type must match the kind.
        if (BitConverter.IsLittleEndian && kind is not (PrimitiveKind.Char or PrimitiveKind.Bool))
            Take(Buffer.ByteLength(array)).CopyTo(MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), Buffer.ByteLength(array)));
        else
            for (var i = 0; i < array.Length; i++)
                array.SetValue(ReadPrimitive(kind), i);
    }

    static int GetSize(PrimitiveKind kind) => kind switch
    {
        PrimitiveKind.Bool or PrimitiveKind.Byte or PrimitiveKind.SByte => 1,
        PrimitiveKind.Int16 or PrimitiveKind.UInt16 => 2,
        PrimitiveKind.Int32 or PrimitiveKind.UInt32 or PrimitiveKind.Single => 4,
        PrimitiveKind.Int64 or PrimitiveKind.UInt64 or PrimitiveKind.Double => 8,
        _ => throw Unknown(kind),
    };

    static SerializationException Unknown(PrimitiveKind kind) => new($"The primitive type {kind} is not supported");

    char ReadChar()
    {
        // The bytes E2 82 AC give one char and advance by 3. At the end of the data the length is
        // 0, and a rune above U+FFFF would need two chars, so both throw.
        Rune.DecodeFromUtf8(data.Span[Position..], out var rune, out var length);
        Position += length;
        return length > 0 && rune.IsBmp ? (char)rune.Value : throw new SerializationException("A character is damaged");
    }

    /// <summary>
    /// Each byte holds seven bits, lowest group first, and its high bit says that another follows:
    /// AC 02 gives 44 + (2 &lt;&lt; 7) = 300.
    /// </summary>
    int ReadStringLength()
    {
        var length = 0;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var part = ReadByte();
            length |= (part & 0x7F) << shift;
            if (part < 0x80)
                return length;
        }
        // Reached when the fifth byte, at shift 28, still announces another one.
        throw new SerializationException("The length of a string is damaged");
    }
}
