namespace Tamberlyn.Game;

/// <summary>What hard landings do to the local player.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>In blocks, horizontally. Nobody runs farther before the change is seen.</summary>
    const float MaxCushionDistance = 24;

    /// <summary>As long as a fall through the whole world takes.</summary>
    const float CushionSeconds = 6;

    readonly FallTracker fall = new();
    float cushionedUntil;

    /// <summary>Raised after a hard landing.</summary>
    event Action? Landed;

    /// <summary>Disables fall damage.</summary>
    public bool IsFeatherFall { get; set; }

    bool IsHitGround() => Entity.stateData.isGrounded && controller.playerMoveState != PlayerMoveState.Fly;

    /// <summary>
    /// Another player's building may have a room where this one stands, and a modified client could dig a deep pit in a moment. So a fall just
    /// afterwards doesn't hurt.
    /// </summary>
    internal void CushionFall(Vector3Int changedCell)
    {
        var feet = Entity.Transform.Position;
        if (changedCell.Y < feet.Y && Vector3.Distance(feet with { Y = changedCell.Y }, changedCell) <= MaxCushionDistance)
            cushionedUntil = Time.Now + CushionSeconds;
    }

    /// <summary>Forgets the fall in progress.</summary>
    void ResetFallDamageValue() => fall.Reset();

    void FallDamage()
    {
        if (!Entity.IsVulnerable)
            return;
        // A fast fall can reach the bottom of a pool before the player counts as swimming.
        var isCushioned = controller.playerMoveState == PlayerMoveState.Fly || Entity.stateData.isSwim || PlayerEntity.IsLiquid(Entity.EyePosition);
        var landing = fall.Update(controller.Velocity.Y, isCushioned, IsHitGround());
        var isHarmless = IsFeatherFall || Time.Now < cushionedUntil || IsArriving || arrivalPosition is not null;
        if (landing is not { } damage || isHarmless)
            return;
        if (Entity.Mount is { } mount)
            mount.TakeDamageLPC(damage);
        else
            Entity.DamageSelf(damage, PlayerEntity.DeathCause.Fall);
        SafeEvent.Raise(Landed);
    }
}
