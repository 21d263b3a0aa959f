namespace Tamberlyn.Game;

/// <summary>The structure in the developer editor. It may extend beyond the grid, and its pivot is set by hand.</summary>
public sealed class BlockSpawner : BlockSpawnerBase
{
    const int ReplacementBlockId = 186;

    public override ChangesHistoryManager History { get; } = new();

    protected override BuilderBlock Validate(BuilderBlock block) =>
        base.Validate(block.Id == BlockProvider.ObsoleteBlockId ? block with { Id = ReplacementBlockId } : block);
}
