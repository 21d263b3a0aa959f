namespace Tamberlyn.World;

/// <summary>Removes what is left of a broken multi-cell block.</summary>
sealed class MultipartTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    protected override void TickProcess()
    {
        if (!BlockParts.IsWhole(position))
            foreach (var cell in BlockParts.FindPossibleParts(position))
                if (BlockProvider.GetIgnorePerlin(cell) == blockId && !BlockParts.IsWhole(cell))
                    networkTickData.Add(new BlockChange(cell, 0, BlockDataBase.EmptyID));
    }
}
