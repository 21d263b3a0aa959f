namespace Tamberlyn.Game;

/// <summary>Paths, the search for a shore and the stuck test. Master only. The searches are short, so they run at once and allocate nothing.</summary>
public abstract partial class Agent
{
    const float stuckDelay = 0.5f;

    /// <summary>An agent that covers less than this within <see cref="stuckDelay"/> is stuck.</summary>
    const float MinProgress = 0.08f;

    const float WaypointRadius = 0.3f;
    const float RepathSeconds = 0.4f;

    /// <summary>A path is searched again when its target has moved by this share of its distance.</summary>
    const float RepathDistanceFactor = 0.25f;

    const int ShoreSearchDistance = 16;

    /// <summary>A path to flee is taken if it leads at least this far.</summary>
    const float MinFleeDistance = 3;

    /// <summary>Turns away from the wanted direction, in the order in which they are tried.</summary>
    static readonly float[] turnAngles = [0, MathF.PI / 4, -MathF.PI / 4, MathF.PI / 2, -MathF.PI / 2, MathF.PI * 3 / 4, -MathF.PI * 3 / 4];

    /// <summary>How long an agent that steps aside is left to it.</summary>
    internal const float StepAsideSeconds = 1.5f;

    static readonly CharacterPathFinding pathfinder = PathfinderProvider.Get<CharacterPathFinding>()!;
    static readonly Vector3Int[] shoreDirections = [Vector3Int.Right, Vector3Int.Forward, Vector3Int.Left, Vector3Int.Back];

    readonly List<Vector3Int> wayPoints = new(16);
    int currentWayPointIndex;
    float repathTime;
    float stuckTime;
    Vector3 lastProgressPosition;

    /// <summary>Where the current path was meant to lead. It may end before.</summary>
    public Vector3 destination;

    /// <summary>Until then, it doesn't step aside again.</summary>
    public float stepAsideTime;

    public bool IsPathFinished => currentWayPointIndex >= wayPoints.Count;

    /// <summary>The last cell of the current path, or its own cell without one.</summary>
    public Vector3 PathEnd => wayPoints is [.., var end] ? end : Cell;

    /// <summary>Whether it is time to search again for a target that moves.</summary>
    public bool IsPathStale => Time.Now >= repathTime;

    /// <summary>A random horizontal offset of 3 to 7 blocks.</summary>
    public static Vector3 GetRandomPointNear() => GetRandomDirection() * Random.Shared.Next(3, 8);

    public static Vector3 GetRandomDirection()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        return new Vector3(sin, 0, cos);
    }

    public float GetHorizontalDistance(Vector3 point) => Vector3.Distance(Position, point with { Y = Position.Y });

    /// <summary>Only a walker gets waypoints; swimmers and fliers head straight for the point.</summary>
    /// <param name="isStraight">The path ends at the first obstacle.</param>
    public void FindWaypointsToTargetPoint(Vector3 point, bool isStraight = false)
    {
        ClearPath();
        (destination, repathTime) = (ClampToWorld(point), Time.Now + RepathSeconds);
        var (start, end) = (Cell, Vector3Int.CellOf(destination) with { Y = Cell.Y });
        if (moveState != MoveState.Walk || start == end)
            return;
        if (isStraight)
            wayPoints.AddRange(start, pathfinder.GoStraight(start, end, this));
        else
            wayPoints.AddRange(pathfinder.FindPath(start, end, this));
        currentWayPointIndex = 1;
    }

    /// <summary>Flees to the given point. A walker turns aside where the path there soon ends at water or a wall: its hunter would lose it at sea.</summary>
    public void Flee(Vector3 point)
    {
        if (BlockProvider.Get(Cell) is BlockDataBase.LavaID or BlockDataBase.FireID)
        {
            // No path leads through them, not even out.
            ClearPath();
            targetPoint = point;
            return;
        }
        // In a small pen or on a small island, it at least doesn't run towards its hunter.
        if (IsPathStale && !TryFindPathToFlee(point - Position))
            FindWaypointsToTargetPoint(point, isStraight: true);
        MovingToTarget(moveState == MoveState.Walk ? PathEnd : destination);
    }

    /// <summary>Sets out on a short straight path away from the point, or past it if there is no room. Returns false if every path ends in the way.</summary>
    public bool TryStepAside(Vector3 from, float distance, Func<Vector3, Vector3> clampToArea, Predicate<Vector3> isInWay)
    {
        stepAsideTime = Time.Now + StepAsideSeconds;
        var away = Steering.Normalize((Position - from) with { Y = 0 });
        foreach (var angle in turnAngles)
        {
            FindWaypointsToTargetPoint(clampToArea(Position + Turn(away, angle) * distance), isStraight: true);
            if (!isInWay(PathEnd))
                return true;
        }
        return false;
    }

    static Vector3 Turn(Vector3 offset, float angle) => Vector3.Transform(offset, Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle));

    bool TryFindPathToFlee(Vector3 offset)
    {
        foreach (var angle in turnAngles)
        {
            FindWaypointsToTargetPoint(Position + Turn(offset, angle), isStraight: true);
            if (moveState != MoveState.Walk || GetHorizontalDistance(PathEnd) >= MinFleeDistance)
                return true;
        }
        return false;
    }

    /// <summary>Whether a walker finds a way to the point or a cell beside it, and not only below or above it.</summary>
    public bool CanReach(Vector3 point)
    {
        var target = Vector3Int.CellOf(ClampToWorld(point));
        return pathfinder.FindPath(Cell, target with { Y = Cell.Y }, this) is [.., var end] && (end - target).LengthSquared <= 3;
    }

    /// <summary>Points the mover at the next waypoint, or at the given point after the last.</summary>
    public void MovingToTarget(Vector3 point)
    {
        if (!IsPathFinished && GetHorizontalDistance(wayPoints[currentWayPointIndex]) <= WaypointRadius)
            currentWayPointIndex++;
        targetPoint = IsPathFinished ? point : wayPoints[currentWayPointIndex];
    }

    /// <summary>Follows a moving point around obstacles.</summary>
    public void Pursue(Vector3 point)
    {
        // A detour is kept while the point stays put: a new search from halfway along a wall would turn back.
        if (IsPathStale && (IsPathFinished || Vector3.Distance(point, destination) > MathF.Max(1, GetHorizontalDistance(point) * RepathDistanceFactor)))
            FindWaypointsToTargetPoint(point);
        MovingToTarget(point);
    }

    public void ClearPath()
    {
        wayPoints.Clear();
        (currentWayPointIndex, repathTime) = (0, 0);
    }

    public void ResetStuckTime() => (stuckTime, lastProgressPosition) = (Time.Now + stuckDelay, Position);

    /// <summary>Call it in every update in which the agent should be moving.</summary>
    public bool CheckStuck()
    {
        if (GetHorizontalDistance(lastProgressPosition) >= MinProgress)
            ResetStuckTime();
        return stuckTime < Time.Now;
    }

    /// <summary>The nearest bank along the four axes that is low enough to climb. Without one, a distant point in a random direction.</summary>
    public Vector3 FindGroundPoint()
    {
        var origin = Cell;
        if (!IsWater(origin))
            origin += Vector3Int.Down;
        while (IsWater(origin + Vector3Int.Up))
            origin += Vector3Int.Up;
        Span<bool> isWalled = stackalloc bool[shoreDirections.Length];
        for (var distance = 1; distance <= ShoreSearchDistance; distance++)
            for (var i = 0; i < shoreDirections.Length; i++)
            {
                var cell = origin + shoreDirections[i] * distance;
                if (isWalled[i] || !MovePhysics.IsBlocked(cell))
                    continue;
                if (!MovePhysics.IsBlocked(cell + Vector3Int.Up * 2))
                    return ClampToWorld(cell + shoreDirections[i]);
                isWalled[i] = true;
            }
        return ClampToWorld(origin + GetRandomDirection() * ShoreSearchDistance);
    }
}
