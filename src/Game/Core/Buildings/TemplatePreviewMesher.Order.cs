namespace Tamberlyn.Game;

/// <summary>Chooses the block that the marker offers next: a neighbor of the last one, else the remaining cubes in list order, and then the other shapes.</summary>
public sealed partial class TemplatePreviewMesher
{
    /// <summary>The index of the block under the marker.</summary>
    int currentBlock;

    /// <summary>Where the scan for remaining cubes continues.</summary>
    int lastOrderedBlock;

    /// <summary>Set once only blocks of other shapes than cubes are left.</summary>
    bool allowCustomBuilding;

    public int GetLastOrdered() => lastOrderedBlock;

    /// <summary>The value comes from a save, so it is clamped.</summary>
    public void SetLastOrdered(int last)
    {
        lastOrderedBlock = Math.Clamp(last, 0, _blocks.Count - 1);
        currentBlock = Math.Min(lastOrderedBlock + 1, _blocks.Count - 1);
    }

    bool IsPlaceable(BuildingTemplateBlock block) => block.IsActive && IsSupported(block);

    /// <summary>The index of the next block, or the number of blocks if none is left.</summary>
    int GetClosestBlockNum(float maxDistanceSqr, Vector3 position)
    {
        var offset = ghost.Transform.InverseTransformPoint(position);
        for (var i = _blocks.Count - 1; i >= 0; i--)
            if (Vector3.DistanceSquared(_blocks[i].Cell.Offset, offset) < maxDistanceSqr && IsPlaceable(_blocks[i]))
                return i;
        if (FindBlock(currentBlock, block => (allowCustomBuilding || !block.IsCustom) && IsPlaceable(block)) is { } following)
            return following;
        if (FindBlock(lastOrderedBlock, block => !block.IsCustom && IsPlaceable(block)) is { } cube)
            return lastOrderedBlock = cube;
        // Earlier scans have passed over other shapes, so these start at the beginning.
        allowCustomBuilding = true;
        return lastOrderedBlock = FindBlock(0, IsPlaceable) ?? FindBlock(0, static block => block.IsActive) ?? _blocks.Count;
    }

    int? FindBlock(int start, Func<BuildingTemplateBlock, bool> matches)
    {
        for (var i = start; i < _blocks.Count; i++)
            if (matches(_blocks[i]))
                return i;
        return null;
    }
}
