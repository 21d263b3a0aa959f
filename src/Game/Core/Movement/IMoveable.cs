namespace Tamberlyn.Game;

/// <summary>
/// An entity moved by an <see cref="IMover"/>: a creature, villager or bot. <see cref="Position"/> is the bottom center of its
/// bounding box, whose half extents are <see cref="IPathFindable.Size"/>.
/// </summary>
public interface IMoveable : IPathFindable
{
    /// <summary>False while dead or being ridden.</summary>
    bool IsCanMove { get; }

    Vector3 Position { get; set; }

    /// <summary>Yaw in degrees.</summary>
    float RotationY { get; set; }

    /// <summary>Movement input set by the mover: (0, 1) is forward, zero is idle.</summary>
    Vector2 InputDirection { get; set; }

    /// <summary>The point to reach, or to flee from.</summary>
    Vector3 TargetPoint { get; set; }
    bool IsScaryTarget { get; }

    /// <summary>The entity's own velocity in local space: X and Z are fractions of its speed, Y is in blocks per second.</summary>
    Vector3 MoveVelocity { get; set; }

    /// <summary>Velocity from external forces such as knockback, in world space, in blocks per second.</summary>
    Vector3 WorldVelocity { get; set; }
    Vector3 SwimDirection { get; set; }
    Vector3 FlightDirection { get; set; }

    /// <summary>Swim or fly along the stored direction instead of towards the target.</summary>
    bool IsByDirection { get; }

    /// <summary>Preferred flight height above ground or water, in blocks.</summary>
    float PrefferableHeight { get; }
    bool IsJumping { get; set; }
    bool IsGrounded { get; set; }
    float JumpHeight { get; }

    // Blocks per second.
    float FlySpeed { get; }
    float WalkSpeed { get; }
    float SwimSpeed { get; }
    MoveState MoveState { get; }

    /// <summary>The entity turns to face its walking direction.</summary>
    bool IsNeedTurnToTarget { get; }

    /// <summary>Game time until which the entity counts as swimming.</summary>
    float SwimTime { get; set; }
    bool IsAccelerated { get; }

    /// <summary>A land creature: it floats up in water instead of diving.</summary>
    bool IsOnGroundLife { get; }
}
