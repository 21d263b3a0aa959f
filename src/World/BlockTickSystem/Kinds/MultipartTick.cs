namespace Tamberlyn.World;

/// <summary>Removes the remaining cells of a broken multi-cell block, one ring of neighbors per frame.</summary>
sealed class MultipartTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        if (BlockParts.IsWhole(position))
            return;
        networkTickData.Add(new BlockChange(position, 0, BlockDataBase.EmptyID));
        foreach (var offset in FaceUtil.DirectionFaces)
            bts.AddBlockTick(position + offset, blockId);
        bts.ForceTick(position);
    }
}
