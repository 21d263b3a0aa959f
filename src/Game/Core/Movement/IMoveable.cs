namespace Tamberlyn.Game;

/// <summary>
/// A body that <see cref="IMover"/>s move: a creature, a villager or a bot. Its feet stand at <see cref="Position"/>;
/// it reaches <see cref="IPathFindable.Size"/> to all sides and twice that upwards.
/// </summary>
public interface IMoveable : IPathFindable
{
    /// <summary>False for the dead and for those that somebody rides.</summary>
    bool IsCanMove { get; }

    Vector3 Position { get; set; }

    /// <summary>Yaw in degrees.</summary>
    float RotationY { get; set; }

    /// <summary>What the mover steers: (0, 1) is ahead, zero is rest.</summary>
    Vector2 InputDirection { get; set; }

    /// <summary>The point to reach, or to flee from.</summary>
    Vector3 TargetPoint { get; set; }
    bool IsScaryTarget { get; }

    /// <summary>The body's own motion as it sees it: x and z are parts of its speed, y is blocks per second.</summary>
    Vector3 MoveVelocity { get; set; }

    /// <summary>Pushes from outside, in blocks per second along the axes of the world.</summary>
    Vector3 WorldVelocity { get; set; }
    Vector3 SwimDirection { get; set; }
    Vector3 FlightDirection { get; set; }

    /// <summary>Swim or fly along the stored direction instead of towards the target.</summary>
    bool IsByDirection { get; }

    /// <summary>The height above ground or water at which a flier feels well, in blocks.</summary>
    float PrefferableHeight { get; }
    bool IsJumping { get; set; }
    bool IsGrounded { get; set; }
    float JumpHeight { get; }

    // Blocks per second.
    float FlySpeed { get; }
    float WalkSpeed { get; }
    float SwimSpeed { get; }
    MoveState MoveState { get; }

    /// <summary>The body looks where it walks.</summary>
    bool IsNeedTurnToTarget { get; }

    /// <summary>Until when the body counts as swimming, in game time.</summary>
    float SwimTime { get; set; }
    bool IsAccelerated { get; }

    /// <summary>Lives on land: it floats up in water instead of diving.</summary>
    bool IsOnGroundLife { get; }
}
