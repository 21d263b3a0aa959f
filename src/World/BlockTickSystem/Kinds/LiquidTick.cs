namespace Tamberlyn.World;

/// <summary>
/// The flow rules shared by water and lava. A flowing cell stores its level, which is the number of sideways steps it has left, and the
/// direction to its parent, the cell it flowed from. It dries up when the parent no longer holds the liquid.
/// </summary>
abstract class LiquidTick(ITickSystem scheduler) : GenericTick(scheduler)
{
    const byte UP_SIDE = 4;

    /// <summary>The direction to the parent, indexed by the facing bits of the cell state.</summary>
    static readonly Vector3Int[] Rotations = [Vector3Int.Left, Vector3Int.Right, Vector3Int.Forward, Vector3Int.Back, Vector3Int.Up, Vector3Int.Down];

    /// <summary>The order in which directions are searched for a drop.</summary>
    static readonly Vector3Int[] checks = [Vector3Int.Left, Vector3Int.Right, Vector3Int.Back, Vector3Int.Forward];

    static readonly Vector3Int[] SpreadOrder = [Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back];

    /// <summary>The level of the ticked cell; the liquid's full spread for a source.</summary>
    protected byte flowCapacity;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected virtual bool CanFlowToBlock(ushort sideBlockId) =>
        BlockUtil.IsAir(sideBlockId) || BlockDataBase.Get(sideBlockId) is { isCanExistUnderwater: false } or { shape: BlockShape.Water };

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected virtual void TryFlowHorizontally(Vector3Int pos)
    {
        if (CanFlowToBlock(GetBlock(pos)) && BlockProvider.GetWaterHeight(pos.X, pos.Y, pos.Z) < flowCapacity)
            AddLiquidWithFlow(pos, (byte)(flowCapacity - 1), ConvertDirectionToSide(position - pos));
    }

    /// <summary>Dries the cell if it is cut off from its source. Otherwise sets <see cref="flowCapacity"/> and returns false.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected bool TryDryUp()
    {
        var isSource = BlockProvider.IsWaterSource(position);
        if (!isSource && !IsParentActive(position, blockId))
        {
            TryDie(BlockDataBase.AirID);
            return true;
        }
        flowCapacity = isSource ? BlockDataBase.Get(blockId)!.liquidSpread : BlockProvider.GetWaterHeight(position.X, position.Y, position.Z);
        // Online, only so many sources arise by themselves in a minute. The others keep asking.
        if (!isSource && BlockTickSystemMK2.CanWait && WorldGeneration.Tick.IsBetweenSources(position, blockId))
            AddGenericTick(blockId, position, BlockProvider.GetRotation(position.X, position.Y, position.Z, byte.MaxValue));
        return false;
    }

    /// <summary>
    /// Flows down, or else one step towards the nearest drop. Returns false if the ground is level within reach. A stream ends where it meets a
    /// lake, but the water of the lake rests on the water below it, and so fills a hole beside it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected bool TryFlowDownhill(byte fallingLevel)
    {
        var below = position + Vector3Int.Down;
        if (CanFlowToBlock(GetBlock(below)) && !(IsStill(position) && IsStill(below)))
            AddLiquidWithFlow(below, fallingLevel, UP_SIDE);
        else if (TryFindHole(out var direction))
            TryFlowHorizontally(position + direction);
        else
            return false;
        return true;
    }

    protected void SpreadToAllSides()
    {
        foreach (var direction in SpreadOrder)
            TryFlowHorizontally(position + direction);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected void AddLiquidWithFlow(Vector3Int flowPos, byte newFlow, byte sideWithParent)
    {
        if (newFlow > 0 && !IsStill(flowPos) && !BlockUtil.IsOutsideWorld(flowPos) && BlockTickSystemMK2.CanFlowTo(flowPos)
            && (GetBlock(flowPos) == blockId || WorldHost.Peer.TryFlood(flowPos)))
            AddGenericTick(blockId, flowPos, CellState.WithLevel(sideWithParent, newFlow));
    }

    /// <summary>The first neighbor that holds the block, or null.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    protected Vector3Int? FindNeighbor(ushort id)
    {
        foreach (var offset in FaceUtil.DirectionFaces)
            if (GetBlock(position + offset) == id)
                return position + offset;
        return null;
    }

    /// <summary>Takes effect immediately, unlike the other results of a batch, which would flow over it. The other players get it with them.</summary>
    protected void TurnToStone(Vector3Int lava)
    {
        var stone = (ushort)BlockDataBase.Instance.stone.id;
        new WorldGeneration.UpdateBlock(lava, 0, stone, isHighPrio: false, dropReplaced: true).Execute();
        networkTickData.Add(new BlockChange(lava, 0, stone));
        WorldHost.Effects.SpawnBlockParticles(BlockDataBase.FireID, lava);
    }

    bool IsStill(Vector3Int cell) => GetBlock(cell) == blockId && BlockProvider.IsWaterSource(cell);

    static byte ConvertDirectionToSide(Vector3Int toParentDirection) => (byte)Array.IndexOf(Rotations, toParentDirection);

    static bool IsParentActive(Vector3Int cell, ushort liquid)
    {
        var side = BlockProvider.GetRotationXYZ(cell.X, cell.Y, cell.Z);
        return side < Rotations.Length && BlockProvider.GetIgnorePerlin(cell + Rotations[side]) == liquid;
    }

    /// <summary>Searches straight lines for the nearest cell from which the liquid could fall.</summary>
    bool TryFindHole(out Vector3Int direction)
    {
        Span<bool> isBlocked = stackalloc bool[checks.Length];
        for (var distance = 1; distance < flowCapacity; distance++)
            for (var i = 0; i < checks.Length; i++)
            {
                var cell = position + checks[i] * distance;
                isBlocked[i] = isBlocked[i] || !CanFlowToBlock(GetBlock(cell)) || IsStill(cell);
                if (isBlocked[i] || !CanFlowToBlock(GetBlock(cell + Vector3Int.Down)))
                    continue;
                direction = checks[i];
                return true;
            }
        direction = default;
        return false;
    }
}
