namespace Tamberlyn.Game;

/// <summary>The undo history of an edited structure.</summary>
public class ChangesHistoryManager
{
    /// <summary>One step of the history each. Those after <see cref="appliedCount"/> have been undone.</summary>
    protected readonly List<CellChange[]> changes = [];
    protected int appliedCount;

    public bool CanUndo => appliedCount > 0;

    public void AddChange(CellChange[] change)
    {
        changes.RemoveRange(appliedCount, changes.Count - appliedCount);
        changes.Add(change);
        appliedCount++;
    }

    public void RevertChange(BlockSpawnerBase spawner)
    {
        if (CanUndo)
            spawner.ChangeBlocks(changes[--appliedCount].Select(static change => (change.Cell, change.Before)));
    }

    public void ClearChanges()
    {
        changes.Clear();
        appliedCount = 0;
    }

    /// <summary>Null is an empty cell.</summary>
    public readonly record struct CellChange(Vector3Int Cell, BuilderBlock? Before, BuilderBlock? After);
}
