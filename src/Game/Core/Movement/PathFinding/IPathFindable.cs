namespace Tamberlyn.Game;

/// <summary>What the path finder asks of a body. It asks on worker threads: answer from blocks and fixed data alone.</summary>
public interface IPathFindable
{
    /// <summary>Half lengths of the body.</summary>
    Vector3 Size { get; }

    /// <summary>The body can stay in the cell.</summary>
    bool IsStablePosition(Vector3Int pos);

    /// <summary>The block in the cell hurts the body.</summary>
    bool IsDangerBlock(Vector3Int pos);
}
