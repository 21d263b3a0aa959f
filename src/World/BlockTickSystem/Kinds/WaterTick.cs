namespace Tamberlyn.World;

/// <summary>Water and sea plants: cools adjacent lava. Otherwise water flows, and plants keep the water that they stand in.</summary>
sealed class WaterTick(ITickSystem scheduler) : LiquidTick(scheduler)
{
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected override void TickProcess()
    {
        if (TryCoolDownLava() || blockId != BlockDataBase.WaterID || TryDryUp() || flowCapacity == 0)
            return;
        if (!TryFlowDownhill(BlockDataBase.Instance.water.liquidSpread))
            SpreadToAllSides();
    }

    bool TryCoolDownLava()
    {
        if (FindNeighbor(BlockDataBase.LavaID) is not { } lava)
            return false;
        TurnToStone(lava);
        return true;
    }
}
