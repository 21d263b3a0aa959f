namespace Tamberlyn.Game;

/// <summary>Where the player can act.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Kept per player and not per object, or a new object would be a way to anywhere.</summary>
    BodyPosition body = new();

    /// <summary>The master's word about its own player counts, because it decides everything else too.</summary>
    bool IsPositionTrusted => IsMine || owner == Runner?.MasterPlayer;

    /// <summary>Whether the player can act at the position. The one answer for every call that concerns a position.</summary>
    public bool CanReach(Vector3 position, float distance) => Vector3.Distance(IsPositionTrusted ? Transform.Position : body.Value ?? Transform.Position, position) <= distance;

    /// <summary>The master moves the player. Called on every peer, so that the others expect it there.</summary>
    internal void Teleport(Vector3 destination)
    {
        body.Teleport(destination);
        Local?.TeleportPlayerLPC(destination);
    }
}
