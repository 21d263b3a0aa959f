namespace Tamberlyn.Game;

// The tuning of the status effects, in "Settings/Player". The frequencies are intervals in seconds.

public sealed class RegenerationConfig
{
    /// <summary>Seconds without healing after a hit.</summary>
    public float afterHitDelay;
    public float updateFrequency = 1;

    /// <summary>Health per step.</summary>
    public int basicRegenPerSecond;
    public int bedHealingMultiplier = 1;
    public int minHunger;
    public int minThirst;
    public int zeroHungerDamage;
    public int zeroThirstDamage;
}

public sealed class DrowningConfig
{
    /// <summary>The most air that the player can hold.</summary>
    public int absoluteAirValue = PlayerStateData.Full;
    public int removeAirValue;
    public int damageWater;
    public float frequencyRemoveAir;
    public float frequencyRemoveHealth;
    public float frequencyRestoreAir;
    public float frequencySoundLoseAir;
}

public sealed class FireConfig
{
    public int fireDamage;
    public float fireDamageFrequency;
}

public sealed class LavaConfig
{
    public int lavaDamage;
    public float lavaDamageFrequency;
}

public sealed class WebConfig
{
    public bool ignoreWeb;

    /// <summary>Percentage of the horizontal speed that a web removes.</summary>
    public int slowStrength;
}
