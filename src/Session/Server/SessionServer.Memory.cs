namespace Tamberlyn.Session;

/// <summary>The server-wide memory budgets. Send queues have their own, so that filling them doesn't get other sessions' uploads refused.</summary>
public sealed partial class SessionServer
{
    /// <summary>A player's limit holds the snapshot of a full session. Other clients receive little but the session list.</summary>
    const long MaxPlayerSendQueueBytes = 32 * 1024 * 1024;
    const long MaxOtherSendQueueBytes = 1024 * 1024;

    /// <summary>What a master may send ahead of its rate: more than all that a session of this game ever has to say at once.</summary>
    const long MaxDelayedBytes = 64 * 1024 * 1024;

    /// <summary>A guest who sends more than this ahead of its rate is disconnected.</summary>
    const long MaxGuestDelayedBytes = 1024 * 1024;
    const int DelayedPacketOverhead = 64;

    long sendQueueBytes;

    /// <summary>The parent of every session's budget for blocks in transit.</summary>
    internal MemoryBudget Memory { get; }

    /// <summary>The same for objects. With a common budget, unfinished uploads could keep others from dropping things.</summary>
    internal MemoryBudget ObjectMemory { get; }

    /// <summary>Charges a budget under <see cref="Memory"/>. If that is full, it first disconnects the clients that hold the most in the session that holds the most. Clients outside sessions count as one session.</summary>
    internal bool TryCharge(ClientConnection client, MemoryBudget budget, long bytes)
    {
        while (!Memory.HasSpace(bytes) && clients.GroupBy(static other => other.Room).MaxBy(static session => session.Key?.TransferBytes ?? session.Sum(static other => other.TransferBytes)) is { } session)
            DisconnectSlowClient(FindLargest(session, static other => other.TransferBytes));
        return !client.IsDisconnected && budget.TryCharge(bytes);
    }

    void ChargeSendQueue(ClientConnection client)
    {
        var bytes = client.IsDisconnected ? 0 : client.SendQueueBytes;
        sendQueueBytes += bytes - client.ChargedSendQueueBytes;
        client.ChargedSendQueueBytes = bytes;
    }

    static bool IsSendQueueFull(ClientConnection client) => client.SendQueueBytes > (client.Room is null ? MaxOtherSendQueueBytes : MaxPlayerSendQueueBytes);

    /// <summary>Called after each packet, because its messages may have been copied to every player of the room.</summary>
    internal void ChargeSendQueues(Room room)
    {
        foreach (var player in room.Players)
            ChargeSendQueue(player);
        EnforceSendQueueBudget();
    }

    /// <summary>Disconnects the clients with the longest queues in the session that has the most queued. Clients outside sessions count as one session.</summary>
    void EnforceSendQueueBudget()
    {
        while (sendQueueBytes > options.MaxSendQueueBytes)
        {
            var session = clients.GroupBy(static client => client.Room).MaxBy(static group => group.Sum(static client => client.ChargedSendQueueBytes))!;
            DisconnectSlowClient(FindLargest(session, static client => client.ChargedSendQueueBytes));
        }
    }

    /// <summary>When objects have nearly filled their budget, ends the session with the most. Otherwise players of the others could no longer drop things.</summary>
    void EnforceObjectBudget()
    {
        while (rooms.Count > 1 && ObjectMemory.Used > options.MaxMemoryBytes / 8 * 7)
            rooms.MaxBy(static room => room.ObjectBytes)!.DisconnectPlayers();
    }

    /// <summary>Prefers guests: without its master, a session may end, or go to the player who has caused this.</summary>
    static ClientConnection FindLargest(IEnumerable<ClientConnection> session, Func<ClientConnection, long> getBytes) =>
        session.Where(client => !client.IsMaster && getBytes(client) > Room.MinEvictionBytes).MaxBy(getBytes) ?? session.MaxBy(getBytes)!;

    void DisconnectSlowClient(ClientConnection client)
    {
        client.Outbox.Clear();
        Disconnect(client, ShutdownReason.ConnectionTimeout, Runner.TooSlowMessage);
    }
}
