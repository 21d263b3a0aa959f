namespace Tamberlyn.World;

/// <summary>The contents of a cell: its block id, the low four bits of its state, and its light byte.</summary>
readonly record struct CellSample(ushort Id, byte State, byte Light)
{
    /// <summary>A cell of a chunk that has no blocks yet.</summary>
    public static CellSample Missing => new(BlockDataBase.EmptyID, byte.MaxValue, 0);

    public bool IsMissing => State == byte.MaxValue;

    /// <summary>Undefined ids read as air, so that the faces next to them are drawn.</summary>
    public BlockData Block => (Id < BlockDataBase.blockDb.Length ? BlockDataBase.blockDb[Id] : null) ?? BlockDataBase.blockDb[BlockDataBase.AirID]!;

    public bool IsHalf => CellState.IsHalf(State) && Block.isCanBeHalf;
}

/// <summary>One face of a block, with the cell in front of it. X, Y and Z are the block's position in the chunk, from -1 to 16.</summary>
readonly record struct CellFace(CellSample Own, CellSample Front, sbyte X, sbyte Y, sbyte Z, byte Side)
{
    public Vector3Int Position => new(X, Y, Z);

    /// <summary>False for a block of a neighboring chunk.</summary>
    public bool IsInChunk => (uint)X < 16 && (uint)Y < 16 && (uint)Z < 16;

    public bool IsTop => Side == (int)Face.BlockSide.Top;

    public bool IsPending(int pendingSides) => (pendingSides >> Side & 1) != 0;
}
