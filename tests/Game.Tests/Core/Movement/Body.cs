/*
 * Holds the state that a mover reads and writes, with plain properties for what changes and
 * constants for speeds and heights. Questions about cells go back to the mover, and Live drives
 * the mover through simulated time without running game frames.
 */
namespace Tamberlyn.Game.Tests.Core.Movement;

/// <summary>A body for the movers, without an animal around it.</summary>
sealed class Body(IMover mover) : IMoveable
{
    /// <summary>
    /// Half the extent along each axis: a body of 0.3 stops with its centre 0.3 from a wall.
    /// </summary>
    public Vector3 Size { get; set; } = new(0.3f, 0.4f, 0.3f);
    public bool IsStablePosition(Vector3Int pos) => mover.IsStablePosition(pos);
    public bool IsDangerBlock(Vector3Int pos) => mover.IsDangerBlock(pos);
    public bool IsCanMove { get; set; } = true;
    public Vector3 Position { get; set; }
    public float RotationY { get; set; }
    public Vector2 InputDirection { get; set; }
    public Vector3 TargetPoint { get; set; }
    public bool IsScaryTarget { get; set; }
    public Vector3 MoveVelocity { get; set; }
    public Vector3 WorldVelocity { get; set; }
    public Vector3 SwimDirection { get; set; }
    public Vector3 FlightDirection { get; set; }
    public bool IsByDirection { get; set; }
    public float PrefferableHeight => 6;
    public bool IsJumping { get; set; }
    public bool IsGrounded { get; set; }
    public float JumpHeight => 2.6f;
    public float FlySpeed => 4;
    public float WalkSpeed => 2.5f;
    public float SwimSpeed => 2;
    public MoveState MoveState => MoveState.Walk;
    public bool IsNeedTurnToTarget => true;
    public float SwimTime { get; set; }
    public bool IsAccelerated { get; set; }
    public bool IsOnGroundLife { get; set; }

    /// <summary>
    /// Runs whole physics steps and rounds their number up: 0.05 seconds at a delta of 0.02 would
    /// take 3 steps. Each step calls Move before DoPhysics. Returning the body lets a test build
    /// it, run it and read it in one expression.
    /// </summary>
    public Body Live(float seconds)
    {
        for (var step = 0; step < seconds / Time.PhysicsDelta; step++)
        {
            mover.Move(this);
            mover.DoPhysics(this);
        }
        return this;
    }
}
