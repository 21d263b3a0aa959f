namespace Tamberlyn.Game;

/// <summary>The settings that all vehicles share.</summary>
public sealed class VehicleSettings
{
    /// <summary>The path of a template with a <see cref="VehicleEffect"/>.</summary>
    public string? tireEffectPrefab;

    /// <summary>How fast a steering wheel turns, in degrees per second.</summary>
    public float steerWheelRotationMultiplier = 100;

    /// <summary>Scales the spin of wheels; a rotor's speed in degrees per second.</summary>
    public float rotationMultiplier = 1000;
    public float wheelsAngle = 30;
    public AudioClip? defaultSignalSound, defaultAlarmSound, defaultHornSound, defaultMovementSound, burningSound;
    public AudioClip[] explosionSound = [], crashSound = [];

    /// <summary>Has no effect.</summary>
    public bool despawnVehiclesWhenOwnerLeave;
    public bool hitEntities = true;
    public bool damageEntities = true;

    // Per block that the vehicle moves in one tick.
    public float damageEntitiesMultiplier = 20;
    public float entityHitStrength = 3;
    public float vehicleDamageMultiplier = 10;

    /// <summary>The lowest speed at which creatures and villagers are hit, in blocks per second.</summary>
    public float entityDamageVelocityThreshold = 3;

    /// <summary>Seconds from the loss of all durability to the explosion.</summary>
    public float vehicleDestroyTimer = 5;
    public float steerMultiplier = 3;
}
