namespace Tamberlyn.Game;

/// <summary>A way of getting along. One mover serves all bodies: what lasts is kept in the body.</summary>
public interface IMover
{
    /// <summary>Steers the body towards its target.</summary>
    void Move(IMoveable moveable);

    /// <summary>Takes the body one physics step further through the blocks.</summary>
    void DoPhysics(IMoveable moveable);

    /// <summary>A point to make for: the target itself, or a place away from it when it frightens the body.</summary>
    Vector3 CorrectDirectionForTarget(IMoveable moveable);

    /// <summary>Also called on worker threads, like the next.</summary>
    bool IsStablePosition(Vector3Int pos);

    bool IsDangerBlock(Vector3Int pos);
}
