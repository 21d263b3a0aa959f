namespace Tamberlyn.Game;

/// <summary>Steering and integration shared by all movers.</summary>
static class Steering
{
    /// <summary>Acceleration in multiples of full speed per second: nearly instant, but without a jerk.</summary>
    const float InputUpdateSpeed = 25;

    /// <summary>An entity this close to its target has arrived, in blocks.</summary>
    const float ArrivalDistance = 0.1f;

    /// <summary>The unit direction to the target, or zero on arrival.</summary>
    public static Vector3 DirectionTo(Vector3 position, Vector3 target) => Vector3.Distance(position, target) > ArrivalDistance ? Vector3.Normalize(target - position) : Vector3.Zero;

    public static Vector3 Normalize(Vector3 displacement) => displacement.Length() > 1e-5f ? Vector3.Normalize(displacement) : Vector3.Zero;

    /// <summary>Sets the movement input and optionally the yaw. A zero direction stops the entity.</summary>
    public static void SetHeading(IMoveable moveable, Vector3 direction, bool faceDirection)
    {
        moveable.InputDirection = direction == Vector3.Zero ? Vector2.Zero : Vector2.UnitY;
        if (faceDirection && (direction.X != 0 || direction.Z != 0))
            moveable.RotationY = Angles.Wrap(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees);
    }

    /// <summary>Accelerates the horizontal velocity towards the movement input.</summary>
    public static void Accelerate(IMoveable moveable)
    {
        var input = moveable.InputDirection;
        if (input.LengthSquared() > 1)
            input = Vector2.Normalize(input);
        var maxDelta = InputUpdateSpeed * Time.Delta;
        var velocity = moveable.MoveVelocity;
        moveable.MoveVelocity = new Vector3(MovePhysics.MoveTowards(velocity.X, input.X, maxDelta), velocity.Y, MovePhysics.MoveTowards(velocity.Z, input.Y, maxDelta));
    }

    /// <summary>Moves the entity by one physics step. Call it after the vertical velocity has been resolved.</summary>
    public static void ApplyMovement(IMoveable moveable, float speed)
    {
        var displacement = MovePhysics.CalculateCollisionXZ(moveable, MovePhysics.TranslateVelocityXZ(moveable, speed));
        displacement.Y = (moveable.MoveVelocity.Y + moveable.WorldVelocity.Y) * Time.PhysicsDelta;
        moveable.Position += displacement;
        if (moveable.IsGrounded)
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = 0 };
        MovePhysics.LimitBounds(moveable);
    }

    /// <summary>Applies gravity to an upward external velocity until it reaches zero.</summary>
    public static void DampUpwardVelocity(IMoveable moveable)
    {
        if (moveable.WorldVelocity.Y > 0)
            moveable.WorldVelocity = moveable.WorldVelocity with { Y = MathF.Max(moveable.WorldVelocity.Y + MovePhysics.Gravity * Time.PhysicsDelta, 0) };
    }
}
