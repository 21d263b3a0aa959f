using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// The cells that this guest has changed and the master has not judged yet. What the master sends of such a cell is older than its judgement, so it is skipped.
/// </summary>
sealed class UnconfirmedWrites
{
    readonly Dictionary<Vector3Int, int> counts = [];
    readonly Queue<Vector3Int> cells = [];

    public bool Contains(Vector3Int cell) => counts.ContainsKey(cell);

    public void Add(Vector3Int cell)
    {
        cells.Enqueue(cell);
        CollectionsMarshal.GetValueRefOrAddDefault(counts, cell, out _)++;
    }

    /// <summary>The master judges changes in the order in which it receives them.</summary>
    public void Confirm(int oldest)
    {
        for (; oldest > 0 && cells.TryDequeue(out var cell); oldest--)
            if (counts.Remove(cell, out var count) && count > 1)
                counts[cell] = count - 1;
    }

    /// <summary>Forgets and returns them, because the master who should have judged them has left.</summary>
    public List<Vector3Int> TakeAll()
    {
        List<Vector3Int> left = [.. counts.Keys];
        cells.Clear();
        counts.Clear();
        return left;
    }
}
