namespace Tamberlyn.Game;

/// <summary>What all movers do to bring a body on its way.</summary>
static class Steering
{
    /// <summary>How much of its speed a body gains or loses in a second: it starts and stops at once, but not with a jerk.</summary>
    const float InputUpdateSpeed = 25;

    /// <summary>Whoever is this close to the target has arrived.</summary>
    const float Arrived = 0.1f;

    /// <summary>From a place to another as a direction, or zero when it is reached.</summary>
    public static Vector3 Towards(Vector3 place, Vector3 target) => Vector3.Distance(place, target) > Arrived ? Vector3.Normalize(target - place) : Vector3.Zero;

    public static Vector3 Normalize(Vector3 way) => way.Length() > 1e-5f ? Vector3.Normalize(way) : Vector3.Zero;

    /// <summary>Has the body head for a direction; zero lets it rest.</summary>
    public static void Head(IMoveable moveable, Vector3 direction, bool isTurning)
    {
        moveable.InputDirection = direction == Vector3.Zero ? Vector2.Zero : Vector2.UnitY;
        if (isTurning && (direction.X != 0 || direction.Z != 0))
            moveable.RotationY = Angles.Wrap(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees);
    }

    /// <summary>Brings the body's motion closer to what it steers.</summary>
    public static void Follow(IMoveable moveable)
    {
        var input = moveable.InputDirection;
        if (input.LengthSquared() > 1)
            input = Vector2.Normalize(input);
        var most = InputUpdateSpeed * Time.Delta;
        var velocity = moveable.MoveVelocity;
        moveable.MoveVelocity = new Vector3(MovePhysics.Towards(velocity.X, input.X, most), velocity.Y, MovePhysics.Towards(velocity.Z, input.Y, most));
    }

    /// <summary>The step itself, after the vertical speed is settled.</summary>
    public static void Advance(IMoveable moveable, float speed)
    {
        var way = MovePhysics.CalculateCollisionXZ(moveable, MovePhysics.TranslateVelocityXZ(moveable, speed));
        way.Y = (moveable.MoveVelocity.Y + moveable.WorldVelocity.Y) * Time.PhysicsDelta;
        moveable.Position += way;
        if (moveable.IsGrounded)
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = 0 };
        MovePhysics.LimitBounds(moveable);
    }

    /// <summary>Pushes upwards lose against gravity.</summary>
    public static void SlowRise(IMoveable moveable)
    {
        if (moveable.WorldVelocity.Y > 0)
            moveable.WorldVelocity = moveable.WorldVelocity with { Y = MathF.Max(moveable.WorldVelocity.Y + MovePhysics.Gravity * Time.PhysicsDelta, 0) };
    }
}
