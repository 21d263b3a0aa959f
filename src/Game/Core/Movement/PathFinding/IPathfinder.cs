namespace Tamberlyn.Game;

/// <summary>Finds ways through the blocks, on a worker.</summary>
public interface IPathfinder
{
    /// <summary>The last cell that the body reaches when it goes straight for the end.</summary>
    Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable);

    /// <summary>The corners of the way, the start first. A target out of reach gives the way towards it.</summary>
    Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable);
}
