using System.Numerics;
using LiteNetLib;

namespace Tamberlyn.Session;

sealed partial class Room
{
    /// <summary>Outgoing bandwidth for the whole room, followed by the bounds of one player's share. Packet overhead is not counted.</summary>
    const double RoomBytesPerSecond = 600_000;
    const double MinPlayerBytesPerSecond = 15_000;
    const double MaxPlayerBytesPerSecond = 120_000;

    /// <summary>How many seconds of unused or overspent bandwidth carry over to later updates.</summary>
    const double BudgetWindowSeconds = 2;

    /// <summary>The fraction of an update's budget that poses may use, so that state changes always get through.</summary>
    const double PoseBudgetShare = 0.7;

    /// <summary>A client with a longer reliable send queue can't keep up and is disconnected.</summary>
    const int MaxQueuedPackets = 16_384;

    readonly List<ReplicatedObject> movingObjects = [];
    readonly WireWriter packet = new();
    long lastPoseSequence;

    /// <summary>Server time of the latest update, in seconds.</summary>
    double time;

    /// <summary>Sends each player the changed poses and state, within that player's bandwidth budget.</summary>
    public void Replicate(double now, double elapsed)
    {
        time = now;
        UpdateRejoinTimeout(elapsed);
        var rate = Math.Clamp(RoomBytesPerSecond / Math.Max(players.Count, 1), MinPlayerBytesPerSecond, MaxPlayerBytesPerSecond);
        for (var i = players.Count - 1; i >= 0; i--)
        {
            var player = players[i];
            if (player.Peer.GetPacketsCountInReliableQueue(0, true) > MaxQueuedPackets)
            {
                server.Disconnect(player, ShutdownReason.ConnectionTimeout, "The connection is too slow");
                continue;
            }
            player.SendBudget = Math.Clamp(player.SendBudget + elapsed * rate, -BudgetWindowSeconds * rate, BudgetWindowSeconds * rate);
            // Keep a quarter of the rate for replication even when remote calls have used up the budget.
            var available = Math.Max(player.SendBudget, elapsed * rate / 4);
            available -= SendPoses(player, now, available * PoseBudgetShare);
            SendStates(player, available);
        }
    }

    public bool ReceivePoses(ClientConnection sender, WireReader message)
    {
        while (!message.Remaining.IsEmpty)
        {
            var id = message.ReadObjectId();
            var pose = NetworkPose.Read(ref message);
            if (message.Failed)
                return false;
            if (!objects.TryGetValue(id, out var target) || target.StateAuthority != sender.PlayerId || !target.HasTransform || target.IsOutdated(pose, time))
                continue;
            target.UpdatePose(pose, time, ++lastPoseSequence);
            if (target.InputAuthority == sender.PlayerId)
                sender.InterestPosition = pose.Position;
        }
        return true;
    }

    /// <summary>Relays a fragment of reliable data from one player to another.</summary>
    public bool ReceiveFragment(ClientConnection sender, WireReader message)
    {
        var target = message.ReadVarInt(Protocol.MaxPlayerId);
        var fragment = message.Remaining;
        var sequence = message.Read<int>();
        if (message.Failed || fragment.Length > Protocol.FragmentSize + 4 || sequence < 0)
            return false;
        if (FindPlayer(target) is not { } receiver)
            return true;
        // A well-behaved sender stays within the acknowledgement window; enforcing it protects the receiver from flooding.
        if (sequence - receiver.AckedFragments.GetValueOrDefault(sender.PlayerId) >= Protocol.MaxFragmentsInFlight)
            return false;
        var channel = ServerConnection.FragmentChannel(sequence);
        if (receiver.Peer.GetPacketsCountInReliableQueue(channel, false) > MaxQueuedPackets)
        {
            server.Disconnect(receiver, ShutdownReason.ConnectionTimeout, "Acknowledged data that it has not received");
            return true;
        }
        packet.Clear();
        packet.WriteVarInt(sender.PlayerId);
        packet.WriteBytes(fragment);
        receiver.Peer.Send(packet.Written, channel, DeliveryMethod.ReliableUnordered);
        return true;
    }

    bool ReceiveFragmentAck(ClientConnection sender, ref WireReader message)
    {
        var target = message.ReadVarInt(Protocol.MaxPlayerId);
        var sequence = message.Read<int>();
        if (!message.IsFullyRead)
            return false;
        if (FindPlayer(target) is not { } receiver)
            return true;
        if (!TryChargeRelay(sender, 0))
            return false;
        sender.AckedFragments[target] = sequence;
        var ack = receiver.Outbox.BeginMessage(MessageKind.FragmentAck);
        receiver.Outbox.WriteVarInt(sender.PlayerId);
        receiver.Outbox.Write(sequence);
        receiver.Outbox.EndMessage(ack);
        return true;
    }

    /// <summary>Returns the number of bytes sent.</summary>
    int SendPoses(ClientConnection player, double now, double maxBytes)
    {
        packet.Clear();
        var sent = 0;
        for (var left = movingObjects.Count; left > 0 && sent + packet.Length < maxBytes; left--)
        {
            player.PoseCursor = (player.PoseCursor + 1) % movingObjects.Count;
            var target = movingObjects[player.PoseCursor];
            ref var state = ref player.ReplicationStates[target.Slot];
            if (target.PoseSequence <= state.PoseSequence || target.StateAuthority == player.PlayerId || now - state.PoseSendTime < PoseInterval(player.InterestPosition, target.Position))
                continue;
            state.PoseSequence = target.PoseSequence;
            state.PoseSendTime = now;
            packet.WriteObjectId(target.Id);
            target.Pose.Write(packet);
            if (packet.Length < Protocol.FragmentSize)
                continue;
            sent += packet.Length;
            Send();
        }
        sent += packet.Length;
        Send();
        player.SendBudget -= sent;
        return sent;

        void Send()
        {
            if (packet.Length > 0)
                player.Peer.Send(packet.Written, 0, DeliveryMethod.Unreliable);
            packet.Clear();
        }
    }

    /// <summary>Minimum seconds between pose updates, by distance from the player.</summary>
    static double PoseInterval(Vector3 from, Vector3 to) => Vector3.DistanceSquared(from, to) switch
    {
        < 48 * 48 => 0,
        < 128 * 128 => 0.1,
        < 256 * 256 => 0.2,
        _ => 0.5,
    };

    void SendStates(ClientConnection player, double maxBytes)
    {
        if (player.SyncedVersion == version)
            return;
        var start = player.Outbox.Length;
        for (var left = slots.Count; left > 0; left--)
        {
            if (player.Outbox.Length - start >= maxBytes)
                return;
            player.StateCursor = (player.StateCursor + 1) % slots.Count;
            if (slots[player.StateCursor] is { } target && target.ChangedVersion > player.ReplicationStates[target.Slot].StateVersion)
                SendChanges(player, target);
        }
        player.SyncedVersion = version;
    }
}
