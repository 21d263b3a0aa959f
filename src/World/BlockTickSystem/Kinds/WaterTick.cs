namespace Tamberlyn.World;

/// <summary>Water and sea plants: cools adjacent lava, otherwise flows.</summary>
sealed class WaterTick(ITickSystem scheduler) : LiquidTick(scheduler)
{
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected override void TickProcess()
    {
        if (TryCoolDownLava() || TryDryUp() || flowCapacity == 0)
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
