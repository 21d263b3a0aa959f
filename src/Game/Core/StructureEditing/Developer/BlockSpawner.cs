namespace Tamberlyn.Game;

/// <summary>The structure in the developer editor. It may extend beyond the grid, and its pivot is set by hand.</summary>
public sealed class BlockSpawner : BlockSpawnerBase
{
    const int ReplacementBlockId = 186;

    public override ChangesHistoryManager History { get; } = new();

    protected override string DescribeUnknownBlock(Vector3Int cell, int id) => $"Reserved block id is used! BlockData == null, key: {cell}, block: {id}";

    protected override BuilderBlock Validate(Vector3Int cell, BuilderBlock block) =>
        base.Validate(cell, block.Id == BlockProvider.ObsoleteBlockId ? block with { Id = ReplacementBlockId } : block);
}
