namespace Tamberlyn.Game;

/// <summary>Chooses the block that the marker offers next: one that the player carries, from below, the nearest first, and cubes before other shapes.</summary>
public sealed partial class TemplatePreviewMesher
{
    /// <summary>Seconds after which another block is looked for, while the player doesn't carry the marked one.</summary>
    const float MissingBlockInterval = 0.5f;

    /// <summary>The index of the block under the marker.</summary>
    int currentBlock;
    float nextChoice;

    public int GetLastOrdered() => currentBlock;

    /// <summary>The value comes from a save, so it is clamped.</summary>
    public void SetLastOrdered(int last) => currentBlock = Math.Clamp(last, 0, _blocks.Count - 1);

    bool IsPlaceable(BuildingTemplateBlock block) => block.IsActive && IsSupported(block);

    /// <summary>The index of the next block, or the number of blocks if none is left.</summary>
    /// <param name="position">Where the player builds.</param>
    int ChooseNextBlock(Vector3 position)
    {
        var offset = ghost.Transform.InverseTransformPoint(position);
        var missing = _blocks.Select(static block => block.Block).Distinct().Where(IsMissing).ToHashSet();
        return _blocks.Where(static block => block.IsActive)
            .MinBy(block => (!IsSupported(block), missing.Contains(block.Block), block.IsCustom, block.Cell.Offset.Y, Vector3.DistanceSquared(block.Cell.Offset, offset)))?.inBlocksId ?? _blocks.Count;
    }

    /// <summary>Whether the player needs the block, but doesn't carry it.</summary>
    static bool IsMissing(BlockData block) => WorldEntity.Instance is { modeData.noCreative: true } && Player is { } player
        && player.QuickBar.Find(block) is null && player.Inventory.Find(block) is null;
}
