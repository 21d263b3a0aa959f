namespace Tamberlyn.Game;

/// <summary>
/// Where a player's body can have got to. A player's own peer reports its position and could report any, so the others follow it no faster than
/// anybody travels. Whoever respawns is elsewhere at once, but at most as far away as they could have travelled since the last time.
/// </summary>
sealed class BodyPosition
{
    /// <summary>In blocks per second: twice the speed of the fastest vehicle.</summary>
    public const float MaxTravelSpeed = 40;

    /// <summary>In blocks. Players respawn up to 240 blocks away, or at their beds.</summary>
    const float MaxSavedTravel = 512;

    /// <summary>The new position can arrive this long after the announcement of the respawn.</summary>
    const float RespawnSeconds = 2;

    float savedTravel = MaxSavedTravel;
    float respawnEnd;

    /// <summary>Null before the player's first spawn.</summary>
    public Vector3? Value { get; private set; }

    public void AllowRespawn() => respawnEnd = Time.Now + RespawnSeconds;

    /// <summary>The master has moved the player there.</summary>
    public void Teleport(Vector3 destination) => Value = destination;

    /// <summary>Called once per frame.</summary>
    public void Follow(Vector3 reported)
    {
        // Whoever joins may still be moved to the world's spawn position.
        if (Value is null)
            AllowRespawn();
        var (position, step) = (Value ?? reported, MaxTravelSpeed * Time.Delta);
        var distance = Vector3.Distance(position, reported);
        savedTravel = Math.Min(savedTravel + step, MaxSavedTravel);
        var travelled = Math.Min(distance, Time.Now < respawnEnd ? savedTravel : step);
        savedTravel -= travelled;
        Value = travelled == distance || WorldEntity.Instance?.ConnectsByPortal(position, reported) == true ? reported : Vector3.Lerp(position, reported, travelled / distance);
    }
}
