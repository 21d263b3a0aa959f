namespace Tamberlyn.Game;

/// <summary>Placing blocks. <see cref="BlockPlacement"/> decides which cells are written; this part checks the player's rights and gives the feedback.</summary>
public sealed partial class PlayerActions
{
    /// <summary>Slightly less than half a block, so that standing on or beside a cell does not occupy it.</summary>
    const float CellHalfExtent = 0.49f;

    void BuildBlockOrHit(HitInfo hitInfo, BlockData blockData)
    {
        // A click that only places meets a block in front of the entity.
        if (hitInfo.isHitEntity && !(hitInfo.isUseOnly && hitInfo.isHitBlockBuilding))
            HitEntity(hitInfo);
        else if (TryLockInteraction(Interaction.Building))
            BuildBlock(hitInfo, blockData, destroyItemInHands: true);
    }

    /// <param name="baseData">Null for the block in hand.</param>
    public void BuildBlock(HitInfo hitInfo, BlockData? baseData, bool destroyItemInHands)
    {
        hitInfo = Retarget(hitInfo, baseData ?? player.HandData);
        var cell = hitInfo.blockBuildPos;
        if (!CanBuild() || IsExcluded(cell, buildRestrictedToBlock) || (baseData ?? player.HandData) is not BlockData block)
            return;
        AnimateBuildWithCd();
        if (!hitInfo.isHitBlockBuilding || cell.Y >= WorldConstants.WorldBlockSizeY - 1)
            return;
        var changes = BlockPlacement.Plan(hitInfo, block, IsOccupiedByBody);
        if (changes.Length == 0 && block.isPartBlock)
        {
            var fitsTurned = Enumerable.Range(0, 4).Any(side => BlockPlacement.Plan(hitInfo with { side = (byte)side }, block, IsOccupiedByBody).Length > 0);
            PlayerInterface.Notify(fitsTurned ? static texts => texts.fitsTurned : static texts => texts.cantBuildHere);
        }
        if (changes.Length == 0 || RefuseBuilding(hitInfo.blockDestroyPos))
            return;
        var usesUpItem = destroyItemInHands && WearsItems;
        if (usesUpItem && player.HandData is { } used)
            NetworkManager.AnnounceItemUse(changes[0].Position, used);
        foreach (var change in changes)
            NetworkManager.SendUpdateBlockOthers(change.Position, change.State, change.Block, dropReplaced: true);
        var placed = BlockDataBase.Get(changes[0].Block)!;
        if (usesUpItem)
        {
            TryRemoveHandItem(isCheckMode: true, null);
            player.AddExpirience(placed.expBuild);
        }
        Entity.Audio_PlaceBlock(placed);
        CountPlacedBlock(placed, cell);
    }

    /// <summary>Counts a block that the player has placed by hand, freely or for a building, for quests and achievements.</summary>
    internal void CountPlacedBlock(BlockData placed, Vector3Int cell)
    {
        QuestSystem.RaisePlace(placed);
        SafeEvent.Raise(BlockBuildByPlayer, placed.id, cell);
        if (!Entity.IsCreativePlay)
            SocialManager.AddBuildScore();
    }

    /// <summary>The cell where a click would place the block, or null if it would place none.</summary>
    /// <param name="ray">A ray from the active camera.</param>
    internal Vector3Int? FindPlacingCell(Ray ray, BlockData block)
    {
        var hit = Retarget(GetUseInfo(ray), block);
        return hit is { isHitBlockBuilding: true } && BlockPlacement.Plan(hit, block, IsOccupiedByBody) is [var main, ..] ? main.Position : null;
    }

    /// <summary>
    /// Aiming at a plant places the block in the plant's cell, instead of in the air beside it. Aiming at the ghost that the quests show places the block
    /// there if nothing else is in reach, and a door also instead of on what is seen through the doorway.
    /// </summary>
    HitInfo Retarget(HitInfo hit, BaseData? held)
    {
        if (held is BlockData block && QuestSystem.Existing?.Guidance is { } guidance && guidance.GetGhost(block.id) is { } ghost
            && (ghost == guidance.ShownDoorway || !hit.isHitBlockBuilding) && IsAimedAtGhost(hit, ghost, height: block.id == BlockDataBase.DoorID ? 2 : 1))
            return PlaceOnGround(ghost) with { isHitBlockBuilding = true };
        return hit.isHitBlock && IsPlant(hit.blockDestroyPos) ? PlaceOnGround(hit.blockDestroyPos) : hit;

        HitInfo PlaceOnGround(Vector3Int cell) =>
            hit.WithBlock(cell + Vector3Int.Down) with { blockBuildPos = cell, blockSideBuild = Face.BlockSide.Top, isHitUpperSide = false };
    }

    /// <summary>Whether the ray enters the ghost's cells within reach, and before it meets a block.</summary>
    bool IsAimedAtGhost(HitInfo hit, Vector3Int ghost, int height)
    {
        var box = new BoxShapeStruct { posCorner = ghost - new Vector3(0.5f), fullSize = new(1, height, 1) };
        if (!BlockRaycast.IsVectorHit(box, hit.origin, hit.direction, out var entry, out _) || !IsWithinReach(entry))
            return false;
        var distance = Vector3.Distance(hit.origin, entry);
        var isCovered = (hit.isHitBlock || hit.isHitBlockBuilding) && Vector3.Distance(hit.origin, hit.absoluteBuildingPos) < distance;
        return distance > 0 && distance <= GetTouchDistance(isAvailable3d: true) && !isCovered;
    }

    /// <summary>The player's own animals step out of a new block.</summary>
    bool IsOccupiedByBody(Vector3Int cell)
    {
        // The player's own box is exact, and shrinks while crouching.
        var half = player.controller.size / 2;
        if (Vector3.LessThanAll(Vector3.Abs(Entity.Transform.Position + new Vector3(0, half.Y, 0) - cell), half + new Vector3(0.5f, CellHalfExtent, 0.5f)))
            return true;
        var count = Physics.OverlapBox(cell, new Vector3(CellHalfExtent), overlapCache);
        return overlapCache.Take(count).Any(collider => FindTarget(collider) is { } target && !IsOwnAnimal(target));
    }

    static void SendBlockUpdate(Vector3Int cell, int state, BlockData block) => NetworkManager.SendUpdateBlockOthers(cell, (byte)state, (ushort)block.id, dropReplaced: true);
}
