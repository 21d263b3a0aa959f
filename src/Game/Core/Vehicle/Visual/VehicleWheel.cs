namespace Tamberlyn.Game;

/// <summary>Spins and steers the bone of a wheel or rotor.</summary>
public sealed class VehicleWheel
{
    public enum EWheelType { AlwaysRotate, RotateOnVelocity, RotateOnRotation, Rotor }

    /// <summary>Below this speed, in blocks per second, a tire leaves a mark even on a straight line.</summary>
    const float MaxMarkingSpeed = 7;

    /// <summary>Keeps the tire mark above the ground, in blocks.</summary>
    const float EffectHeight = 0.025f;

    public bool useSteer;
    public EWheelType type = EWheelType.RotateOnVelocity;
    public bool useEffects = true;

    /// <summary>The bone at the axle.</summary>
    public required Transform holder;

    VehicleEffect? effects;

    // In degrees.
    float rotation, steer;
    float rotMultiplier, steerMultiplier, wheelsAngle;

    /// <param name="body">The transform whose y = 0 is the ground.</param>
    public void Init(Transform body)
    {
        var settings = VehicleDatabase.Settings;
        (rotMultiplier, steerMultiplier, wheelsAngle) = (settings.rotationMultiplier, settings.steerWheelRotationMultiplier, settings.wheelsAngle);
        if (!useEffects || settings.tireEffectPrefab is not { } path)
            return;
        effects = Assets.Load<Template>(path)?.Instantiate(body).Get<VehicleEffect>();
        effects?.Transform.LocalPosition = body.InverseTransformPoint(holder.Position) with { Y = EffectHeight };
    }

    /// <summary>The distance (negative in reverse) and the angle (positive when steering left) are per <see cref="VehicleVisual.ReferenceFrameSeconds"/>.</summary>
    public void Animate(float distance, float angle, bool touchesGround)
    {
        var spin = type switch
        {
            EWheelType.RotateOnVelocity => distance,
            EWheelType.RotateOnRotation => Math.Clamp(angle * 5, -6, 6),
            _ => 1,
        };
        rotation = (rotation + spin * rotMultiplier * Time.Delta) % 360;
        if (useSteer)
            steer += Math.Clamp(-Math.Sign(angle) * wheelsAngle - steer, -steerMultiplier * Time.Delta, steerMultiplier * Time.Delta);
        holder.LocalRotation = type == EWheelType.Rotor ? Angles.FromEuler(0, rotation, 0) : Angles.FromEuler(rotation, steer, 0);
        effects?.SetState(
            trail: touchesGround && (Math.Abs(angle) > 0.1f || distance < MaxMarkingSpeed * VehicleVisual.ReferenceFrameSeconds),
            ps: touchesGround && distance > 0.01f && !useSteer);
    }
}
