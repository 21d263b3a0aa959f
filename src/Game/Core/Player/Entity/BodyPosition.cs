namespace Tamberlyn.Game;

/// <summary>
/// Where a player's body can have got to. A player's own peer reports its position and could report any, so the master follows it no faster than
/// anybody travels. It is elsewhere at once only where the master itself expects it.
/// </summary>
sealed class BodyPosition
{
    /// <summary>In blocks per second: twice the speed of the fastest vehicle.</summary>
    public const float MaxTravelSpeed = 40;

    /// <summary>In blocks per second, straight down: a fall through a whole world.</summary>
    const float MaxFallSpeed = 120;

    /// <summary>Seconds between two passages through portals, about as many as a player needs. Otherwise, a chain of new portals would lead anywhere at once.</summary>
    const float PortalSeconds = 1;

    float nextRespawn;
    float nextPassage;

    /// <summary>Null before the player's first spawn.</summary>
    public Vector3? Value { get; private set; }

    /// <summary>The player starts there, or the master has moved it there.</summary>
    public void Teleport(Vector3 destination) => Value = destination;

    /// <summary>Called after a death. Dying over and over gets nobody farther than travelling.</summary>
    public void Respawn(Vector3 destination)
    {
        if (Time.Now < nextRespawn)
            return;
        nextRespawn = Time.Now + Vector3.Distance(Value!.Value, destination) / MaxTravelSpeed;
        Teleport(destination);
    }

    /// <summary>Called once in each frame, after the first <see cref="Teleport"/>.</summary>
    public void Follow(Vector3 reported)
    {
        var (position, step) = (Value!.Value, MaxTravelSpeed * Time.Delta);
        var fallen = position with { Y = Math.Clamp(reported.Y, position.Y - MaxFallSpeed * Time.Delta, position.Y) };
        var distance = Vector3.Distance(fallen, reported);
        if (distance <= step)
            Value = reported;
        else if (WorldEntity.Instance?.Portals.ConnectsByPortal(position, reported) != true)
            Value = Vector3.Lerp(fallen, reported, step / distance);
        else if (Time.Now >= nextPassage)
            (Value, nextPassage) = (reported, Time.Now + PortalSeconds);
    }
}
