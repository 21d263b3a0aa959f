/*
 * Steers a walker in two stages that meet in the moveable: Move turns the target into a heading
 * and horizontal velocity, and DoPhysics tries a jump, settles the vertical velocity and then
 * moves the entity. The vertical step comes before the movement because the movement adds the
 * resulting speed to the position. The mover itself keeps no state.
 */
namespace Tamberlyn.Game;

/// <summary>Walks on the ground, jumps onto steps and keeps out of water and fire.</summary>
public sealed class WalkMover : IMover
{
    public void Move(IMoveable moveable)
    {
        // Height is ignored, so a target straight above or below counts as reached.
        var direction = moveable.IsCanMove ? Steering.DirectionTo(moveable.Position, moveable.TargetPoint with { Y = moveable.Position.Y }) : Vector3.Zero;
        Steering.SetHeading(moveable, direction, moveable.IsNeedTurnToTarget);
        Steering.Accelerate(moveable);
    }

    public void DoPhysics(IMoveable moveable)
    {
        MovePhysics.TryAutoJump(moveable);
        UpdateVerticalVelocity(moveable);
        Steering.ApplyMovement(moveable, moveable.WalkSpeed);
    }

    /// <summary>A fleeing entity runs five to nine blocks directly away from the target.</summary>
    public Vector3 CorrectDirectionForTarget(IMoveable moveable) =>
        moveable.IsScaryTarget
            ? moveable.Position + Steering.Normalize(moveable.Position - moveable.TargetPoint) * Random.Shared.Next(5, 10)
            : moveable.TargetPoint;

    public bool IsStablePosition(Vector3Int pos) => MovePhysics.IsBlocked(pos + Vector3Int.Down);

    public bool IsDangerBlock(Vector3Int pos) =>
        BlockProvider.Get(pos.X, pos.Y, pos.Z) is BlockDataBase.WaterID or BlockDataBase.LavaID or BlockDataBase.FireID;

    static void UpdateVerticalVelocity(IMoveable moveable)
    {
        if (!moveable.IsCanMove)
        {
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = 0 };
            moveable.WorldVelocity = moveable.WorldVelocity with { Y = 0 };
            return;
        }
        // Gravity builds up only in the air, step by step, so a grounded entity gathers no fall
        // speed.
        if (!moveable.IsGrounded)
        {
            moveable.MoveVelocity += new Vector3(0, MovePhysics.Gravity * Time.PhysicsDelta, 0);
            Steering.DampUpwardVelocity(moveable);
        }
        MovePhysics.CalculateCollisionY(moveable);
    }
}
