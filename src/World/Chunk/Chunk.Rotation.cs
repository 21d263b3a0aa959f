namespace Tamberlyn.World;

/// <summary>
/// The state byte of each cell: bits 0 to 2 the facing, bit 3 a liquid source, half block or opened form,
/// bits 4 to 7 the liquid level or the state of a mechanism.
/// </summary>
public sealed partial class Chunk
{
    CellStore<byte> _rotations;

    /// <summary>State of each cell; null when all are 0.</summary>
    public byte[]? Rotations { get => _rotations.Cells; set => _rotations.Cells = value; }

    public bool IsHasRotations => Rotations is { Length: > 0 };

    public void InitRotationArray() => Rotations ??= Memory.GetMemory();

    public byte GetRotationWXYZ(int x, int y, int z) => GetRotationWXYZFast(x << 8 ^ y << 4 ^ z);
    public byte GetRotationWXYZFast(int cell) => (byte)(Read(cell) & CellState.ShapeMask);

    public void SetWaterHeightFast(int x, int y, int z, int value) => SetWaterHeightFastById(x << 8 ^ y << 4 ^ z, value);
    public void SetWaterHeightFastById(int cell, int value) => Rotations![cell] = CellState.WithLevel(Rotations[cell], value);

    /// <summary>Stores only the state bits that are valid for the rotation mode of the block in the cell.</summary>
    public void SetRotation(int x, int y, int z, byte rotation)
    {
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
        if (block.rotation == BlockRotation.None && CellState.IsHalf(rotation) && block.isCanBeHalf)
            return KeepHigh(CellState.Upper | CellState.Half);
        if (takesAll)
            return rotation;
        return block.rotation switch
        {
            BlockRotation.Y => KeepHigh(CellState.Upper | CellState.Half),
            BlockRotation.XZ => KeepHigh(CellState.QuarterTurnsMask | CellState.Open),
            BlockRotation.XYZ => KeepHigh(CellState.ShapeMask),
            _ => (byte)(old & CellState.LevelMask),
        };

        byte KeepHigh(int mask) => (byte)(rotation & mask | old & CellState.LevelMask);
    }

    byte Read(int cell) => Rotations is { Length: > 0 } states ? states[cell] : (byte)0;
}
