namespace Tamberlyn.Game;

/// <summary>Where the player can act.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks. How far the body of a fast traveller may lag behind what is seen.</summary>
    const float MaxLag = 5;

    /// <summary>Where the player's own peer says that the player is.</summary>
    Vector3 reportedPosition;

    /// <summary>Kept per player and not per object, or a new object would be a way to anywhere.</summary>
    BodyPosition body = new();

    /// <summary>Where the player has last lain down.</summary>
    Vector3Int? bed;

    /// <summary>Null before the player's first frame. The master's word about its own player counts, because it decides everything else too.</summary>
    internal Vector3? KnownPosition => IsMine || owner == Runner?.MasterPlayer ? Transform.Position : body.Value;

    /// <summary>Whether the player can act at the position. The one answer for every call that concerns a position.</summary>
    public bool CanReach(Vector3 position, float distance) => KnownPosition is { } known && Vector3.Distance(known, position) <= distance;

    /// <summary>The master moves the player. Called on every peer, so that the others expect it there.</summary>
    internal void Teleport(Vector3 destination)
    {
        body.Teleport(destination);
        Local?.TeleportPlayerLPC(destination);
    }

    /// <summary>The others see and ask a player only where the body can be.</summary>
    Vector3 CorrectPosition(Vector3 reported)
    {
        reportedPosition = reported;
        if (KnownPosition is not { } known || owner == Runner?.MasterPlayer)
            return reported;
        // The body of a dead player may still fall.
        return Vector3.Distance(isNetDied ? known with { Y = reported.Y } : known, reported) <= MaxLag ? reported : known;
    }

    /// <summary>Once per frame. The dead stay where they died, because that decides where they respawn.</summary>
    void FollowBody()
    {
        // Only the master has the records of others, and tells the guests.
        if (body.Value is null && !Runner!.IsMaster)
            return;
        if (body.Value is null)
            body.Teleport(WorldEntity.Instance!.playerSaveDictionary.GetValueOrDefault(Guid)?.GetPosition() ?? LocalPlayer.FindStart(owner).Position);
        // A modified client can hand its player over to the master. Then nothing is reported any more, and the body stays where it is seen.
        if (!isNetDied)
            body.Follow(HasStateAuthority ? Transform.Position : reportedPosition);
        if (IsAsleep)
            bed = Vector3Int.CellOf(body.Value!.Value);
    }

    /// <summary>Where <see cref="LocalPlayer"/> respawns, as far as other peers know: not beside a bed from an earlier session.</summary>
    Vector3? FindRespawnPosition(Vector3 death) =>
        bed is { } cell && PlayerActions.IsBed(BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell))) ? cell
            : LocalPlayer.FixedSpawnPosition ?? new RespawnPointFinder().Find(Floor(death), LightDayNight.Instance?.daysPassed ?? 0);
}
