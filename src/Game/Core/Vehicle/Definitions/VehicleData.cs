namespace Tamberlyn.Game;

public enum ETransportType
{
    Ground,
    Helicopter,

    /// <summary>Has no movement of its own.</summary>
    Airplane,
}

/// <summary>The tuning of one vehicle. Speeds are in blocks per second, rates in units per second.</summary>
public sealed class VehicleData
{
    public float maxVelocity = 1;
    public float maxVerticalVelocity;
    public float maxBackVelocity = 1;

    /// <summary>Also the braking rate, and the rate at which the vertical speed changes.</summary>
    public float acceleration = 1;
    public float deceleration = 0.25f;
    public float backAcceleration = 0.25f;

    /// <summary>The steering limit, before <see cref="VehicleSettings.steerMultiplier"/>.</summary>
    public float maxSteer = 0.5f;
    public float steering = 1;

    /// <summary>Has no effect.</summary>
    public int slopeDown;

    /// <summary>The highest step that the vehicle climbs, in blocks.</summary>
    public int slopeUp;

    /// <summary>The speed at which it rebounds from an accident.</summary>
    public float accidentBounce = 2;

    /// <summary>The prefix of the rider's animation states. Without one the rider is hidden.</summary>
    public string? attachment;
    public ETransportType type;
    public float durability = 100;
    public bool isInvinsible;
    public AudioClip? hornOverride, signalOverride, alarmOverride, movementOverride;

    public void Set(float maxVelocity, float maxBackVelocity, float acceleration, float deceleration, float backAcceleration, float maxSteer, float steering,
        int slopeDown, int slopeUp, float accidentBounce, float durability)
    {
        (this.maxVelocity, this.maxBackVelocity) = (maxVelocity, maxBackVelocity);
        (this.acceleration, this.deceleration, this.backAcceleration) = (acceleration, deceleration, backAcceleration);
        (this.maxSteer, this.steering, this.slopeDown, this.slopeUp) = (maxSteer, steering, slopeDown, slopeUp);
        (this.accidentBounce, this.durability) = (accidentBounce, durability);
    }
}
