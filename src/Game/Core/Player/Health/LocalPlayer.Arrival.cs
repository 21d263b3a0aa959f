namespace Tamberlyn.Game;

/// <summary>
/// Anybody can know where players arrive, and leave traps or beasts there, or take the ground away. So nothing but other players hurts whoever has just
/// arrived, until they have had time to leave or, in single player, stand on untouched land.
/// </summary>
public sealed partial class LocalPlayer
{
    /// <summary>Long enough to look around, and to climb out of a pit or down from a tower.</summary>
    const float ArrivalSeconds = 30;

    float arrivingUntil;

    /// <summary>Where the land was looked at last.</summary>
    Vector3Int judgedCell;

    bool IsArriving => Time.Now < arrivingUntil;

    void BeginArrival() => (arrivingUntil, judgedCell) = (Time.Now + ArrivalSeconds, default);

    /// <summary>The master sends the player to the world's fixed start. Who is there already may have been led away from others, or out of lava.</summary>
    internal void ArriveAtStart(Vector3 position, Vector2 rotation)
    {
        var distance = Vector3.Distance(Entity.Transform.Position, position);
        if (distance < 1)
            ForceRotate(rotation.X, rotation.Y);
        if (distance <= MaxDetour)
            return;
        PerformTeleport(position, rotation);
        BeginArrival();
        isAtSharedSpawn = true;
    }

    /// <summary>Called in each tick.</summary>
    void EndArrivalOnUntouchedLand()
    {
        if (!IsArriving || Entity.Runner is { IsOnline: true } || !IsHitGround() || judgedCell == Entity.StandingCell || Entity.IsBodyIn(BlockDataBase.LavaID) || PlayerEntity.IsLiquid(Entity.EyePosition))
            return;
        judgedCell = Entity.StandingCell;
        var reach = new Vector3Int(8, 4, 8);
        if (new CellBox(judgedCell - reach, judgedCell + reach).All(static cell => WorldEntity.Instance!.Edits.GetRecordedChange(cell) is null))
            EndArrival();
    }

    internal void EndArrival() => arrivingUntil = 0;

    /// <summary>Returns true if the hit doesn't count. What would go on hurting, such as lava, takes the player to harmless land instead.</summary>
    internal bool TrySpareOnArrival(int damage, PlayerEntity.DamagerSource source)
    {
        if (!IsArriving || source == PlayerEntity.DamagerSource.Player || damage >= ConsoleManager.LethalDamage)
            return false;
        if (source == PlayerEntity.DamagerSource.Trap
            || source == PlayerEntity.DamagerSource.Self && selfDamageCause is PlayerEntity.DeathCause.Lava or PlayerEntity.DeathCause.Fire or PlayerEntity.DeathCause.Water)
            MoveToLand(RespawnPointFinder.FindOpenLandNear(Entity.StandingCell, MaxDetour) ?? RespawnPointFinder.FindToday(Entity.StandingCell) ?? Entity.Transform.Position);
        return true;
    }
}
