using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What a mirror needs to continue an agent's movement until the master's next update.</summary>
/// <param name="Direction">The flight or swim direction.</param>
/// <param name="State">The number of the behaviour state.</param>
public readonly record struct AgentMotion(Vector3 Position, Vector3 TargetPoint, Vector3 Direction, float RotationY, float VerticalSpeed, byte State, byte MoveState)
    : ICallArgument
{
    /// <summary>The range of the call that carries it. Mirrors are drawn up to 64 blocks.</summary>
    public const float Radius = 80;

    // Seconds between updates: at least, while moving, and at most.
    const float MinInterval = 0.1f, MovingInterval = 0.3f, MaxInterval = 1.5f;

    const float MinTargetChange = 0.25f;

    public bool IsValid => WorldBounds.Contains(Position) && WorldBounds.Contains(TargetPoint) && WorldBounds.Contains(Direction)
        && MoveState <= (byte)Game.MoveState.Fly;

    public static AgentMotion Capture(Agent agent, int state) => new(agent.Position, agent.targetPoint,
        agent.moveState == Game.MoveState.Fly ? agent.flightDirection : agent.swimDirection, agent.RotationY, agent.moveVelocity.Y, (byte)state, (byte)agent.moveState);

    /// <summary>Whether to send this, given the last one sent and its age in seconds.</summary>
    public bool IsDue(in AgentMotion sent, float age) => State != sent.State || age >= MaxInterval
        || age >= MovingInterval && Position != sent.Position
        || age >= MinInterval && Vector3.Distance(TargetPoint, sent.TargetPoint) >= MinTargetChange;

    /// <summary>Applies everything but the state.</summary>
    public void ApplyTo(Agent agent)
    {
        agent.isGrounded &= Position.Y == agent.Position.Y && VerticalSpeed == 0;
        (agent.Position, agent.RotationY, agent.targetPoint) = (Agent.ClampToWorld(Position), RotationY, TargetPoint);
        (agent.moveState, agent.flightDirection, agent.swimDirection) = ((MoveState)MoveState, Direction, Direction);
        agent.moveVelocity.Y = Math.Clamp(VerticalSpeed, -Agent.MaxSpeed, Agent.MaxSpeed);
    }
}
