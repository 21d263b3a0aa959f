/*
 * Keeps two independent searches running from this object's position, one straight ahead and one
 * along a full path. Each physics step polls both tasks without blocking: a finished result is
 * published and drawn, then the next search starts from the current positions. At most one search
 * of each kind is pending, so slow searches only lower the refresh rate.
 */
namespace Tamberlyn.Game;

/// <summary>Repeatedly requests a straight move and a full path to its two targets, and draws the results as lines.</summary>
public sealed class DummyPathfinder : Component
{
    public SceneObject? targetPositionStraightAhead;
    public SceneObject? targetPositionSideway;

    /// <summary>The agent that paths are searched for; its size decides where it fits.</summary>
    public IPathFindable moveable = null!;

    public IPathfinder pathfinder = new CharacterPathFinding();

    /// <summary>
    /// Null until the first search starts; afterwards it holds the latest one, pending or finished.
    /// </summary>
    Task<Vector3Int>? taskFinderStraight;
    Task<Vector3Int[]>? taskFinderSideWay;
    LineRenderer straightLine = null!;
    LineRenderer pathLine = null!;

    /// <summary>Result of the last straight-ahead search.</summary>
    public Vector3Int endPoint { get; private set; }
    public Vector3Int[] waypoints { get; private set; } = [];

    protected override void OnStart()
    {
        straightLine = AddLine(new Color(0, 1, 1));
        pathLine = AddLine(Color.Green);
    }

    protected override void OnPhysicsStep()
    {
        FindStraight();
        FindSideway();
    }

    void FindStraight()
    {
        // A failed or cancelled search is not read, so the previous end point and line stay until
        // a later search succeeds.
        if (taskFinderStraight is { IsCompletedSuccessfully: true } done)
        {
            endPoint = done.GetAwaiter().GetResult();
            // The line starts where the object is now, which may differ from where the search
            // began.
            straightLine.SetPoints([Transform.Position, endPoint]);
        }
        // The pattern covers both null and completed, so a pending search blocks a new one, while
        // a failed one is retried.
        if (targetPositionStraightAhead.Exists() && taskFinderStraight is null or { IsCompleted: true })
            taskFinderStraight = pathfinder.FindFarestStraightAheadPoint(Transform.Position.ToV3Int(), targetPositionStraightAhead!.Transform.Position.ToV3Int(), moveable);
    }

    void FindSideway()
    {
        if (taskFinderSideWay is { IsCompletedSuccessfully: true } done)
        {
            waypoints = done.GetAwaiter().GetResult();
            pathLine.SetPoints(Array.ConvertAll(waypoints, static cell => (Vector3)cell));
        }
        if (targetPositionSideway.Exists() && taskFinderSideWay is null or { IsCompleted: true })
            taskFinderSideWay = pathfinder.FindPathToPoint(Transform.Position.ToV3Int(), targetPositionSideway!.Transform.Position.ToV3Int(), moveable);
    }

    LineRenderer AddLine(Color color)
    {
        var line = new SceneObject("Path", Transform).Add<LineRenderer>();
        line.Colors = color;
        return line;
    }
}
