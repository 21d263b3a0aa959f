/*
 * Searches on a task, expanding the cell with the lowest steps so far plus estimated steps left,
 * and rebuilds the path backwards from the goal. Each search has its own collections, so searches
 * don't share state here. Unlike a greedy search it returns no partial path: callers get a
 * complete one or an exception.
 */
namespace Tamberlyn.Game;

/// <summary>A* search through passable cells, with or without a floor. For entities that fly or swim.</summary>
public sealed class CharacterPathFinderAStar : IPathfinder
{
    /// <summary>Keeps an unreachable target from causing a search of the whole world.</summary>
    const int MaxNodes = 100_000;

    /// <summary>
    /// Search returns only paths that end at the goal, so the last cell equals endPoint.
    /// </summary>
    public async Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable) =>
        (await FindPathToPoint(startPoint, endPoint, moveable))[^1];

    public Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable) =>
        TaskProxy.Run(() => Search(startPoint, targetPoint, moveable));

    static Vector3Int[] Search(Vector3Int start, Vector3Int goal, IPathFindable moveable)
    {
        var cameFrom = new Dictionary<Vector3Int, Vector3Int>();
        var costs = new Dictionary<Vector3Int, int> { [start] = 0 };
        var open = new PriorityQueue<Vector3Int, (int TotalCost, int Order)>();
        open.Enqueue(start, (Heuristic(start, goal), 0));
        // The limit counts discovered cells, not expanded ones. Reaching it ends in the same
        // exception as running out of cells.
        while (open.TryDequeue(out var current, out _) && costs.Count < MaxNodes)
        {
            if (current == goal)
                return ReconstructPath(cameFrom, goal);
            var cost = costs[current] + 1;
            foreach (var step in FaceUtil.DirectionFaces)
            {
                var next = current + step;
                // A cell is queued again only if this way is shorter; its older queue entry stays
                // and is dequeued later.
                if (costs.TryGetValue(next, out var knownCost) && knownCost <= cost)
                    continue;
                // Only X and Z are clamped, so this check doesn't bound the height. The start cell
                // itself is not tested.
                if (CharacterPathFinding.ClampWorldLimitBounds(next) != next || moveable.IsDangerBlock(next) || !CharacterPathFinding.IsCanPass(next, moveable))
                    continue;
                cameFrom[next] = current;
                costs[next] = cost;
                // On equal totals the lower count wins, which favors cells queued earlier.
                open.Enqueue(next, (cost + Heuristic(next, goal), costs.Count));
            }
        }
        throw new InvalidOperationException($"There is no path from {start} to {goal}");
    }

    static Vector3Int[] ReconstructPath(Dictionary<Vector3Int, Vector3Int> cameFrom, Vector3Int goal)
    {
        var path = new List<Vector3Int> { goal };
        // Ends at the start, which never gets a predecessor because no way back beats its cost of
        // 0. Both ends are in the path; if start equals goal, it holds one cell.
        while (cameFrom.TryGetValue(path[^1], out var previous))
            path.Add(previous);
        path.Reverse();
        return [.. path];
    }

    /// <summary>
    /// From (0, 0, 0) to (3, 1, 2) this gives 6, the fewest steps possible when each moves one cell
    /// along one axis.
    /// </summary>
    static int Heuristic(Vector3Int from, Vector3Int to) => Math.Abs(from.X - to.X) + Math.Abs(from.Y - to.Y) + Math.Abs(from.Z - to.Z);
}
