namespace Tamberlyn.Game;

/// <summary>What hard landings do to the local player.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Long enough to see that the ground or the ladder is gone.</summary>
    const float ChangeSeconds = 60;

    /// <summary>As long as a fall through the whole world takes.</summary>
    const float CushionSeconds = 6;

    readonly FallTracker fall = new();
    float cushionedUntil;

    /// <summary>Where others, fire or liquids have just changed blocks.</summary>
    readonly HashSet<(int X, int Z)> changedColumns = [];
    float changedUntil;

    /// <summary>Raised after a hard landing.</summary>
    event Action? Landed;

    /// <summary>Disables fall damage.</summary>
    public bool IsFeatherFall { get; set; }

    bool IsHitGround() => Entity.stateData.isGrounded && controller.playerMoveState != PlayerMoveState.Fly;

    /// <summary>
    /// Another player's building may have a room where this one stands, and a modified client could take the ground, a bridge or a ladder away in a
    /// moment. So a fall past such a place doesn't hurt for a while.
    /// </summary>
    internal void CushionFall(Vector3Int changedCell)
    {
        if (Time.Now > changedUntil)
            changedColumns.Clear();
        changedColumns.Add((changedCell.X, changedCell.Z));
        changedUntil = Time.Now + ChangeSeconds;
    }

    /// <summary>Forgets the fall in progress.</summary>
    internal void ResetFallDamageValue() => fall.Reset();

    void FallDamage()
    {
        if (!Entity.IsVulnerable)
            return;
        if (Time.Now < changedUntil && changedColumns.Contains((Entity.StandingCell.X, Entity.StandingCell.Z)))
            cushionedUntil = Time.Now + CushionSeconds;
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
