namespace Tamberlyn.Game;

/// <summary>
/// Anybody can know where players arrive, and leave traps or beasts there, or take the ground away. So nothing but other players hurts whoever has just
/// arrived, until they have had time to leave or, in single player, stand on untouched land.
/// </summary>
public sealed partial class LocalPlayer
{
    /// <summary>Long enough to look around, and to climb out of a pit or down from a tower.</summary>
    const float ArrivalSeconds = 30;

    /// <summary>Farther away, and where nobody has dug or built, the player has got out of whatever closed room it was.</summary>
    const float MaxArrivalRoom = 16;

    /// <summary>After the <see cref="ArrivalSeconds"/>. Who is still there by then wants to be, or will ask to be freed.</summary>
    const float MaxArrivalRoomSeconds = 150;

    float arrivingUntil;

    /// <summary>In an online world, until the player has left it, or for three minutes. As long, no fall, trap, explosion or liquid there hurts.</summary>
    Vector3? arrivalPosition;

    /// <summary>Where the land was looked at last.</summary>
    Vector3Int judgedCell;

    bool IsArriving => Time.Now < arrivingUntil;

    internal void BeginArrival() => (arrivingUntil, arrivalPosition, judgedCell) = (Time.Now + ArrivalSeconds, Entity.Runner is { IsOnline: true } ? Destination : null, default);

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
    void UpdateArrival()
    {
        if (Time.Now > arrivingUntil + MaxArrivalRoomSeconds)
            arrivalPosition = null;
        var isOnline = Entity.Runner is { IsOnline: true };
        if (!(isOnline ? arrivalPosition is { } arrival && ((arrival - Destination) with { Y = 0 }).Length() > MaxArrivalRoom : IsArriving)
            || !IsHitGround() || judgedCell == Entity.StandingCell || Entity.IsBodyIn(BlockDataBase.LavaID) || PlayerEntity.IsLiquid(Entity.EyePosition))
            return;
        judgedCell = Entity.StandingCell;
        if (WorldEntity.Instance!.Edits.IsUntouched(judgedCell, isOnline ? new(2, 1, 2) : new(8, 4, 8)))
            (arrivingUntil, arrivalPosition) = (isOnline ? arrivingUntil : 0, null);
    }

    internal void EndArrival() => (arrivingUntil, arrivalPosition) = (0, null);

    /// <summary>Returns true if the hit doesn't count. Lava, fire and deep water, which would go on hurting, take the player to harmless land instead.</summary>
    internal bool TrySpareOnArrival(int damage, PlayerEntity.DamagerSource source)
    {
        var isLasting = source == PlayerEntity.DamagerSource.Self && selfDamageCause is PlayerEntity.DeathCause.Lava or PlayerEntity.DeathCause.Fire or PlayerEntity.DeathCause.Water;
        if (!(IsArriving || (isLasting || source == PlayerEntity.DamagerSource.Trap) && arrivalPosition is not null) || source == PlayerEntity.DamagerSource.Player || damage >= ConsoleManager.LethalDamage)
            return false;
        if (isLasting)
            MoveToLand(FindDryArrival() ?? RespawnPointFinder.FindOpenLandNear(Entity.StandingCell, MaxDetour) ?? RespawnPointFinder.FindToday(Entity.StandingCell) ?? Entity.Transform.Position);
        return true;

        // From land below, nobody gets back to a home in the sky.
        Vector3? FindDryArrival() =>
            arrivalPosition is { } arrival && Vector3Int.CellOf(arrival) is var cell && BodyPlacement.CanStandIn(cell) && !BodyPlacement.IsNearLavaOrFire(cell) ? arrival : null;
    }
}
