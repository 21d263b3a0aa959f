using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Damage from hard landings. Local player only.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Faster falls hurt. In blocks per tick, like the controller's velocity.</summary>
    const float fallDamageBeginValue = 10 * Runner.TickDelta;
    const float fallDamageMultiplier = 50;
    const float fallDamageCooldown = 1;

    bool isShouldTakeDamageFall;
    float takeDamageFallTime;
    int fallDamage;

    /// <summary>False until just after loading, so that the drop onto the spawn point does not hurt.</summary>
    bool isTookFirstFallDamage;

    /// <summary>Raised on the owner after a hard landing.</summary>
    public event Action? Landed;

    /// <summary>Disables fall damage.</summary>
    public bool IsFeatherFall { get; set; }

    public bool IsHitGround() => stateData.isGrounded && controller is { playerMoveState: not PlayerMoveState.Fly };

    /// <summary>Forgets the fall in progress.</summary>
    public void ResetFallDamageValue() => (fallDamage, isShouldTakeDamageFall) = (0, false);

    IEnumerator ResetFallDamage()
    {
        yield return Wait.Seconds(1);
        isTookFirstFallDamage = true;
    }

    void FallDamage(PlayerControllerSAP controller)
    {
        if (!IsVulnerable || Time.Now <= takeDamageFallTime)
            return;
        // A fast fall can reach the bottom of a pool before the player counts as swimming.
        if (controller.playerMoveState == PlayerMoveState.Fly || stateData.isSwim || IsLiquid(EyePosition))
            ResetFallDamageValue();
        else if (controller.Velocity.Y < -fallDamageBeginValue)
        {
            isShouldTakeDamageFall = true;
            fallDamage = Math.Max(fallDamage, (int)(-(controller.Velocity.Y + fallDamageBeginValue) * fallDamageMultiplier));
        }
        if (isShouldTakeDamageFall && IsHitGround())
            ApplyFallDamage();
    }

    void ApplyFallDamage()
    {
        var (damage, hurts) = (fallDamage, isTookFirstFallDamage && !IsFeatherFall);
        ResetFallDamageValue();
        takeDamageFallTime = Time.Now + fallDamageCooldown;
        isTookFirstFallDamage = true;
        if (!hurts)
            return;
        if (Mount is { } mount)
            mount.TakeDamageLPC(damage);
        else
            DamageSelf(damage);
        SafeEvent.Raise(Landed);
    }
}
