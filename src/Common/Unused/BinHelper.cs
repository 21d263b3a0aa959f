/*
 * Converts numbers and strings to bytes and moves them through a FileStream that the caller opens
 * and keeps. The typed writers all end in WriteFileByteArray, and the typed readers ask
 * ReadFileByteArray for the count times the element size, then reinterpret the result. Both of
 * those call SetupPos before the transfer, so a record of several fields is handled by passing
 * FromBeginning for the first field and Continue for the rest.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Tamberlyn.Common;

/// <summary>Reads and writes raw little-endian numbers and UTF-16 strings in a file. Strings have no length prefix; the caller must know the length.</summary>
public static class BinHelper
{
    public enum WriteType { FromBeginning, Continue, Append }

    public enum ByteOrder { Little, Big }

    /// <summary>
    /// Continue matches neither branch, so the transfer starts wherever the previous one left the
    /// stream.
    /// </summary>
    public static void SetupPos(FileStream file, WriteType type)
    {
        if (type == WriteType.FromBeginning)
            file.Seek(0, SeekOrigin.Begin);
        else if (type == WriteType.Append)
            file.Seek(0, SeekOrigin.End);
    }

    public static void WriteFileByteArray(FileStream file, byte[] bytes, WriteType type)
    {
        SetupPos(file, type);
        file.Write(bytes);
    }

    /// <summary>Bytes past the end of the file are zero.</summary>
    public static byte[] ReadFileByteArray(FileStream file, int count, WriteType type)
    {
        SetupPos(file, type);
        var bytes = new byte[count];
        // ReadAtLeast repeats short reads until count bytes have arrived or the file ends. Without
        // the throw, the tail of the new array stays zero, so ReadFileInt at the end of a file
        // returns 0.
        file.ReadAtLeast(bytes, count, throwOnEndOfStream: false);
        return bytes;
    }

    public static void WriteFileInt(FileStream file, int value, WriteType type) => WriteFileByteArray(file, IntToByteArray(value), type);

    public static int ReadFileInt(FileStream file, WriteType type) => BinaryPrimitives.ReadInt32LittleEndian(ReadFileByteArray(file, 4, type));

    public static void WriteFileIntArray(FileStream file, int[] values, WriteType type) => WriteFileByteArray(file, Bytes<int>(values), type);

    public static int[] ReadFileIntArray(FileStream file, int count, WriteType type) => Values<int>(ReadFileByteArray(file, count * 4, type));

    public static void WirteFileFloat(FileStream file, float value, WriteType type) => WriteFileFloatArray(file, [value], type);

    public static float ReadFileFloat(FileStream file, WriteType type) => ReadFileFloatArray(file, 1, type)[0];

    public static void WriteFileFloatArray(FileStream file, float[] values, WriteType type) => WriteFileByteArray(file, Bytes<float>(values), type);

    public static float[] ReadFileFloatArray(FileStream file, int count, WriteType type) => Values<float>(ReadFileByteArray(file, count * 4, type));

    public static void WriteFileString(FileStream file, string text, WriteType type) => WriteFileByteArray(file, Bytes<char>(text), type);

    /// <summary>
    /// The count is in UTF-16 units, not bytes: 5 reads 10 bytes. Units past the end of the file
    /// become '\0' characters in the result.
    /// </summary>
    public static string ReadFileString(FileStream file, int count, WriteType type) => new(Values<char>(ReadFileByteArray(file, count * 2, type)));

    public static byte[] IntToByteArray(int value)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        return bytes;
    }

    /// <summary>The bytes of an integer, float or char.</summary>
    public static byte[] ToByteArray<T>(T value, ByteOrder order) where T : struct
    {
        // For the int 1 this gives 01 00 00 00, which Big reverses to 00 00 00 01.
        var bytes = Bytes<T>([value]);
        if (order == ByteOrder.Big)
            Array.Reverse(bytes);
        return bytes;
    }

    // All supported platforms are little-endian.
    static byte[] Bytes<T>(ReadOnlySpan<T> values) where T : struct => MemoryMarshal.AsBytes(values).ToArray();

    /// <summary>
    /// ToArray copies, so the result doesn't share memory with the bytes. Cast ignores trailing
    /// bytes that don't fill an element.
    /// </summary>
    static T[] Values<T>(byte[] bytes) where T : struct => MemoryMarshal.Cast<byte, T>(bytes).ToArray();
}
