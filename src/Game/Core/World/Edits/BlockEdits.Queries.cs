namespace Tamberlyn.Game;

public sealed partial class BlockEdits
{
    /// <summary>Null if the cell has never been changed.</summary>
    internal BlockChange? GetRecordedChange(Vector3Int cell)
    {
        var index = BlockUtil.GetIndexByWorldPosition(cell);
        byte state;
        lock (rotations)
            state = rotations.GetValueOrDefault(index);
        lock (blocks)
            return blocks.TryGetValue(index, out var blockId) ? new BlockChange(cell, state, blockId) : null;
    }

    /// <summary>Whether nobody has changed anything within that many blocks of the cell along each axis.</summary>
    internal bool IsUntouched(Vector3Int cell, Vector3Int reach) => new CellBox(cell - reach, cell + reach).All(near => GetRecordedChange(near) is null);

    /// <summary>The changed cells that now hold one of these blocks.</summary>
    internal List<Vector3Int> FindChangedCells(int[] blockIds)
    {
        var cells = new List<Vector3Int>();
        lock (blocks)
            foreach (var (index, blockId) in blocks)
                if (blockIds.Contains(blockId))
                    cells.Add(BlockUtil.GetWorldPositionByIndex(index));
        return cells;
    }

    /// <summary>How many of these blocks players have placed or built, and not removed.</summary>
    internal int CountPlacedBlocks(int[] blockIds)
    {
        lock (changedDuringPlayBlocks)
            return changedDuringPlayBlocks.Values.Count(blockId => blockIds.Contains(blockId));
    }

    /// <summary>Whether the cell holds a block that has been placed or built since the world was created.</summary>
    internal bool IsPlaced(Vector3Int cell)
    {
        lock (changedDuringPlayBlocks)
            return changedDuringPlayBlocks.TryGetValue(BlockUtil.GetIndexByWorldPosition(cell), out var blockId) && BlockUtil.IsNotAir(blockId);
    }

    /// <summary>All such cells in the box.</summary>
    internal List<Vector3Int> FindPlacedCells(CellBox box)
    {
        var cells = new List<Vector3Int>();
        // Indices grow with x first, so most other cells need not be converted.
        var (first, last) = (BlockUtil.GetIndexByWorldPosition(box.Min), BlockUtil.GetIndexByWorldPosition(box.Max));
        lock (changedDuringPlayBlocks)
            foreach (var (index, blockId) in changedDuringPlayBlocks)
                if (index >= first && index <= last && BlockUtil.IsNotAir(blockId) && BlockUtil.GetWorldPositionByIndex(index) is var cell && box.Contains(cell))
                    cells.Add(cell);
        return cells;
    }

    /// <summary>
    /// The cell's block, also where the chunk is not generated yet: there it is the recorded edit, or else the natural ground without caves
    /// and with no structures but the portals. Needs the height map.
    /// </summary>
    public override ushort GetExpectedBlock(Vector3Int cell)
    {
        var chunk = ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z);
        if (chunk is { isWasAnyBlockLoadedOnce: false })
            lock (blocks)
                if (blocks.TryGetValue(BlockUtil.GetIndexByWorldPosition(cell), out var edit))
                    return edit;
        if (chunk is { isFilledBlockData: false } && VillageSystemStandard.Instance?.villageSystem.FindPortalBlock(cell) is { } planned)
            return planned;
        if (chunk is { isFilledBlockData: false } && BlockProvider.FindLayer(cell.Y, PerlinNoise.GetHeightMap(cell.X, cell.Z), sandWidth: 0)?.blockData is { } ground)
            return (ushort)ground.id;
        return BlockProvider.Get(cell);
    }

    /// <summary>Like <see cref="GetExpectedBlock"/>, with the cell's state.</summary>
    internal (ushort Block, byte State) GetExpectedCell(Vector3Int cell) =>
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasAnyBlockLoadedOnce: false } && GetRecordedChange(cell) is { } edit
            ? (edit.Block, edit.State)
            : (GetExpectedBlock(cell), BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue));
}
