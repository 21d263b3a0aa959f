namespace Tamberlyn.Game;

/// <summary>The player builder's history, which can also redo.</summary>
public sealed class PlayerBuilderChangesHistoryManager : ChangesHistoryManager
{
    public bool CanRedo => appliedCount < changes.Count;

    public void RedoChange(BlockSpawnerBase spawner)
    {
        if (CanRedo)
            spawner.ChangeBlocks(changes[appliedCount++].Select(static change => (change.Cell, change.After)));
    }
}
