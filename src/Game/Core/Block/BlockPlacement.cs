namespace Tamberlyn.Game;

/// <summary>The rules for placing a block by hand: whether it fits, and which cells get which state. Changes nothing itself.</summary>
static class BlockPlacement
{
    /// <summary>The cells to write, the main one first. Empty if the block can't be placed.</summary>
    /// <param name="held">The block or half block in hand.</param>
    /// <param name="isOccupied">Whether a body stands in a cell.</param>
    public static BlockChange[] Plan(HitInfo hit, BlockData held, Func<Vector3Int, bool> isOccupied)
    {
        var block = held.isHalfBlock ? held.originalBlock! : held;
        var cell = hit.blockBuildPos;
        var oldId = BlockProvider.GetIgnorePerlin(cell);
        var isLiquid = oldId is BlockDataBase.WaterID or BlockDataBase.LavaID;
        if (BlockUtil.IsOutsideWorld(cell) || isLiquid && !block.isCanExistUnderwater)
            return [];
        var changes = held.isHalfBlock && FindHalfToComplete(hit, block) is { } half ? [Change(half, hit.side, block)]
            : !isLiquid && !IsReplaceable(oldId) ? []
            : isLiquid && block.type == BlockType.Liquid && block.id != oldId ? [Change(cell, hit.side, BlockDataBase.Instance.stone)]
            : block.isUseSpecialWallAttachement ? PlanWallDecoration(hit, block)
            : !isLiquid && !IsSupported(hit, block) ? []
            : block.isPartBlock ? PlanParts(cell, hit.side, block)
            : block.shape == BlockShape.SeaPlant && !isLiquid ? []
            : [Change(cell, GetState(hit, held, isLiquid), block)];
        // A ladder is thin: in a narrow shaft, it must go on the wall beside the player.
        var needsRoom = block is { passability: BlockPassability.NotPassable, collider: not BlockCollider.Stair };
        return needsRoom && Array.Exists(changes, change => isOccupied(change.Position)) ? [] : changes;
    }

    static BlockChange Change(Vector3Int cell, int state, BlockData block) => new(cell, (byte)state, (ushort)block.id);

    internal static bool IsReplaceable(int id) => BlockUtil.IsAir(id) || BlockDataBase.Get(id) is { shape: BlockShape.Plant, passability: BlockPassability.Passable };

    static int GetState(HitInfo hit, BlockData held, bool isInLiquid)
    {
        var upper = hit.isHitUpperSide ? CellState.Upper : 0;
        if (held.isHalfBlock)
            return CellState.Half | upper | hit.side;
        if (held.type == BlockType.Liquid)
            return CellState.WithLevel(CellState.LiquidSource, 1);
        var canFlip = held.isCanBeHalf || held.rotation == BlockRotation.XYZ && held.collider != BlockCollider.Step;
        return hit.side | (canFlip && !isInLiquid ? upper : 0);
    }

    /// <summary>The cell whose half block becomes a full one: the hit cell if its inner face was hit, or else the build cell.</summary>
    static Vector3Int? FindHalfToComplete(HitInfo hit, BlockData block)
    {
        if (IsHalfOf(hit.blockDestroyPos, block, out var isUpper) && hit.whichPlane == 1 && (isUpper ? hit.direction.Y > 0 : hit.direction.Y < 0))
            return hit.blockDestroyPos;
        return IsHalfOf(hit.blockBuildPos, block, out _) ? hit.blockBuildPos : null;
    }

    static bool IsHalfOf(Vector3Int cell, BlockData block, out bool isUpper)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        isUpper = CellState.IsUpper(state);
        return id == block.id && CellState.IsHalf(state);
    }

    /// <summary>Wires can be stacked, to lead a signal up.</summary>
    static bool IsSupported(HitInfo hit, BlockData block) => block.isCanFly || IsDownBlockCanAttachUs(hit)
        || block.id == BlockDataBase.WireID && BlockProvider.GetIgnorePerlin(hit.blockBuildPos + Vector3Int.Down) == BlockDataBase.WireID;

    /// <summary>A lower half block leaves a gap, and carries nothing.</summary>
    static bool IsDownBlockCanAttachUs(HitInfo hit)
    {
        var below = hit.blockBuildPos + Vector3Int.Down;
        return GetAttachable(below) is { } ground && !(ground.isCanBeHalf && IsHalfOf(below, ground, out var isUpper) && !isUpper);
    }

    /// <summary>A block under a ceiling gets the facing of a left face, so it needs that face's wall.</summary>
    static bool IsSideBlockCanAttachUs(HitInfo hit) => GetAttachable(hit.blockBuildPos + FaceUtil.SideOffsets[GetChangedAttachSide(hit)]) is not null;

    static BlockData? GetAttachable(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { isCanAttachBlocks: true } block ? block : null;

    /// <summary>The facing away from the wall that was hit.</summary>
    static int GetChangedAttachSide(HitInfo hit) => hit.blockSideBuild switch { Face.BlockSide.Front => 0, Face.BlockSide.Right => 1, Face.BlockSide.Back => 2, _ => 3 };

    /// <summary>A block such as a torch, which stands on the ground or hangs on a wall.</summary>
    static BlockChange[] PlanWallDecoration(HitInfo hit, BlockData block)
    {
        if (hit.blockSideBuild is Face.BlockSide.Top or Face.BlockSide.Bottom && !block.isCanPlaceOnGround)
            return [];
        if (hit.blockSideBuild == Face.BlockSide.Top)
            return IsSupported(hit, block) ? [Change(hit.blockBuildPos, hit.side | CellState.Upper, block)] : [];
        return block.isCanFly || IsSideBlockCanAttachUs(hit) ? [Change(hit.blockBuildPos, GetChangedAttachSide(hit), block)] : [];
    }

    /// <summary>All cells must be air or a small plant.</summary>
    static BlockChange[] PlanParts(Vector3Int cell, byte side, BlockData block)
    {
        var parts = BlockParts.GetSecondaryParts(cell, side, block);
        return Array.TrueForAll(parts, static part => !BlockUtil.IsOutsideWorld(part.Position) && IsReplaceable(BlockProvider.GetIgnorePerlin(part.Position)))
            ? [Change(cell, side, block), .. parts]
            : [];
    }
}
