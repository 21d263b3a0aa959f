namespace Tamberlyn.Game;

/// <summary>
/// Finds the fastest route on foot: over ground that a player can walk, jump up or drop down, through water, and through blocks that can be dug.
/// A route is a list of the cells that the feet pass.
/// </summary>
/// <param name="getDigSeconds">The time to break a block; infinite if it can't or must not be broken.</param>
sealed class RouteFinder(Func<Vector3Int, float> getDigSeconds)
{
    const int MaxVisitedCells = 60_000;
    const int MaxDrop = 3;

    // In seconds.
    const float StepCost = 0.23f, JumpCost = 0.2f, DropCost = 0.15f, SwimCost = 0.5f, DoorCost = 1;

    static readonly Vector3Int[] directions = [Vector3Int.Left, Vector3Int.Right, Vector3Int.Forward, Vector3Int.Back];

    /// <summary>Steps that have failed before.</summary>
    readonly HashSet<(Vector3Int From, Vector3Int To)> blockedSteps = [];

    /// <summary>The cells that must be free for a step to a cell beside, which may be higher or lower.</summary>
    public static IEnumerable<Vector3Int> GetCellsToClear(Vector3Int from, Vector3Int to)
    {
        // From the top, so that nothing falls into a cell that has just been cleared.
        if (to.Y > from.Y)
            yield return from + Vector3Int.Up * 2;
        for (var y = Math.Max(from.Y, to.Y) + 1; y >= to.Y; y--)
            yield return to with { Y = y };
    }

    public void Avoid(Vector3Int from, Vector3Int to) => blockedSteps.Add((from, to));

    public void ForgetAvoided() => blockedSteps.Clear();

    /// <param name="targets">Places that the goal lies near to; they direct the search.</param>
    /// <param name="canDig">Whether blocks may be broken on the way.</param>
    /// <returns>The route without its start, or null if there is none within reach.</returns>
    public List<Vector3Int>? Find(Vector3Int start, Func<Vector3Int, bool> isGoal, IReadOnlyList<Vector3Int> targets, bool canDig = true)
    {
        var cameFrom = new Dictionary<Vector3Int, Vector3Int>();
        var costs = new Dictionary<Vector3Int, float> { [start] = 0 };
        var closed = new HashSet<Vector3Int>();
        var open = new PriorityQueue<Vector3Int, float>();
        open.Enqueue(start, 0);
        while (open.TryDequeue(out var current, out _) && closed.Count < MaxVisitedCells)
        {
            if (!closed.Add(current))
                continue;
            if (isGoal(current))
                return TraceBack(cameFrom, start, current);
            foreach (var direction in directions)
                for (var rise = 1; rise >= -MaxDrop; rise--)
                {
                    var next = current + direction + Vector3Int.Up * rise;
                    if (closed.Contains(next) || GetStepCost(current, next, canDig) is var step && !float.IsFinite(step))
                        continue;
                    var cost = costs[current] + step;
                    if (costs.TryGetValue(next, out var known) && known <= cost)
                        continue;
                    (costs[next], cameFrom[next]) = (cost, current);
                    open.Enqueue(next, cost + Estimate(next, targets));
                }
        }
        return null;
    }

    static List<Vector3Int> TraceBack(Dictionary<Vector3Int, Vector3Int> cameFrom, Vector3Int start, Vector3Int end)
    {
        var route = new List<Vector3Int>();
        for (var cell = end; cell != start; cell = cameFrom[cell])
            route.Add(cell);
        route.Reverse();
        return route;
    }

    static float Estimate(Vector3Int cell, IReadOnlyList<Vector3Int> targets)
    {
        var nearest = int.MaxValue;
        foreach (var target in targets)
            nearest = Math.Min(nearest, Math.Abs(cell.X - target.X) + Math.Abs(cell.Y - target.Y) + Math.Abs(cell.Z - target.Z));
        return nearest * StepCost;
    }

    float GetStepCost(Vector3Int from, Vector3Int to, bool canDig)
    {
        var isSwimming = Terrain.IsSurfaceOfWater(to);
        if (!isSwimming && !Terrain.CarriesPlayer(to + Vector3Int.Down) || blockedSteps.Contains((from, to)))
            return float.PositiveInfinity;
        var cost = StepCost + (to.Y > from.Y ? JumpCost : DropCost * (from.Y - to.Y)) + (isSwimming ? SwimCost : 0);
        foreach (var cell in GetCellsToClear(from, to))
        {
            if (Terrain.IsFree(cell) || Terrain.IsSurfaceOfWater(cell))
                continue;
            cost += Terrain.IsClosedDoor(cell) ? DoorCost : to.Y < from.Y - 1 || !canDig || Terrain.IsWater(from) ? float.PositiveInfinity : getDigSeconds(cell);
            if (!float.IsFinite(cost))
                break;
        }
        return cost;
    }
}
