namespace Tamberlyn.Game;

/// <summary>What hard landings do to the local player.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>At least so long, and at most twice as long, a change counts: enough to see that the ground or the ladder is gone.</summary>
    const float ChangeSeconds = 60;

    /// <summary>As long as a fall through the whole world takes.</summary>
    const float CushionSeconds = 6;

    readonly FallTracker fall = new();
    float cushionedUntil;

    /// <summary>Where others, fire or liquids have changed blocks, now and in the period before.</summary>
    HashSet<(int X, int Z)> changedColumns = [], olderColumns = [];
    float periodEnd;

    /// <summary>Raised after a hard landing.</summary>
    event Action? Landed;

    /// <summary>Disables fall damage.</summary>
    public bool IsFeatherFall { get; set; }

    bool IsHitGround() => Entity.stateData.isGrounded && controller.playerMoveState != PlayerMoveState.Fly;

    /// <summary>
    /// Another player's building may have a room where this one stands, and a modified client could take the ground, a bridge or a ladder away in a
    /// moment. So a fall past such a place doesn't hurt for a while.
    /// </summary>
    internal void CushionFall(Vector3Int changedCell) => changedColumns.Add((changedCell.X, changedCell.Z));

    /// <summary>Forgets the fall in progress.</summary>
    internal void ResetFallDamageValue() => fall.Reset();

    void FallDamage()
    {
        if (Time.Now > periodEnd)
        {
            (changedColumns, olderColumns, periodEnd) = (olderColumns, changedColumns, Time.Now + ChangeSeconds);
            changedColumns.Clear();
        }
        if (!Entity.IsVulnerable)
            return;
        var column = (Entity.StandingCell.X, Entity.StandingCell.Z);
        if (!IsHitGround() && (changedColumns.Contains(column) || olderColumns.Contains(column)))
            cushionedUntil = Time.Now + CushionSeconds;
        // A fast fall can reach the bottom of a pool before the player counts as swimming.
        var isCushioned = controller.playerMoveState is PlayerMoveState.Fly or PlayerMoveState.Stair || Entity.stateData.isSwim || PlayerEntity.IsLiquid(Entity.EyePosition);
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
