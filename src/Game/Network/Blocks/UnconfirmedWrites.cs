using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// The cells that this guest has changed and the master has not judged yet. What the master sends of such a cell is older than its judgement, so it is skipped.
/// </summary>
sealed class UnconfirmedWrites
{
    readonly Dictionary<Vector3Int, int> counts = [];
    readonly Queue<Vector3Int> cells = [];

    /// <summary>How many of the oldest the master has judged, while what it sent before is still waiting here.</summary>
    int judged;

    public bool Contains(Vector3Int cell) => counts.ContainsKey(cell);

    public void Add(Vector3Int cell)
    {
        cells.Enqueue(cell);
        CollectionsMarshal.GetValueRefOrAddDefault(counts, cell, out _)++;
    }

    /// <summary>Call it when the master's answer arrives, and <see cref="Confirm"/> once all that it sent before has been applied.</summary>
    public void Judge(int oldest) => judged += oldest;

    /// <summary>The master judges changes in the order in which it receives them.</summary>
    public void Confirm(int oldest)
    {
        judged -= oldest;
        for (; oldest > 0 && cells.TryDequeue(out var cell); oldest--)
            if (counts.Remove(cell, out var count) && count > 1)
                counts[cell] = count - 1;
    }

    /// <summary>Forgets and returns those that the master hasn't judged, because it has left.</summary>
    public List<Vector3Int> TakeUnjudged()
    {
        Vector3Int[] all = [.. cells];
        cells.Clear();
        counts.Clear();
        foreach (var cell in all.Take(judged))
            Add(cell);
        return [.. all.Skip(judged).Distinct()];
    }
}
