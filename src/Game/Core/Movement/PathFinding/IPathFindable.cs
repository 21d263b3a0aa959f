namespace Tamberlyn.Game;

/// <summary>What a pathfinder needs to know about an entity. Called on worker threads, so read only blocks and immutable data.</summary>
public interface IPathFindable
{
    /// <summary>Half extents of the bounding box.</summary>
    Vector3 Size { get; }

    /// <summary>Whether the entity can stay in the cell without falling.</summary>
    bool IsStablePosition(Vector3Int pos);

    /// <summary>Whether the block in the cell harms the entity, or the entity avoids standing on it.</summary>
    bool IsDangerBlock(Vector3Int pos);
}
