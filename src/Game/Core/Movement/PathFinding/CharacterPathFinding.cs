namespace Tamberlyn.Game;

/// <summary>
/// A greedy pathfinder for walkers: it heads straight for the target and follows the edge of each obstacle until it is past it.
/// This is cheap but incomplete; if it finds no path, it returns a partial one towards the target.
/// </summary>
public sealed class CharacterPathFinding : IPathfinder
{
    /// <summary>Max number of detours in one path.</summary>
    public const int MAX_DEEP_COUNT = 100;

    /// <summary>Max number of cells followed along obstacles, so that the search does not circle a whole lake.</summary>
    const int MaxObstacleSteps = 1000;

    readonly ThreadLocal<PathSearch> search = new(static () => new PathSearch());

    public Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable) =>
        TaskProxy.Run(() => search.Value!.GoStraight(startPoint, endPoint, moveable).Reached);

    public Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable) =>
        TaskProxy.Run<Vector3Int[]>(() => [.. FindPath(startPoint, targetPoint, moveable)]);

    /// <summary>Synchronous search. The returned list is reused by the next search on the same thread.</summary>
    internal List<Vector3Int> FindPath(Vector3Int start, Vector3Int target, IPathFindable moveable) => search.Value!.Find(start, target, moveable);

    /// <summary>The last cell on the straight way to the target that can be reached without a detour.</summary>
    internal Vector3Int GoStraight(Vector3Int start, Vector3Int target, IPathFindable moveable) => search.Value!.GoStraight(start, target, moveable).Reached;

    /// <summary>Whether the entity fits at this cell without overlapping a solid block or standing on a fence or on furniture.</summary>
    public static bool IsCanPass(Vector3Int pos, IPathFindable moveable)
    {
        if (MovePhysics.IsAboveBarrier(pos))
            return false;
        var cells = (int)MathF.Ceiling(moveable.Size.Y * 2);
        for (var i = 0; i < cells; i++)
            if (MovePhysics.IsBlocked(pos + new Vector3Int(0, i, 0)))
                return false;
        return true;
    }

    /// <summary>Whether the block below is harmful, or the cell holds lava or fire.</summary>
    public static bool IsDangerousPosition(Vector3Int pos, IPathFindable moveable) =>
        moveable.IsDangerBlock(pos + Vector3Int.Down) || BlockProvider.Get(pos.X, pos.Y, pos.Z) is BlockDataBase.LavaID or BlockDataBase.FireID;

    /// <summary>Whether the entity can step into this cell or the one above or below it; <paramref name="deltaY"/> says which.</summary>
    public static bool CheckBlockToCanPass(Vector3Int pos, IPathFindable moveable, out int deltaY)
    {
        deltaY = 0;
        if (IsCanPass(pos, moveable))
        {
            if (IsDangerousPosition(pos, moveable))
                return false;
            if (moveable.IsStablePosition(pos))
                return true;
            deltaY = -1;
        }
        else
            deltaY = 1;
        var next = pos + new Vector3Int(0, deltaY, 0);
        if (!IsDangerousPosition(next, moveable) && (deltaY < 0 ? moveable.IsStablePosition(next) : IsCanPass(next, moveable)))
            return true;
        deltaY = 0;
        return false;
    }

    public static Vector3Int ClampWorldLimitBounds(Vector3Int pos) =>
        new(Math.Clamp(pos.X, 0, WorldConstants.WorldBlockSizeX - 1), pos.Y, Math.Clamp(pos.Z, 0, WorldConstants.WorldBlockSizeZ - 1));

    /// <summary>The state and reusable buffers of one search.</summary>
    sealed class PathSearch
    {
        readonly BlockUtil.BlockWalker walker = new();
        readonly List<Vector3Int> waypoints = [];
        readonly HashSet<Vector3Int> visited = [];
        int stepsLeft;

        public List<Vector3Int> Find(Vector3Int start, Vector3Int target, IPathFindable moveable)
        {
            waypoints.Clear();
            visited.Clear();
            stepsLeft = MaxObstacleSteps;
            var position = start;
            for (var detours = 0; detours < MAX_DEEP_COUNT; detours++)
            {
                AddWaypoint(position);
                var (reached, obstacle) = GoStraight(position, target, moveable);
                AddWaypoint(reached);
                if (obstacle is not { } wall || !TryFollowObstacle(reached, wall, target, moveable, out position))
                    break;
            }
            return waypoints;
        }

        /// <summary>Walks in a straight line while that gets closer to the end. Returns the last cell reached and the blocking cell, if any.</summary>
        public (Vector3Int Reached, Vector3Int? Obstacle) GoStraight(Vector3Int start, Vector3Int end, IPathFindable moveable)
        {
            walker.Init(start, Steering.Normalize(end - start));
            var reached = start;
            var best = int.MaxValue;
            while (best > 0)
            {
                var cell = walker.MakeStep();
                var distance = (cell - end).LengthSquared;
                if (distance >= best)
                    break;
                cell = ClampWorldLimitBounds(cell with { Y = reached.Y });
                if (!CanStep(reached, cell, moveable, out var next))
                    return (reached, cell);
                reached = next;
                best = distance;
            }
            return (reached, null);
        }

        /// <summary>
        /// Follows the edge of an obstacle until the target is closer than before and the next step towards it is free.
        /// Returns false if the search should stop.
        /// </summary>
        bool TryFollowObstacle(Vector3Int position, Vector3Int wall, Vector3Int target, IPathFindable moveable, out Vector3Int end)
        {
            var blocked = wall - position;
            var along = SideMove(wall, position, target);
            var closest = HorizontalDistanceSquared(position, target);
            var first = blocked;
            end = position;
            while (true)
            {
                AddWaypoint(end);
                walker.Init(end, along);
                while (true)
                {
                    var cell = ClampWorldLimitBounds(walker.MakeStep() with { Y = end.Y });
                    // Stop at the world border or the step limit.
                    if (cell == end || stepsLeft-- == 0)
                        return false;
                    if (!CanStep(end, cell, moveable, out var next))
                    {
                        (along, blocked) = (-blocked, along);
                        break;
                    }
                    end = next;
                    var distance = HorizontalDistanceSquared(end, target);
                    if (distance == 0)
                        AddWaypoint(end);
                    // Reached the target, or circled the obstacle.
                    if (distance == 0 || end == position && blocked == first)
                        return false;
                    if (distance < closest && CanStep(end, end + DominantAxisStep(target - end), moveable, out _))
                        return true;
                    if (!CanStep(end, end + blocked, moveable, out _))
                        continue;
                    (along, blocked) = (blocked, -along);
                    break;
                }
            }
        }

        /// <summary>Whether the entity can step to an adjacent cell, at most one block up or down. Stepping up needs headroom.</summary>
        static bool CanStep(Vector3Int position, Vector3Int cell, IPathFindable moveable, out Vector3Int next)
        {
            var canPass = CheckBlockToCanPass(cell, moveable, out var deltaY);
            next = cell + new Vector3Int(0, deltaY, 0);
            return canPass && (deltaY <= 0 || IsCanPass(position + Vector3Int.Up, moveable));
        }

        /// <summary>Adds a waypoint unless it is already on the path.</summary>
        void AddWaypoint(Vector3Int cell)
        {
            if (visited.Add(cell))
                waypoints.Add(cell);
        }

        /// <summary>The direction along the obstacle that leads towards the target.</summary>
        static Vector3Int SideMove(Vector3Int blockPoint, Vector3Int currentPoint, Vector3Int targetPoint) =>
            currentPoint.X == blockPoint.X
                ? currentPoint.X < targetPoint.X ? Vector3Int.Right : Vector3Int.Left
                : currentPoint.Z < targetPoint.Z ? Vector3Int.Forward : Vector3Int.Back;

        /// <summary>Squared horizontal distance.</summary>
        static int HorizontalDistanceSquared(Vector3Int position, Vector3Int target) => (position with { Y = target.Y } - target).LengthSquared;

        /// <summary>The unit step along the offset's dominant horizontal axis.</summary>
        static Vector3Int DominantAxisStep(Vector3Int offset) =>
            Math.Abs(offset.X) >= Math.Abs(offset.Z) ? new Vector3Int(Math.Sign(offset.X), 0, 0) : new Vector3Int(0, 0, Math.Sign(offset.Z));
    }
}
