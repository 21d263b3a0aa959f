using System.Collections;

namespace Tamberlyn.Game;

/// <summary>What hard landings do to the local player.</summary>
public sealed partial class LocalPlayer
{
    readonly FallTracker fall = new();

    /// <summary>Raised after a hard landing.</summary>
    event Action? Landed;

    /// <summary>Disables fall damage.</summary>
    public bool IsFeatherFall { get; set; }

    bool IsHitGround() => Entity.stateData.isGrounded && controller.playerMoveState != PlayerMoveState.Fly;

    /// <summary>Forgets the fall in progress.</summary>
    void ResetFallDamageValue() => fall.Reset();

    IEnumerator ResetFallDamage()
    {
        yield return Wait.Seconds(1);
        fall.isTookFirstFallDamage = true;
    }

    void FallDamage()
    {
        if (!Entity.IsVulnerable)
            return;
        // A fast fall can reach the bottom of a pool before the player counts as swimming.
        var isCushioned = controller.playerMoveState == PlayerMoveState.Fly || Entity.stateData.isSwim || PlayerEntity.IsLiquid(Entity.EyePosition);
        if (fall.Update(controller.Velocity.Y, isCushioned, IsHitGround()) is not { } damage || IsFeatherFall)
            return;
        if (Entity.Mount is { } mount)
            mount.TakeDamageLPC(damage);
        else
            Entity.DamageSelf(damage, PlayerEntity.DeathCause.Fall);
        SafeEvent.Raise(Landed);
    }
}
