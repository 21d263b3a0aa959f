namespace Tamberlyn.Game;

/// <summary>Finds paths through the block grid on a worker thread.</summary>
public interface IPathfinder
{
    /// <summary>The last cell the entity reaches when moving in a straight line towards the end point.</summary>
    Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable);

    /// <summary>The path's waypoints, beginning with the start. An unreachable target gives a partial path towards it.</summary>
    Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable);
}
