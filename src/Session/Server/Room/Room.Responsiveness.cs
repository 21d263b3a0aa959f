namespace Tamberlyn.Session;

/// <summary>Tells the players who of them has stopped answering, and gives up on those who are silent for too long.</summary>
sealed partial class Room
{
    void UpdateResponsiveness(ClientConnection player)
    {
        var isUnresponsive = player.Peer.TimeSinceLastPacket > Protocol.UnresponsiveMilliseconds;
        if (isUnresponsive == player.Member.IsUnresponsive)
            return;
        player.Member.IsUnresponsive = isUnresponsive;
        Broadcast(MessageKind.Responsiveness, outbox =>
        {
            outbox.WriteVarInt(player.PlayerId);
            outbox.Write(isUnresponsive);
        }, except: player);
    }

    /// <summary>If another player can take over from the master, the session doesn't wait as long as the transport does.</summary>
    bool IsLost(ClientConnection player) => player == Master && !Info.EndsWithMaster && IsSilent(player) && players.Exists(static other => !IsSilent(other));

    static bool IsSilent(ClientConnection player) => player.Peer.TimeSinceLastPacket > Protocol.MaxSilenceBeforeMigrationMilliseconds;
}
