/*
 * Defines the numeric codes of the record format and writes single values and whole arrays as
 * bytes. Find maps a .NET type to its code, Write emits a value without its code, and WriteAll
 * does the same for an array. RecordBytes reads the same encoding, so a change to a code or width
 * has to be made on both sides.
 */
using System.Runtime.InteropServices;

namespace Tamberlyn.Common;

enum RecordKind : byte
{
    Header = 0, ClassWithId = 1, SystemClass = 4, Class = 5, String = 6, Array = 7, TypedPrimitive = 8, Reference = 9, Null = 10, End = 11,
    Library = 12, FewNulls = 13, ManyNulls = 14, PrimitiveArray = 15, ObjectArray = 16, StringArray = 17,
}

/// <summary>
/// The values count up from 0 in this order and are cast straight from bytes in the data, so
/// inserting or moving a member changes how existing data is read.
/// </summary>
enum MemberKind : byte { Primitive, String, Object, SystemClass, Class, ObjectArray, StringArray, PrimitiveArray }

enum PrimitiveKind : byte
{
    Bool = 1, Byte = 2, Char = 3, Double = 6, Int16 = 7, Int32 = 8, Int64 = 9, SByte = 10, Single = 11, UInt16 = 14, UInt32 = 15, UInt64 = 16,
}

/// <summary>Writes the format's primitive types, little-endian.</summary>
static class Primitive
{
    static readonly Dictionary<Type, PrimitiveKind> kinds = new()
    {
        [typeof(bool)] = PrimitiveKind.Bool, [typeof(byte)] = PrimitiveKind.Byte, [typeof(char)] = PrimitiveKind.Char,
        [typeof(double)] = PrimitiveKind.Double, [typeof(short)] = PrimitiveKind.Int16, [typeof(int)] = PrimitiveKind.Int32,
        [typeof(long)] = PrimitiveKind.Int64, [typeof(sbyte)] = PrimitiveKind.SByte, [typeof(float)] = PrimitiveKind.Single,
        [typeof(ushort)] = PrimitiveKind.UInt16, [typeof(uint)] = PrimitiveKind.UInt32, [typeof(ulong)] = PrimitiveKind.UInt64,
    };

    /// <summary>
    /// Matches the exact type: an enum or a nullable type gives null even if its underlying type is
    /// listed.
    /// </summary>
    public static PrimitiveKind? Find(Type type) => kinds.TryGetValue(type, out var kind) ? kind : null;

    public static void Write(BinaryWriter writer, object value)
    {
        switch (value)
        {
            case bool b: writer.Write(b); break;
            case byte b: writer.Write(b); break;
            case char c: writer.Write(c); break;
            case double d: writer.Write(d); break;
            case short s: writer.Write(s); break;
            case int i: writer.Write(i); break;
            case long l: writer.Write(l); break;
            case sbyte s: writer.Write(s); break;
            case float f: writer.Write(f); break;
            case ushort u: writer.Write(u); break;
            case uint u: writer.Write(u); break;
            case ulong u: writer.Write(u); break;
            // A boxed enum ends up here too, because type patterns don't unwrap it to its number.
            default: throw new NotSupportedException($"{value.GetType().Name} is not a primitive type");
        }
    }

    public static void WriteAll(BinaryWriter writer, Array array)
    {
        // Chars go first because they are written in the writer's encoding, not as two raw bytes
        // each. Other arrays are copied from memory if that is already little-endian: an int[3] is
        // one write of 12 bytes.
        if (array is char[] chars)
            writer.Write(chars);
        else if (BitConverter.IsLittleEndian && array.Length > 0)
            writer.Write(MemoryMarshal.CreateReadOnlySpan(ref MemoryMarshal.GetArrayDataReference(array), Buffer.ByteLength(array)));
        else
            foreach (var value in array)
                Write(writer, value);
    }
}
