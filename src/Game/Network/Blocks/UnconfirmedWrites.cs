using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// The cells that this guest has changed and the master has not judged yet. What the master sends of such a cell is older than its judgement, so it is skipped.
/// </summary>
sealed class UnconfirmedWrites
{
    readonly Dictionary<Vector3Int, int> counts = [];
    readonly Queue<Vector3Int[]> messages = [];

    public bool Contains(Vector3Int cell) => counts.ContainsKey(cell);

    /// <summary>Adds the cells of one message to the master.</summary>
    public void Add(Vector3Int[] cells)
    {
        messages.Enqueue(cells);
        foreach (var cell in cells)
            CollectionsMarshal.GetValueRefOrAddDefault(counts, cell, out _)++;
    }

    public void ConfirmOldest()
    {
        if (!messages.TryDequeue(out var cells))
            return;
        foreach (var cell in cells)
            if (counts.Remove(cell, out var count) && count > 1)
                counts[cell] = count - 1;
    }

    public void Clear()
    {
        messages.Clear();
        counts.Clear();
    }
}
