/*
 * Offers the file calls of BinHelper under a separate WriteType enum. Each method that takes a
 * position converts it with ToHelperType and passes its other arguments on unchanged, so seeking,
 * byte layout and zero filling are decided in BinHelper. The only state is the position inside the
 * stream, so calls through both classes can be mixed on one stream.
 */
namespace Tamberlyn.Common;

/// <summary>Forwards to <see cref="BinHelper"/>.</summary>
public static class BinaryUtil
{
    /// <summary>
    /// The members must keep the order of BinHelper.WriteType, because ToHelperType converts by
    /// number: Append is 2 in both. A member inserted in just one of the enums would silently
    /// change where data is written.
    /// </summary>
    public enum WriteType { FromBeginning, Continue, Append }

    public static void SetupPos(FileStream file, WriteType type) => BinHelper.SetupPos(file, ToHelperType(type));

    public static void WriteFileByteArray(FileStream file, byte[] bytes, WriteType type) => BinHelper.WriteFileByteArray(file, bytes, ToHelperType(type));

    public static byte[] ReadFileByteArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileByteArray(file, count, ToHelperType(type));

    public static void WriteFileInt(FileStream file, int value, WriteType type) => BinHelper.WriteFileInt(file, value, ToHelperType(type));

    public static int ReadFileInt(FileStream file, WriteType type) => BinHelper.ReadFileInt(file, ToHelperType(type));

    public static void WriteFileIntArray(FileStream file, int[] values, WriteType type) => BinHelper.WriteFileIntArray(file, values, ToHelperType(type));

    public static int[] ReadFileIntArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileIntArray(file, count, ToHelperType(type));

    public static void WirteFileFloat(FileStream file, float value, WriteType type) => BinHelper.WirteFileFloat(file, value, ToHelperType(type));

    public static float ReadFileFloat(FileStream file, WriteType type) => BinHelper.ReadFileFloat(file, ToHelperType(type));

    public static void WriteFileFloatArray(FileStream file, float[] values, WriteType type) => BinHelper.WriteFileFloatArray(file, values, ToHelperType(type));

    public static float[] ReadFileFloatArray(FileStream file, int count, WriteType type) => BinHelper.ReadFileFloatArray(file, count, ToHelperType(type));

    public static void WriteFileString(FileStream file, string text, WriteType type) => BinHelper.WriteFileString(file, text, ToHelperType(type));

    public static string ReadFileString(FileStream file, int count, WriteType type) => BinHelper.ReadFileString(file, count, ToHelperType(type));

    public static byte[] IntToByteArray(int value) => BinHelper.IntToByteArray(value);

    /// <summary>
    /// An enum cast isn't range-checked. An undefined value passes through, and SetupPos then
    /// leaves the position alone, as for Continue.
    /// </summary>
    static BinHelper.WriteType ToHelperType(WriteType type) => (BinHelper.WriteType)type;
}
