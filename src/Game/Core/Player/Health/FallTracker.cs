using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Measures a player's falls and derives the damage of a hard landing.</summary>
sealed class FallTracker
{
    /// <summary>Faster falls hurt. In blocks per tick, like the controller's velocity.</summary>
    const float fallDamageBeginValue = 10 * Runner.TickDelta;
    const float fallDamageMultiplier = 50;
    const float fallDamageCooldown = 1;

    bool isShouldTakeDamageFall;
    float takeDamageFallTime;
    int fallDamage;

    /// <summary>Forgets the fall in progress.</summary>
    public void Reset() => (fallDamage, isShouldTakeDamageFall) = (0, false);

    /// <summary>Called every tick. Returns the damage in the tick of a hard landing, and null otherwise.</summary>
    /// <param name="isCushioned">The player flies, holds on to a ladder, or is in a liquid.</param>
    public int? Update(float verticalVelocity, bool isCushioned, bool isOnGround)
    {
        if (Time.Now <= takeDamageFallTime)
            return null;
        if (isCushioned)
            Reset();
        else if (verticalVelocity < -fallDamageBeginValue)
        {
            isShouldTakeDamageFall = true;
            fallDamage = Math.Max(fallDamage, (int)(-(verticalVelocity + fallDamageBeginValue) * fallDamageMultiplier));
        }
        if (!isShouldTakeDamageFall || !isOnGround)
            return null;
        var damage = fallDamage;
        Reset();
        takeDamageFallTime = Time.Now + fallDamageCooldown;
        return damage;
    }
}
