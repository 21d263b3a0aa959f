namespace Tamberlyn.World;

/// <summary>Base class of the tick kinds. One instance is reused for every cell, on the main thread.</summary>
abstract class GenericTick(ITickSystem scheduler) : ISystemTick
{
    protected readonly ITickSystem bts = scheduler;

    // The arguments of the current tick.
    protected ushort blockId;
    protected Vector3Int position;
    protected List<BlockChange> networkTickData = [];

    public void TickBlock(ushort blockId, Vector3Int position, List<BlockChange> networkTickData)
    {
        (this.blockId, this.position, this.networkTickData) = (blockId, position, networkTickData);
        TickProcess();
    }

    protected abstract void TickProcess();

    /// <summary>Falls back to the terrain in chunks that are not generated yet.</summary>
    protected static ushort GetBlock(Vector3Int cell) => BlockProvider.Get(cell.X, cell.Y, cell.Z);

    protected static bool IsVacant(Vector3Int cell) => BlockUtil.IsAir(BlockProvider.GetIgnorePerlin(cell));

    /// <summary>Removes the ticked block and ticks its neighbors. Applying the result also removes the block's particle effect.</summary>
    protected void TryDie(ushort replacement = BlockDataBase.EmptyID)
    {
        networkTickData.Add(new BlockChange(position, 0, replacement));
        bts.AddBlockTickAndNeighbors(position, BlockDataBase.EmptyID);
    }

    /// <summary>Changes a cell and ticks it in the next batch.</summary>
    protected void AddGenericTick(ushort newBlockId, Vector3Int pos, byte side)
    {
        networkTickData.Add(new BlockChange(pos, side, newBlockId));
        bts.AddBlockTick(pos, newBlockId);
    }
}
