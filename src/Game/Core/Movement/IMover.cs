namespace Tamberlyn.Game;

/// <summary>A movement mode. Movers are stateless and shared; all state is kept in the <see cref="IMoveable"/>.</summary>
public interface IMover
{
    /// <summary>Steers the entity towards its target.</summary>
    void Move(IMoveable moveable);

    /// <summary>Advances the entity by one physics step, colliding with blocks.</summary>
    void DoPhysics(IMoveable moveable);

    /// <summary>The point to move to: the target itself, or a point away from it when fleeing.</summary>
    Vector3 CorrectDirectionForTarget(IMoveable moveable);

    /// <summary>Also called on worker threads, as is <see cref="IsDangerBlock"/>.</summary>
    bool IsStablePosition(Vector3Int pos);

    bool IsDangerBlock(Vector3Int pos);
}
