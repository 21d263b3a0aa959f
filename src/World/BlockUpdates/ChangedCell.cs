namespace Tamberlyn.World;

/// <summary>An applied block change, with the cell's previous block and state.</summary>
readonly record struct ChangedCell(Chunk Chunk, BlockChange Change, ushort OldId, byte OldState)
{
    public Vector3Int Position => Change.Position;

    public Vector3Int Local => new(Position.X & 15, Position.Y & 15, Position.Z & 15);

    public BlockData Block => BlockDataBase.Get(Change.Block)!;

    public BlockData? OldBlock => BlockDataBase.Get(OldId);

    /// <summary>Whether the block is another one, and not only its state.</summary>
    public bool IsReplaced => OldId != Change.Block;
}
