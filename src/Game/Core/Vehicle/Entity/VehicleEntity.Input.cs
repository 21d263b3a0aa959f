namespace Tamberlyn.Game;

/// <summary>The per-frame update: accumulates the driver's input, and animates the vehicle from its observed movement.</summary>
public sealed partial class VehicleEntity
{
    /// <summary>Released steering returns this many times faster than it builds up.</summary>
    const float SteeringReturnFactor = 100;

    /// <summary>In blocks per second. A slower vehicle counts as standing.</summary>
    const float MinMovingSpeed = 0.6f;

    /// <summary>The controls for the next frame, each from -1 to 1: right, forward and up.</summary>
    Vector3 input;

    /// <summary>In blocks per second.</summary>
    Vector3 observedVelocity;

    public float VelocityRatio => data is null ? 0 : Math.Abs(state.accumulatedVelocity) / data.maxVelocity;

    Vector3 AccumulatedInput => new(state.accumulatedVelocity, state.accumulatedSteering, state.accumulatedHeight);

    /// <summary>Lasts for one frame. All zeros are ignored.</summary>
    public void CacheInput(float horizontal, float vertical, float height)
    {
        if (horizontal != 0 || vertical != 0 || height != 0)
            input = new(horizontal, vertical, height);
    }

    public VehicleInput GetInputs() => new() { input = AccumulatedInput, external = state.externalForce, durability = state.durability };

    /// <summary>Runs before any component's frame update, so that the rider and the camera follow the final pose of the frame.</summary>
    protected override void Render()
    {
        if (visual is null || Time.Delta <= 0)
            return;
        if (HasInputAuthority)
            HandleInputs(data!, input.X, input.Y, input.Z);
        var movement = Transform.Position - visual.GetCachePos();
        var isForward = Vector3.Dot(movement with { Y = 0 }, Transform.Forward) >= 0;
        observedVelocity = movement / Time.Delta;
        state.isMovingCache = movement.Length() > MinMovingSpeed * Time.Delta;
        UpdateSounds(data!);
        visual.alarmAnimator.ShowStopSignals(input.Y < 0 || state.isMovingCache && !isForward);
        visual.ManualUpdate(isForward);
        input = default;
    }

    static float MoveToZero(float value, float step) => value - Math.Clamp(value, -step, step);

    void HandleInputs(VehicleData tuning, float hor, float ver, float height)
    {
        var dt = Time.Delta;
        var velocity = ver == 0 || bPendingDestroy
            ? MoveToZero(state.accumulatedVelocity, dt * tuning.deceleration)
            : state.accumulatedVelocity + dt * ver * (ver > 0 || state.accumulatedVelocity > 0 ? tuning.acceleration : tuning.backAcceleration);
        var steering = hor == 0 ? MoveToZero(state.accumulatedSteering, dt * tuning.steering * SteeringReturnFactor) : state.accumulatedSteering + dt * hor * tuning.steering;
        var lift = height == 0 ? MoveToZero(state.accumulatedHeight, dt * tuning.acceleration) : state.accumulatedHeight + dt * height * tuning.acceleration;
        var maxSteering = tuning.maxSteer * settings.steerMultiplier;
        state.accumulatedVelocity = Math.Clamp(velocity, -tuning.maxBackVelocity, tuning.maxVelocity);
        state.accumulatedSteering = Math.Clamp(steering, -maxSteering, maxSteering);
        state.accumulatedHeight = Math.Clamp(lift, -tuning.maxVerticalVelocity, tuning.maxVerticalVelocity);
    }
}
