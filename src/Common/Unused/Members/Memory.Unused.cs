/*
 * Rents and returns pooled arrays, leaving the locking to Rent and Return.
 */
namespace Tamberlyn.Common;

public static partial class Memory
{
    public static void GetMemory(out byte[] memory) => memory = GetMemory();

    public static short[] GetShortMemory() => Rent(_FreeShortBuffer);

    public static void GetShortMemory(out short[] memory) => memory = GetShortMemory();

    /// <summary>
    /// The contents are kept, unlike in ClearAndReturn. Null arrays and arrays not BufferSize long
    /// are dropped.
    /// </summary>
    public static void FreeMemory(byte[]? memory) => Return(_FreeBuffer, memory);

    public static void FreeShortMemory(short[]? memory) => Return(_FreeShortBuffer, memory);
}
