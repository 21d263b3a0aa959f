/*
 * Passes reads and writes of bytes, numbers and strings on a FileStream straight to BinHelper and
 * holds no state of its own. Each method that takes a WriteType sends it through Same first, since
 * BinHelper declares a separate enum of that name. Streams, values and counts go on unchanged, and
 * errors from BinHelper reach the caller as they are.
 */
namespace Tamberlyn.Game;

/// <summary>Forwards to <see cref="BinHelper"/>.</summary>
public static class BinaryUtil
{
    /// <summary>
    /// The numbers 0, 1 and 2 that follow from this order are what reaches BinHelper, so members
    /// may be moved or inserted only together with the same change in BinHelper.WriteType.
    /// </summary>
    public enum WriteType { FromBeginning, Continue, Append }

    public static void SetupPos(FileStream file, WriteType type) => BinHelper.SetupPos(file, Same(type));

    public static void WriteFileByteArray(FileStream file, byte[] bytes, WriteType type) => BinHelper.WriteFileByteArray(file, bytes, Same(type));

    public static byte[] ReadFileByteArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileByteArray(file, count, Same(type));

    public static void WriteFileInt(FileStream file, int value, WriteType type) => BinHelper.WriteFileInt(file, value, Same(type));

    public static int ReadFileInt(FileStream file, WriteType type) => BinHelper.ReadFileInt(file, Same(type));

    public static void WriteFileIntArray(FileStream file, int[] values, WriteType type) => BinHelper.WriteFileIntArray(file, values, Same(type));

    public static int[] ReadFileIntArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileIntArray(file, count, Same(type));

    public static void WirteFileFloat(FileStream file, float value, WriteType type) => BinHelper.WirteFileFloat(file, value, Same(type));

    public static float ReadFileFloat(FileStream file, WriteType type) => BinHelper.ReadFileFloat(file, Same(type));

    public static void WriteFileFloatArray(FileStream file, float[] values, WriteType type) => BinHelper.WriteFileFloatArray(file, values, Same(type));

    public static float[] ReadFileFloatArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileFloatArray(file, count, Same(type));

    public static void WriteFileString(FileStream file, string text, WriteType type) => BinHelper.WriteFileString(file, text, Same(type));

    public static string ReadFileString(FileStream file, int count, WriteType type) => BinHelper.ReadFileString(file, count, Same(type));

    public static byte[] IntToByteArray(int value) => BinHelper.IntToByteArray(value);

    /// <summary>
    /// Converts by number, not by name, and without a range check: Continue goes over as 1.
    /// </summary>
    static BinHelper.WriteType Same(WriteType type) => (BinHelper.WriteType)type;
}
