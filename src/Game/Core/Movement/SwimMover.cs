/*
 * Steers a swimmer in two stages that share their state only through the moveable: Move sets the
 * heading, horizontal velocity and wanted vertical speed, and DoPhysics then applies gravity and
 * collision to that speed before it shifts the entity. IsOnGroundLife splits off land creatures,
 * which get only a minimum upward speed. CorrectDirectionForTarget works out a point to swim to
 * from the entity's target.
 */
namespace Tamberlyn.Game;

/// <summary>Swims in all directions. Land creatures float up instead.</summary>
public sealed class SwimMover : IMover
{
    /// <summary>How long after a stroke the entity still counts as swimming.</summary>
    const float StrokeSeconds = 0.5f;

    public void Move(IMoveable moveable)
    {
        var direction = Vector3.Zero;
        if (moveable.IsCanMove)
            moveable.SwimDirection = direction = moveable.IsByDirection
                ? Steering.Normalize(moveable.SwimDirection)
                : Steering.DirectionTo(moveable.Position, moveable.TargetPoint);
        Steering.SetHeading(moveable, direction, faceDirection: true);
        Steering.Accelerate(moveable);
        if (moveable.IsOnGroundLife)
        {
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = MathF.Max(moveable.MoveVelocity.Y, MovePhysics.SwimMaxY) };
            return;
        }
        moveable.SwimTime = Time.Now + StrokeSeconds;
        // A direction set above is a unit vector or zero, so its Y stays within -1 to 1 and the
        // clamp only bites when SwimSpeed is below 1.
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = Math.Clamp(moveable.SwimDirection.Y, -moveable.SwimSpeed, moveable.SwimSpeed) };
    }

    public void DoPhysics(IMoveable moveable)
    {
        UpdateVerticalVelocity(moveable);
        Steering.ApplyMovement(moveable, moveable.SwimSpeed);
    }

    /// <summary>Follows the target's depth, or flees downwards.</summary>
    public Vector3 CorrectDirectionForTarget(IMoveable moveable)
    {
        var (position, target) = (moveable.Position, moveable.TargetPoint);
        if (moveable.IsScaryTarget)
            return position + Steering.Normalize(position - target) with { Y = -moveable.SwimSpeed };
        // Zero means level, which is one block above the target's rounded height: for a target at
        // 10, a swimmer at 11 gives 0, and one at 10 gives 1 and rises.
        var depth = MathF.Round(target.Y) - (MathF.Round(position.Y) - 1);
        return position + Steering.Normalize(target - position) with { Y = MathF.Sign(depth) * moveable.SwimSpeed };
    }

    public bool IsStablePosition(Vector3Int pos) => true;

    public bool IsDangerBlock(Vector3Int pos) => BlockProvider.Get(pos.X, pos.Y, pos.Z) is BlockDataBase.LavaID or BlockDataBase.FireID;

    static void UpdateVerticalVelocity(IMoveable moveable)
    {
        if (!moveable.IsCanMove)
        {
            moveable.MoveVelocity = moveable.WorldVelocity with { Y = 0 };
            return;
        }
        var speed = moveable.MoveVelocity.Y;
        var gravityStep = MovePhysics.SwimGravity * Time.PhysicsDelta;
        // Below -SwimMaxY the step is subtracted, which with a negative SwimGravity brakes a fast
        // descent; otherwise sinking stops at that limit.
        speed = speed < -MovePhysics.SwimMaxY ? speed - gravityStep : MathF.Max(speed + gravityStep, -MovePhysics.SwimMaxY);
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = speed };
        Steering.DampUpwardVelocity(moveable);
        MovePhysics.CalculateCollisionY(moveable);
    }
}
