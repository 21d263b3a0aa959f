namespace Tamberlyn.World;

/// <summary>Lava turns to stone next to water, consumes flammable blocks in its path, and starts fires at the end of its reach.</summary>
sealed class LavaTick(ITickSystem scheduler) : LiquidTick(scheduler)
{
    const int _MAXIMUM_FIRE_PER_TICK = 1;
    const int AirIgnitionPercent = 3;

    int firesCount;

    protected override void TickProcess()
    {
        firesCount = 0;
        if (TryCoolDown() || TryDryUp() || TryFlowDownhill(BlockDataBase.Instance.lava.liquidSpread))
            return;
        SpreadToAllSides();
        // The edge of a flow keeps ticking, so that it can start a fire later. Those of a guest would use up what all guests can set going.
        if (flowCapacity == 1 && BlockTickSystemMK2.CanWait)
            AddLiquidWithFlow(position, 1, BlockProvider.GetRotationWXYZ(position.X, position.Y, position.Z));
    }

    protected override bool CanFlowToBlock(ushort sideBlockId) => base.CanFlowToBlock(sideBlockId) || FireTick.IsFlammable(sideBlockId);

    protected override void TryFlowHorizontally(Vector3Int pos)
    {
        base.TryFlowHorizontally(pos);
        if (flowCapacity != 1 || firesCount >= _MAXIMUM_FIRE_PER_TICK)
            return;
        var target = GetBlock(pos);
        if (FireTick.IsFlammable(target) || BlockUtil.IsAir(target) && Random.Shared.Next(100) < AirIgnitionPercent)
            Burn(pos);
    }

    bool TryCoolDown()
    {
        if (FindNeighbor(BlockDataBase.WaterID) is null)
            return false;
        TurnToStone(position);
        return true;
    }

    void Burn(Vector3Int pos)
    {
        firesCount++;
        BlockTickSystemMK2.SpreadFrom(pos, () => AddGenericTick(BlockDataBase.FireID, pos, 0));
    }
}
