namespace Tamberlyn.Game;

/// <summary>A guest's change of a block that uses up an item, as the master judges it.</summary>
/// <param name="cell">The changed cell; the main one of a block that fills several.</param>
/// <param name="expectedBlock">What the guest saw there.</param>
/// <param name="items">The ids of the items that it costs and gives.</param>
sealed class ItemUse(Vector3Int cell, ushort expectedBlock, (int Used, int Gained) items)
{
    /// <summary>The changes that belong to this use and are still to come.</summary>
    readonly List<Vector3Int> refusedCells = [];

    bool isDecided;

    public Vector3Int Cell => cell;
    public (int Used, int Gained) Items => items;
    public bool IsRefused { get; private set; }

    /// <summary>Decides on the use when its first change arrives. Returns true if that has just been refused.</summary>
    public bool TryRefuse(BlockChange change)
    {
        if (isDecided || change.Position != cell)
            return false;
        isDecided = true;
        BlockChange[] parts = BlockDataBase.Get(change.Block) is { isPartBlock: true } block ? BlockParts.GetSecondaryParts(cell, change.State, block) : [];
        IsRefused = !IsPossible(change) || Array.Exists(parts, static part => NetworkManager.GetCurrentBlock(part.Position) is { } current && !BlockPlacement.IsReplaceable(current.Block));
        if (IsRefused)
            refusedCells.AddRange([cell, .. parts.Select(static part => part.Position)]);
        return IsRefused;
    }

    /// <summary>Whether the change belongs to a refused use. True only once for each cell, as the player may change it again.</summary>
    public bool TakeRefusal(Vector3Int position) => refusedCells.Remove(position);

    bool IsPossible(BlockChange change)
    {
        // The master may not have generated the chunk yet. Then nobody else has changed the cell either.
        if (NetworkManager.GetCurrentBlock(cell) is not { } current)
            return true;
        var data = BlockDataBase.Get(change.Block);
        // A plant may have gone, or water come or gone, which only matters to buckets and seeds.
        if (current.Block != expectedBlock && !(BlockUtil.IsAir(current.Block) && BlockUtil.IsAir(expectedBlock)))
            return data is { type: BlockType.Solid } && !BlockUtil.IsAir(change.Block) && IsAirOrLiquid(current.Block) && (IsAirOrLiquid(expectedBlock) || BlockPlacement.IsReplaceable(expectedBlock));
        // A second half block completes the first one, but there is no third.
        return current.Block != change.Block || data is not { isCanBeHalf: true } || CellState.IsHalf(current.State);
    }

    static bool IsAirOrLiquid(int block) => BlockUtil.IsAir(block) || BlockDataBase.Get(block) is { type: BlockType.Liquid };
}
