/*
 * Leaves the entity untouched in both steps, answers the steering query with the zero vector and
 * reports every cell as stable and not dangerous.
 */
namespace Tamberlyn.Game;

/// <summary>A mover for entities that never move.</summary>
public sealed class EmptyMover : IMover
{
    public void Move(IMoveable moveable) { }

    public void DoPhysics(IMoveable moveable) { }

    public Vector3 CorrectDirectionForTarget(IMoveable moveable) => Vector3.Zero;

    public bool IsStablePosition(Vector3Int pos) => true;

    public bool IsDangerBlock(Vector3Int pos) => false;
}
