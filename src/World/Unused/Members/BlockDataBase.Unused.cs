/*
 * Runs the block data setup on the shared instance and gives blocks without drops a drop of
 * themselves.
 */
namespace Tamberlyn.World;

public sealed partial class BlockDataBase
{
    public static void InitializeBlockData() => Instance.InitBlockData();

    /// <summary>Authoring helper: makes blocks without drops drop themselves.</summary>
    public void FillEmptyDrop()
    {
        InitBlockData();
        // The pattern also skips null entries, and treats a null and an empty drops list alike.
        foreach (var block in blockDb)
            if (block is { drops: null or [] })
                block.drops = [new DropData { baseData = block }];
    }
}
