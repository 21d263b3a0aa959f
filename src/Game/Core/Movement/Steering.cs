namespace Tamberlyn.Game;

/// <summary>Steering and integration shared by all movers.</summary>
static class Steering
{
    /// <summary>Acceleration in multiples of full speed per second: nearly instant, but without a jerk.</summary>
    const float InputUpdateSpeed = 25;

    /// <summary>An entity this close to its target has arrived, in blocks.</summary>
    const float Arrived = 0.1f;

    /// <summary>The unit direction to the target, or zero on arrival.</summary>
    public static Vector3 Towards(Vector3 place, Vector3 target) => Vector3.Distance(place, target) > Arrived ? Vector3.Normalize(target - place) : Vector3.Zero;

    public static Vector3 Normalize(Vector3 way) => way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;

    /// <summary>Sets the movement input and optionally the yaw. A zero direction stops the entity.</summary>
    public static void Head(IMoveable moveable, Vector3 direction, bool isTurning)
    {
        moveable.InputDirection = direction == Vector3.Zero ? Vector2.Zero : Vector2.UnitY;
        if (isTurning && (direction.X != 0 || direction.Z != 0))
            moveable.RotationY = Angles.Wrap(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees);
    }

    /// <summary>Accelerates the horizontal velocity towards the movement input.</summary>
    public static void Follow(IMoveable moveable)
    {
        var input = moveable.InputDirection;
        if (input.LengthSquared() > 1)
            input = Vector2.Normalize(input);
        var most = InputUpdateSpeed * Time.Delta;
        var velocity = moveable.MoveVelocity;
        moveable.MoveVelocity = new Vector3(MovePhysics.Towards(velocity.X, input.X, most), velocity.Y, MovePhysics.Towards(velocity.Z, input.Y, most));
    }

    /// <summary>Moves the entity by one physics step. Call it after the vertical velocity has been resolved.</summary>
    public static void Advance(IMoveable moveable, float speed)
    {
        var way = MovePhysics.CalculateCollisionXZ(moveable, MovePhysics.TranslateVelocityXZ(moveable, speed));
        way.Y = (moveable.MoveVelocity.Y + moveable.WorldVelocity.Y) * Time.PhysicsDelta;
        moveable.Position += way;
        if (moveable.IsGrounded)
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = 0 };
        MovePhysics.LimitBounds(moveable);
    }

    /// <summary>Applies gravity to an upward external velocity until it reaches zero.</summary>
    public static void SlowRise(IMoveable moveable)
    {
        if (moveable.WorldVelocity.Y > 0)
            moveable.WorldVelocity = moveable.WorldVelocity with { Y = MathF.Max(moveable.WorldVelocity.Y + MovePhysics.Gravity * Time.PhysicsDelta, 0) };
    }
}
