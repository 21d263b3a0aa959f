/*
 * Reads and writes the state byte of a cell through the Rotations property, whose getter unpacks a
 * packed store, so even a read makes the array flat again. Methods with Fast in their name, except
 * GetRotationWXYZFast, index the array directly and need it to exist; the others take a missing
 * array as all zeros or create it first. SetRotation alone looks at the block in the cell and lets
 * Combine choose which bits survive.
 */
namespace Tamberlyn.Game;

/// <summary>
/// The state byte of each cell: bits 0 to 2 the facing, bit 3 a liquid source, half block or opened form,
/// bits 4 to 7 the liquid level or the state of a mechanism.
/// </summary>
public sealed partial class Chunk
{
    /// <summary>
    /// Must not become readonly: CellStore is a mutable struct, and the getter would then unpack a
    /// copy of it.
    /// </summary>
    CellStore<byte> _rotations;

    /// <summary>State of each cell; null when all are 0.</summary>
    public byte[]? Rotations { get => _rotations.Cells; set => _rotations.Cells = value; }

    public bool IsHasRotations => Rotations is { Length: > 0 };

    /// <summary>
    /// The getter runs first, so packed states are unpacked and kept; only a null store gets a new
    /// array.
    /// </summary>
    public void InitRotationArray() => Rotations ??= Memory.GetMemory();

    public byte GetRotationFast7(int x, int y, int z) => GetRotationFastById7(x << 8 ^ y << 4 ^ z);
    public byte GetRotationFastById7(int cell) => (byte)(Rotations![cell] & 7);
    public byte GetRotationFast15(int x, int y, int z) => GetRotationFastById15(x << 8 ^ y << 4 ^ z);
    public byte GetRotationFastById15(int cell) => (byte)(Rotations![cell] & 15);

    public void SetRotationFast(int x, int y, int z, int rotation) => SetRotationFastById(x << 8 ^ y << 4 ^ z, rotation);
    /// <summary>
    /// Replaces the facing alone: rotation 9 on an old 0x58 gives 0x59, as bit 3 comes from the old
    /// byte.
    /// </summary>
    public void SetRotationFastById(int cell, int rotation) => Rotations![cell] = (byte)(Rotations[cell] & ~7 | rotation & 7);

    public byte GetRotationWXYZ(int x, int y, int z) => GetRotationWXYZFast(x << 8 ^ y << 4 ^ z);
    public byte GetRotationWXYZFast(int cell) => (byte)(Read(cell) & 15);

    /// <summary>The high four bits, in their place.</summary>
    public byte GetSpecialRotation(int x, int y, int z) => (byte)(Read(x << 8 ^ y << 4 ^ z) & 0xF0);

    public bool IsWaterSource(int x, int y, int z) => (Read(x << 8 ^ y << 4 ^ z) & 8) != 0;
    public bool IsWaterSourceFast(int x, int y, int z) => IsWaterSourceFastById(x << 8 ^ y << 4 ^ z);
    public bool IsWaterSourceFastById(int cell) => (Rotations![cell] & 8) != 0;

    public void SetWaterSource(int x, int y, int z, bool value)
    {
        // A missing array already reads as no source, so clearing the bit needs no allocation.
        if (Rotations is null && !value)
            return;
        InitRotationArray();
        SetWaterSourceFast(x, y, z, value);
    }

    public void SetWaterSourceFast(int x, int y, int z, bool value) => SetWaterSourceFastById(x << 8 ^ y << 4 ^ z, value);
    public void SetWaterSourceFastById(int cell, bool value) => Rotations![cell] = (byte)(value ? Rotations[cell] | 8 : Rotations[cell] & ~8);

    public byte GetWaterHeight(int x, int y, int z) => (byte)(Read(x << 8 ^ y << 4 ^ z) >> 4);
    public byte GetWaterHeightFast(int x, int y, int z) => GetWaterHeightFastById(x << 8 ^ y << 4 ^ z);
    public byte GetWaterHeightFastById(int cell) => (byte)(Rotations![cell] >> 4);

    public void SetWaterHeight(int x, int y, int z, int value)
    {
        if (!IsHasRotations && value == 0)
            return;
        if (!IsHasRotations)
            Rotations = Memory.GetMemory();
        SetWaterHeightFast(x, y, z, value);
    }

    public void SetWaterHeightFast(int x, int y, int z, int value) => SetWaterHeightFastById(x << 8 ^ y << 4 ^ z, value);
    public void SetWaterHeightFastById(int cell, int value) => Rotations![cell] = (byte)(value << 4 | Rotations[cell] & 15);

    /// <summary>Stores only the state bits that are valid for the rotation mode of the block in the cell.</summary>
    public void SetRotation(int x, int y, int z, byte rotation)
    {
        // One test covers three coordinates: 16, 0 and 3 combine to 19, and a negative one becomes
        // a huge unsigned number.
        if ((uint)(x | y | z) > 15)
            return;
        InitBlockArray();
        InitRotationArray();
        var cell = x << 8 ^ y << 4 ^ z;
        if (BlockDataBase.Get(blocks![cell]) is not { } block)
            return;
        Rotations![cell] = Combine(block, Rotations[cell], rotation);
    }

    static byte Combine(BlockData block, byte old, byte rotation)
    {
        var takesAll = block.isMechanism || block.rotation == BlockRotation.None && block.type == BlockType.Liquid;
        // Has to come before the takesAll test, or a mechanism that can be half would take the new
        // high bits too.
        if (block.rotation == BlockRotation.None && (rotation & 8) != 0 && block.isCanBeHalf)
            return KeepHigh(0x0C);
        if (takesAll)
            return rotation;
        // With XZ, old 0x52 and rotation 0x3D give 0x59: the mask drops bit 2, and the high bits
        // stay old.
        return block.rotation switch
        {
            BlockRotation.Y => KeepHigh(0x0C),
            BlockRotation.XZ => KeepHigh(0x0B),
            BlockRotation.XYZ => KeepHigh(0x0F),
            _ => (byte)(old & 0xF0),
        };

        byte KeepHigh(int mask) => (byte)(rotation & mask | old & 0xF0);
    }

    byte Read(int cell) => Rotations is { Length: > 0 } states ? states[cell] : (byte)0;
}
