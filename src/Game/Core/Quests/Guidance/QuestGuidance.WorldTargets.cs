using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Guidance in the world: the closest block or creature of a kind, and the cell where a block can be placed.</summary>
public sealed partial class QuestGuidance
{
    public enum EPlacePreviewType { None, Constant, ViewOriented }

    /// <summary>A block at this squared distance or less ends the search.</summary>
    const int NearDistanceSquared = 4;

    /// <summary>Added to the squared distance of blocks that nobody can see. It exceeds any distance within reach, so they are only marked if no other is.</summary>
    const int HiddenPenalty = 1 << 20;

    /// <summary>Added to the squared distance of blocks that only replace the wanted ones, which come last.</summary>
    const int SubstitutePenalty = HiddenPenalty << 1;
    const int MaxDropDistanceSquared = 20 * 20;
    const float TargetPulseSeconds = 5;
    const float PreviewPulseSeconds = 4;

    /// <summary>The marked block stays marked until another is this many times nearer, so that the arrow doesn't waver between trees.</summary>
    const int SwitchRatio = 3;

    /// <summary>Enlarges the hand-sized model so that it nearly fills the overlay.</summary>
    const float GhostScale = 2.2f;

    static readonly Vector3Int[] placeCheckPos = [new(2, 0, 0), new(0, 0, 2), new(-2, 0, 0), new(0, 0, -2)];

    public int blockSearchDistanceInBlocks = 25;
    public int ySearchDistance = 4;

    /// <summary>The block search covers <see cref="blockSearchDistanceInBlocks"/> slices in this many frames.</summary>
    public int framesToProcess = 25;
    public EPlacePreviewType placePreviewType = EPlacePreviewType.ViewOriented;

    /// <summary>The cell that carries the overlay; zero if there is none.</summary>
    Vector3Int previousQuestTarget;
    BlockOverlay.OverlayType previousOverlay;
    int ghostBlockId;

    /// <summary>The running block search. It advances once per frame.</summary>
    IEnumerator? findTargetCoroutine;

    /// <summary>The last search found none of the target's blocks.</summary>
    bool isBlockMissing;

    /// <summary>The blocks that the next search leads to if it finds none of the target's.</summary>
    int[] substituteIds = [];

    /// <summary>The steps to a new block have reached its preview, which the search must leave alone.</summary>
    bool isPlacingNewBlock;

    CreatureEntity? highlightedCreature;

    /// <summary>The squared distance, with a penalty for a block that nobody can see.</summary>
    /// <param name="skipsCaves">Whether blocks that only a dark cave leads to count as hidden.</param>
    static int GetSearchDistance(Vector3Int cell, Vector3Int center, bool skipsCaves)
    {
        var distance = (cell - center).LengthSquared;
        foreach (var side in FaceUtil.DirectionFaces)
            if (cell + side is var neighbor && BlockUtil.IsAir(BlockProvider.Get(neighbor)) && (!skipsCaves || HasDaylight(neighbor)))
                return distance;
        return distance + HiddenPenalty;
    }

    /// <summary>Also true at night.</summary>
    static bool HasDaylight(Vector3Int cell) => LightProvider.GetSunLight(cell.X, cell.Y, cell.Z) > 0;

    /// <summary>Whether the marked cell stays marked, although another one is nearer.</summary>
    static bool IsStillNear(Vector3Int marked, Vector3Int other, Vector3Int center) =>
        (marked - center).LengthSquared <= (other - center).LengthSquared * SwitchRatio * SwitchRatio;

    void FindClosestEntityTarget(int[] ids, QuestData.QuestTarget type, PlayerEntity player)
    {
        var playerCell = Vector3Int.CellOf(player.Transform.Position);
        if (type == QuestData.QuestTarget.Creature)
            HighlightClosestCreature(ids, playerCell);
        else if (!(findTargetCoroutine ??= FindClosestBlock(ids, playerCell)).MoveNext())
            findTargetCoroutine = null;
    }

    /// <summary>Leads to a new block while the target's own is missing, as when a workbench has burnt. Returns the step that is due then, or else null.</summary>
    QuestTargetData? ShowStepsToNewBlock(QuestTargetData[] steps, LocalPlayer player, PlayerInterface hub)
    {
        int[] substitutes = [];
        QuestTargetData? missingStep = null;
        isPlacingNewBlock = false;
        foreach (var step in steps)
        {
            if (step.IsCompleted())
                continue;
            var dueStep = ingredientSteps.Find(step) ?? step;
            if (dueStep.targetType == QuestData.QuestTarget.Block)
                substitutes = dueStep.targetIds;
            else if (isBlockMissing)
            {
                substitutes = IngredientSteps.FindStation(dueStep.targetType)?.targetIds ?? [];
                isPlacingNewBlock = dueStep.targetType == QuestData.QuestTarget.Place;
                if (ShowTarget(dueStep, player, hub))
                    continue;
            }
            if (isBlockMissing)
                missingStep = dueStep;
            break;
        }
        SetSubstitutes(substitutes);
        return missingStep;
    }

    /// <summary>Sets what the block search leads to while the wanted block is missing.</summary>
    void SetSubstitutes(int[] ids)
    {
        if (ids.AsSpan().SequenceEqual(substituteIds))
            return;
        // The search must not end on a block that is no longer needed.
        (substituteIds, findTargetCoroutine) = (ids, null);
        if (isBlockMissing)
            MoveOverlay(default, default, default);
    }

    static QuestData.ControlHint GetStepHint(QuestData.QuestTarget step) => step switch
    {
        QuestData.QuestTarget.Block => QuestData.ControlHint.Break,
        QuestData.QuestTarget.Creature => QuestData.ControlHint.Attack,
        QuestData.QuestTarget.SimpleCraft => QuestData.ControlHint.Craft,
        QuestData.QuestTarget.WorkbenchCraft or QuestData.QuestTarget.SmeltCraft => QuestData.ControlHint.Station,
        _ => QuestData.ControlHint.Place,
    };

    void SetStepHint(QuestTargetData? step)
    {
        var hint = step is null ? QuestData.ControlHint.None : GetStepHint(step.targetType);
        int[] wanted = step?.targetType switch
        {
            null => [],
            QuestData.QuestTarget.Block or QuestData.QuestTarget.Creature => step.conditionArguments,
            _ => step.targetIds,
        };
        var thing = wanted is [var id] ? GameDataBase.GetDataById(id) : null;
        if (hint == StepHint && thing == StepThing)
            return;
        (StepHint, StepThing) = (hint, thing);
        quests.UpdateQuestMessage();
    }

    /// <summary>What an animal has left behind comes before the next animal.</summary>
    DropEntity? FindWantedDrop(Vector3Int playerCell)
    {
        var (closest, minDistance) = (default(DropEntity), MaxDropDistanceSquared);
        var drops = DropEntity.All;
        for (var i = 0; i < drops.Count; i++)
            if ((Vector3Int.CellOf(drops[i].Location) - playerCell).LengthSquared is var distance && distance < minDistance && quests.currentQuest!.data.Contains(drops[i].drop?.baseData))
                (closest, minDistance) = (drops[i], distance);
        return closest;
    }

    void HighlightClosestCreature(int[] ids, Vector3Int playerCell)
    {
        if (FindWantedDrop(playerCell) is { } drop)
        {
            SetHighlightedCreature(null);
            QuestSystem.currentQuestTarget = Vector3Int.CellOf(drop.Location);
            return;
        }
        var (closest, minDistance) = (default(CreatureEntity), int.MaxValue);
        var (creatures, player) = (CreatureSystem.AllActiveCreatures, PlayerEntity.Instance!);
        for (var i = 0; i < creatures.Count; i++)
        {
            if (creatures[i] is not { HasEntity: true, isDead: false } creature || !ids.Contains(creature.CreatureData.id) || creature.IsOwnedBy(player))
                continue;
            var distance = (Vector3Int.CellOf(creature.Position) - playerCell).LengthSquared;
            if (distance < minDistance)
                (closest, minDistance) = (creature.creatureEntity, distance);
        }
        SetHighlightedCreature(closest);
        QuestSystem.currentQuestTarget = closest is null ? default : Vector3Int.CellOf(closest.creature.Position + Vector3.UnitY);
    }

    void SetHighlightedCreature(CreatureEntity? creature)
    {
        if (creature != highlightedCreature)
            highlightedCreature.OrNull()?.Highlight(false);
        (highlightedCreature = creature)?.Highlight(true);
    }

    IEnumerator FindClosestBlock(int[] ids, Vector3Int center)
    {
        var (width, reach, substitutes) = (WorldConstants.WorldBlockSizeX, blockSearchDistanceInBlocks, substituteIds);
        var (minY, maxY) = (Math.Max(center.Y - ySearchDistance, 0), Math.Min(center.Y + ySearchDistance, WorldConstants.WorldBlockSizeY));
        var (closest, minDistance) = (default(Vector3Int), int.MaxValue);
        var (slicesPerFrame, slices) = (reach / framesToProcess, 0);
        // A player in a cave sees its walls. Stations stand in dark huts.
        var skipsCaves = HasDaylight(center + Vector3Int.Up) && !Array.Exists(ids, KnownStations.IsStation);
        for (var x = Math.Max(center.X - reach, 0); x < Math.Min(center.X + reach, width) && minDistance > NearDistanceSquared; x++)
        {
            if (slicesPerFrame > 0 && ++slices % slicesPerFrame == 0)
                yield return null;
            for (var z = Math.Max(center.Z - reach, 0); z < Math.Min(center.Z + reach, width); z++)
                for (var y = minY; y < maxY; y++)
                {
                    var cell = new Vector3Int(x, y, z);
                    var id = BlockProvider.Get(cell);
                    var isSubstitute = !ids.Contains(id);
                    if (isSubstitute && !substitutes.Contains(id))
                        continue;
                    // The player can't reach the water below a jetty.
                    if (id == BlockDataBase.WaterID && BlockUtil.IsNotAir(BlockProvider.Get(cell + new Vector3Int(0, 1, 0))))
                        continue;
                    var penalty = isSubstitute ? SubstitutePenalty : 0;
                    if ((cell - center).LengthSquared + penalty < minDistance && GetSearchDistance(cell, center, skipsCaves) + penalty is var distance && distance < minDistance)
                        (closest, minDistance) = (cell, distance);
                }
        }
        isBlockMissing = minDistance >= SubstitutePenalty;
        var marked = previousQuestTarget;
        if (!isBlockMissing && KnownStations.IsStation(BlockProvider.Get(closest)))
            knownStations.Add(closest);
        if (isBlockMissing && knownStations.FindClosest(ids, center) is { } station)
            (closest, isBlockMissing) = (station, false);
        else if (!isBlockMissing && marked != default && ids.Contains(BlockProvider.Get(marked)) && (marked - center).LengthSquared <= reach * reach)
        {
            var (isMarkedHidden, isClosestHidden) = (GetSearchDistance(marked, center, skipsCaves) >= HiddenPenalty, minDistance >= HiddenPenalty);
            if (isMarkedHidden == isClosestHidden ? IsStillNear(marked, closest, center) : isClosestHidden)
                closest = marked;
        }
        if (closest != default || !isPlacingNewBlock)
            MoveOverlay(closest, BlockOverlay.OverlayType.TutorialPlaceBlock, TargetPulseSeconds);
    }

    void TryHighlightPlace(int blockId, LocalPlayer player)
    {
        if (blockId == BlockDataBase.DoorID && FindDoorway(Vector3Int.CellOf(player.Entity.Transform.Position)) is { } gap)
            ShowGhost(gap, blockId);
        else if (placePreviewType == EPlacePreviewType.Constant)
        {
            var center = Vector3Int.CellOf(player.Entity.Transform.Position + new Vector3(0.5f));
            foreach (var offset in placeCheckPos)
                if (HandlePlacePreview(center + offset, blockId))
                    return;
        }
        else if (placePreviewType == EPlacePreviewType.ViewOriented && Camera.Main?.CenterRay is { } ray
            && player.Actions.FindPlacingCell(ray, BlockDataBase.Get(blockId)!) is { } cell)
            ShowGhost(cell, blockId);
    }

    /// <summary>Shows a ghost of the block on the ground below the cell. Returns false if the cell is not empty.</summary>
    bool HandlePlacePreview(Vector3Int cell, int blockId)
    {
        if (!BlockUtil.IsAir(BlockProvider.Get(cell)))
            return false;
        var down = new Vector3Int(0, -1, 0);
        while (cell.Y > 0 && BlockUtil.IsAir(BlockProvider.Get(cell + down)))
            cell += down;
        ShowGhost(cell, blockId);
        return true;
    }

    /// <summary>Where the ghost of this block is shown, or null.</summary>
    internal Vector3Int? GetGhost(int blockId) =>
        previousOverlay == BlockOverlay.OverlayType.BlockPreview && ghostBlockId == blockId && previousQuestTarget != default ? previousQuestTarget : null;

    void ShowGhost(Vector3Int cell, int blockId)
    {
        ghostBlockId = blockId;
        if (MoveOverlay(cell, BlockOverlay.OverlayType.BlockPreview, PreviewPulseSeconds) is not { } overlay)
            return;
        var block = BlockDataBase.Get(blockId)!;
        var height = block.isPartVertical ? 2 : 1;
        var model = SlotModel.Build(block, overlay.Transform).Transform;
        model.LocalScale *= GhostScale * height;
        model.LocalPosition = Vector3.UnitY * (height - 1) / 2;
    }

    /// <summary>Makes the cell the target; zero clears it. Returns the overlay if a new one was spawned.</summary>
    BlockOverlay? MoveOverlay(Vector3Int cell, BlockOverlay.OverlayType type, float pulseSeconds)
    {
        QuestSystem.currentQuestTarget = cell;
        if (cell == previousQuestTarget && type == previousOverlay)
            return null;
        ClearBlockDisplay();
        (previousQuestTarget, previousOverlay) = (cell, type);
        return cell == default ? null : BlockOverlay.Spawn(type, pulseSeconds, cell, requireBlock: false);
    }

    void ClearBlockDisplay()
    {
        if (previousQuestTarget != default)
            BlockOverlay.Delete(previousQuestTarget);
        previousQuestTarget = default;
    }

    void ClearWorldTarget()
    {
        SetHighlightedCreature(null);
        ClearBlockDisplay();
        (findTargetCoroutine, QuestSystem.currentQuestTarget, isBlockMissing) = (null, default, false);
        SetStepHint(null);
    }
}
