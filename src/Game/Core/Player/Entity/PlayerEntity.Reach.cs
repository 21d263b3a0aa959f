namespace Tamberlyn.Game;

/// <summary>Where a player can act. The position that another player's peer reports may be anything, so it isn't trusted.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks per second. Faster than any vehicle.</summary>
    const float MaxTravelSpeed = 40;

    /// <summary>Where another player's body can have got to: it follows the reported position at <see cref="MaxTravelSpeed"/>.</summary>
    Vector3? reachedPosition;

    /// <summary>Whether the player's body can act on something there. Every call that concerns a position asks this.</summary>
    public bool CanReach(Vector3 position, float distance) => Vector3.Distance(IsMine ? Transform.Position : reachedPosition ?? Transform.Position, position) <= distance;

    void FollowReportedPosition()
    {
        var from = reachedPosition ?? Transform.Position;
        var displacement = Transform.Position - from;
        var maxDistance = MaxTravelSpeed * Time.Delta;
        reachedPosition = displacement.Length() <= maxDistance ? Transform.Position : from + Vector3.Normalize(displacement) * maxDistance;
    }
}
