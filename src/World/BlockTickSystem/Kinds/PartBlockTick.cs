namespace Tamberlyn.World;

/// <summary>Keeps the two cells of a door or bed together: a cell whose partner is gone is removed, and an upper half opens with the lower one.</summary>
sealed class PartBlockTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        var state = BlockProvider.GetRotationWXYZ(position.X, position.Y, position.Z);
        var isVertical = BlockDataBase.Get(blockId)!.isPartVertical;
        var isUpperHalf = isVertical && CellState.IsSecondaryPart(state);
        var other = position + (isUpperHalf ? Vector3Int.Down : isVertical ? Vector3Int.Up : FaceUtil.SideOffsets[CellState.GetQuarterTurns(state)]);
        var (otherId, otherState) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(other.X, other.Y, other.Z);
        if (BlockUtil.IsAir(otherId))
            TryDie(BlockDataBase.AirID);
        else if (isUpperHalf && otherId == blockId && CellState.IsOpen(state) != CellState.IsOpen(otherState))
            SetStateLocally((byte)(otherState | CellState.SecondaryPart));
    }

    /// <summary>Needs no message, because every peer ticks the cell, and no remesh, because the lower half draws the model.</summary>
    void SetStateLocally(byte state)
    {
        var (x, y, z) = BlockUtil.GetLocalPositionByWorldPosition(position);
        ChunkProvider.TryGetChunk(position)?.SetRotation(x, y, z, state);
        WorldHost.Edits.SaveBlock(BlockUtil.GetIndexByWorldPosition(position), blockId, state, isDuringPlaytime: true);
    }
}
