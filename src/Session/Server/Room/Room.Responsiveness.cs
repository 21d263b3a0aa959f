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
        foreach (var other in players)
        {
            if (other == player)
                continue;
            var message = other.Outbox.BeginMessage(MessageKind.Responsiveness);
            other.Outbox.WriteVarInt(player.PlayerId);
            other.Outbox.Write(isUnresponsive);
            other.Outbox.EndMessage(message);
        }
    }

    /// <summary>If another player can take over, the session doesn't wait as long as the transport does.</summary>
    bool IsLost(ClientConnection player) => !Info.EndsWithMaster && player.Peer.TimeSinceLastPacket > Protocol.MaxSilenceBeforeMigrationMilliseconds;
}
