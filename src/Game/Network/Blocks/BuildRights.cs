namespace Tamberlyn.Game;

/// <summary>Which blocks guests may write, and what they may still change where building is forbidden.</summary>
static class BuildRights
{
    const int Unbreakable = 1_000_000;

    /// <summary>Half of what the session layer can send to a joining player.</summary>
    const int MaxChangedCells = 4_000_000;

    /// <summary>Whether guests may neither build nor plant nor hatch anything there.</summary>
    public static bool IsProtected(Vector3Int cell) => WorldEntity.Instance is { modeData.noBuilding: true } || WorldEntity.IsInsideAdventureArea(cell);

    /// <summary>Operating doors and switches, and setting off a tripwire.</summary>
    public static bool IsAllowedWithoutBuilding(BlockChange change)
    {
        var (cell, state, newId) = change;
        if (BlockDataBase.Get(BlockProvider.Get(cell)) is not { } old)
            return false;
        if (newId == old.id)
            return IsOperable(old) && CellState.GetFacing(state) == BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, CellState.FacingMask);
        return newId == BlockDataBase.AirID && old.id == BlockDataBase.WireTrapID;
    }

    /// <summary>
    /// Whether a guest who is no administrator may write the block. Blocks that no tool can break, which no inventory offers, could wall others in, and stay.
    /// </summary>
    public static bool IsAllowedForGuests(BlockChange change) =>
        !IsUnbreakable(change.Block) && WorldEntity.Instance!.Edits.GetExpectedBlock(change.Position) is var old && !IsUnbreakable(old) && !TakesDrops(change, old) && CanRemember(change.Position);

    /// <summary>Everybody who joins downloads the changed cells, so guests can't cause any number of them.</summary>
    public static bool CanRemember(Vector3Int cell) =>
        WorldEntity.Instance is not { } world || world.Edits.ChangedCellCount < MaxChangedCells || world.Edits.GetRecordedChange(cell) is not null;

    /// <summary>Blocks that destroy others, hurt players or carry them away, and the wires to them. No building has them, so whoever places one stands nearby.</summary>
    public static bool IsPlacedByHand(int block) => BlockDataBase.Instance is var blocks
        && (IsDynamite(block) || block == blocks.lava.id || block == blocks.fire.id
            || block == blocks.spikeTrap.id || block == blocks.arrowTrap.id || block == BlockDataBase.PortalID
            || block == BlockDataBase.WireID || BlockDataBase.Get(block) is { isTrigger: true });

    /// <summary>The change as it is kept if a guest makes it. Burning dynamite would have no fuse, and explode under a later master.</summary>
    public static BlockChange AsGuest(BlockChange change) =>
        IsDynamite(change.Block) ? new(change.Position, (byte)(change.State & ~CellState.LevelMask | CellState.GuestMade), BlockDataBase.DynamiteID)
        // A higher level would flow farther.
        : BlockDataBase.Get(change.Block) is { type: BlockType.Liquid, liquidSpread: var spread } ? change with { State = CellState.WithLevel(change.State, Math.Min(CellState.GetLevel(change.State), spread)) }
        : change;

    static bool IsDynamite(int block) => block == BlockDataBase.DynamiteID || block == BlockDataBase.Instance.dynamiteTriggered.id;

    static bool IsUnbreakable(int block) => BlockDataBase.Get(block) is { durability: >= Unbreakable, isHideInInventory: true };

    /// <summary>
    /// Whether the change leaves something that looks as before, and gives nothing to whoever mines it: the same block or an ore, which no foundation consists of.
    /// </summary>
    static bool TakesDrops(BlockChange change, int old) => (change.State & CellState.LevelMask) == CellState.WithoutDrops
        && BlockDataBase.Get(change.Block) is { shape: BlockShape.Cube, isMechanism: false } block && (block.id == old || block.drops is [{ baseData: ItemData }, ..]);

    static bool IsOperable(BlockData block) => block.isTrigger || block.interactedMesh is not null || block.id == BlockDataBase.DoorID;
}
