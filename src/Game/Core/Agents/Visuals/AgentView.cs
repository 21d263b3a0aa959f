namespace Tamberlyn.Game;

/// <summary>Moves an agent's scene object smoothly after its body, which advances in physics steps and, on a guest, in corrections.</summary>
public sealed class AgentView(Agent agent, Transform transform)
{
    // Per second.
    const float PositionLerpSpeed = 18, RotationLerpSpeed = 4, SpeedLerpSpeed = 10;

    const float TeleportDistance = 6;

    Vector3 position = transform.Position;
    float yaw = agent.RotationY;

    /// <summary>The visible horizontal speed, in blocks per second.</summary>
    public float Speed { get; private set; }

    /// <summary>The horizontal direction that the model faces.</summary>
    public Vector3 Forward => MathF.SinCos(yaw * Angles.ToRadians) is var (sin, cos) ? new Vector3(sin, 0, cos) : default;

    public Vector3 Right => Forward is var forward ? new Vector3(forward.Z, 0, -forward.X) : default;

    /// <summary>Call it every frame. An agent at rest leaves its transform untouched.</summary>
    public void Follow()
    {
        var offset = agent.Position - position;
        var turn = Angles.Difference(yaw, agent.RotationY);
        if (offset.LengthSquared() > TeleportDistance * TeleportDistance)
        {
            Snap();
            return;
        }
        var step = offset * MathF.Min(PositionLerpSpeed * Time.Delta, 1);
        MeasureSpeed(step);
        if (offset.LengthSquared() < 1e-6f && MathF.Abs(turn) < 0.1f)
            return;
        position += step;
        yaw = Angles.Wrap(yaw + turn * MathF.Min(RotationLerpSpeed * Time.Delta, 1));
        transform.SetPositionAndRotation(position, Angles.FromEuler(0, yaw, 0));
    }

    /// <summary>Call it instead of <see cref="Follow"/> while something else, such as a rider, moves the scene object.</summary>
    public void TrackTransform()
    {
        MeasureSpeed(transform.Position - position);
        position = transform.Position;
        agent.RotateAt(transform.Forward);
        yaw = agent.RotationY;
    }

    public void Snap()
    {
        (position, yaw) = (agent.Position, agent.RotationY);
        transform.SetPositionAndRotation(position, Angles.FromEuler(0, yaw, 0));
    }

    void MeasureSpeed(Vector3 step)
    {
        if (Time.Delta > 0)
            Speed += ((step with { Y = 0 }).Length() / Time.Delta - Speed) * MathF.Min(SpeedLerpSpeed * Time.Delta, 1);
    }
}
