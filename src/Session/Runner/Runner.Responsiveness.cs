namespace Tamberlyn.Session;

public sealed partial class Runner
{
    readonly HashSet<PlayerRef> unresponsivePlayers = [];

    /// <summary>Whether nothing has arrived from the player for some seconds. The session waits for such a player for a while.</summary>
    public bool IsUnresponsive(PlayerRef player) => player != LocalPlayer && (connection is { IsUnresponsive: true } || unresponsivePlayers.Contains(player));

    void ReceiveResponsiveness(ref WireReader message)
    {
        var player = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        if (message.Read<bool>())
            unresponsivePlayers.Add(player);
        else
            unresponsivePlayers.Remove(player);
    }
}
