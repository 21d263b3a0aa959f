using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Where the player can act.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks. How far the body of a fast traveller may lag behind what is seen.</summary>
    const float MaxLag = 5;

    /// <summary>In blocks. How far the body may be from <see cref="MasterPosition"/> while its updates are on the way, also in a vehicle over a slow connection.</summary>
    const float MaxMasterLag = 60;

    /// <summary>The same for whoever hits, drags or tames others, which nobody does from a vehicle.</summary>
    const float MaxHitLag = 16;

    /// <summary>In blocks. How far from a bed or a fixed start there may be room for whoever comes back.</summary>
    const float MaxRespawnOffset = 8;

    /// <summary>In blocks. How far the body of a dead player may fall. Farther down, it could draw beasts and storms to somebody who is nowhere near.</summary>
    const float MaxDeathFall = 32;

    /// <summary>How long the first position of a revived player may be on its way.</summary>
    const float MaxRespawnSeconds = 3;

    /// <summary>In blocks. How far the body moves before the master updates <see cref="MasterPosition"/>.</summary>
    const float MasterStep = 4;

    /// <summary>Where the master knows the body to be; default before its first frame there. Guests who followed the body themselves would disagree about it.</summary>
    [Networked(MasterOnly = true)] private partial Vector3 MasterPosition { get; set; }

    /// <summary>Where the player's own peer says that the player is.</summary>
    Vector3 reportedPosition;

    /// <summary>On the master. Kept per player and not per object, or a new object would be a way to anywhere.</summary>
    BodyPosition body = new();

    /// <summary>Where the player has last lain down.</summary>
    Vector3Int? bed;

    /// <summary>Until then, the player may appear where the dead come back.</summary>
    float respawnEnd;

    /// <summary>This peer and the player are both guests.</summary>
    bool IsKnownFromMaster => !IsMine && Runner is { IsMaster: false } runner && owner != runner.MasterPlayer;

    /// <summary>Null before the player's first frame. The master's word about its own player counts, because it decides everything else too.</summary>
    internal Vector3? KnownPosition => IsMine || owner == Runner?.MasterPlayer ? Transform.Position
        : !IsKnownFromMaster ? body.Value
        : MasterPosition == default ? null
        : Vector3.Distance(MasterPosition, reportedPosition) <= MaxMasterLag ? reportedPosition : MasterPosition;

    /// <summary>Whether the player can act at the position. The one answer for every call that concerns a position.</summary>
    public bool CanReach(Vector3 position, float distance) => KnownPosition is { } known && Vector3.Distance(known, position) <= distance;

    /// <summary>The same for what hurts or moves another player, or takes an animal.</summary>
    public bool CanHit(Vector3 position, float distance) => CanReach(position, distance) && (!IsKnownFromMaster || Vector3.Distance(MasterPosition, position) <= distance + MaxHitLag);

    /// <summary>Whether this peer has seen the player lie in that bed.</summary>
    internal bool HasSleptAt(Vector3Int cell) => bed is { } known && Vector3.Distance(known, cell) <= MaxRespawnOffset;

    /// <summary>The master moves the player. Called on every peer.</summary>
    internal void Teleport(Vector3 destination)
    {
        if (Runner is { IsMaster: true })
            body.Teleport(destination);
        Local?.TeleportPlayerLPC(destination);
        Local?.BeginArrival();
    }

    /// <summary>The others see and ask a player only where the body can be.</summary>
    Vector3 CorrectPosition(Vector3 reported)
    {
        reportedPosition = reported;
        if (KnownPosition is not { } known || owner == Runner?.MasterPlayer)
            return reported;
        var expected = isNetDied ? known with { Y = Math.Clamp(reported.Y, known.Y - MaxDeathFall, known.Y) } : known;
        return Vector3.Distance(expected, reported) <= MaxLag ? reported : known;
    }

    /// <summary>
    /// Before anything is believed about the player. This peer may also have become the master just now, and goes on from what the last one knew. Whoever reports another position still has
    /// to travel there.
    /// </summary>
    internal void LocateBody()
    {
        if (Runner is { IsMaster: true } && body.Value is null)
            body.Teleport(MasterPosition != default ? MasterPosition
                : WorldEntity.Instance!.playerSaveDictionary.GetValueOrDefault(Guid)?.GetPosition() ?? LocalPlayer.FindStart(owner).Position);
    }

    /// <summary>Once per frame. The dead stay where they died, because that decides where they respawn.</summary>
    void FollowBody()
    {
        // Who has just got up can still count as asleep.
        if (IsAsleep && KnownPosition is { } asleep && PlayerActions.MayBeBed(Vector3Int.CellOf(asleep)))
            bed = Vector3Int.CellOf(asleep);
        if (Runner is not { IsMaster: true })
            return;
        LocateBody();
        var reported = HasStateAuthority ? Transform.Position : reportedPosition;
        if (Time.Now < respawnEnd && Vector3.Distance(body.Value!.Value, reported) > MaxLag && CanRespawnAt(reported))
        {
            body.Respawn(reported);
            respawnEnd = 0;
        }
        if (!isNetDied)
            body.Follow(reported);
        if (Vector3.Distance(MasterPosition, body.Value!.Value) > MasterStep)
            MasterPosition = body.Value.Value;
    }

    /// <summary>On open land around the place of death, beside the player's bed, or at the world's fixed start.</summary>
    bool CanRespawnAt(Vector3 position) =>
        CanReach(position, RespawnPointFinder.MaxDistance) && OpenLand.Contains(OpenLand.FindStandingCell(Vector3Int.CellOf(position)))
        || (bed ?? WorldEntity.Instance!.playerSaveDictionary.GetValueOrDefault(Guid)?.home?.bed) is { } cell && Vector3.Distance(cell, position) <= MaxRespawnOffset
            && PlayerActions.MayBeBed(cell)
        || LocalPlayer.FixedSpawnPosition is { } start && Vector3.Distance(start, position) <= MaxRespawnOffset;
}
