namespace Tamberlyn.World;

/// <summary>Removes a cell of a door or bed whose other cell is gone.</summary>
sealed class PartBlockTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        var state = BlockProvider.GetRotationWXYZ(position.X, position.Y, position.Z);
        if (IsVacant(BlockParts.GetPartner(position, state, BlockDataBase.Get(blockId)!)))
            TryDie(BlockDataBase.AirID);
    }
}
