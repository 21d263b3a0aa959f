using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// The cells that this peer has changed and whose change the server has not echoed yet. Another player's change to such a cell precedes ours
/// in the server's order, so it is skipped here; every other peer overwrites it with ours.
/// </summary>
sealed class UnconfirmedWrites
{
    readonly Dictionary<Vector3Int, int> counts = [];

    public bool Contains(Vector3Int cell) => counts.ContainsKey(cell);

    public void Add(Vector3Int cell) => CollectionsMarshal.GetValueRefOrAddDefault(counts, cell, out _)++;

    public void Clear() => counts.Clear();

    public void Confirm(Vector3Int cell)
    {
        if (counts.Remove(cell, out var count) && count > 1)
            counts[cell] = count - 1;
    }
}
