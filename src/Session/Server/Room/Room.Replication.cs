using System.Numerics;
using LiteNetLib;

namespace Tamberlyn.Session;

sealed partial class Room
{
    /// <summary>Outgoing bandwidth for the whole room, followed by the bounds of one player's share. Packet overhead is not counted.</summary>
    const double RoomBytesPerSecond = 600_000;
    const double MinPlayerBytesPerSecond = 21_000;
    const double MaxPlayerBytesPerSecond = 120_000;

    /// <summary>How many seconds of unused or overspent bandwidth carry over to later updates.</summary>
    const double BudgetWindowSeconds = 2;

    /// <summary>The fraction of an update's budget that state changes may use. Poses get the rest.</summary>
    const double StateBudgetShare = 0.5;

    /// <summary>Objects within this many blocks of a player have full priority. It has a margin, since the positions are a little old.</summary>
    const float NearDistance = 17;

    /// <summary>The priority just beyond <see cref="NearDistance"/>, which falls with the square of the distance, followed by its lower bound.</summary>
    const float FarPriority = 0.12f;
    const float MinPriority = 0.015f;

    /// <summary>Other players matter more than other objects at the same distance.</summary>
    const float AvatarPriority = 2;

    readonly WireWriter packet = new();
    long lastPoseSequence;

    /// <summary>Scratch: the objects whose poses are due for one player, the most urgent one first.</summary>
    readonly PriorityQueue<ReplicatedObject, float> duePoses = new();

    /// <summary>Server time of the latest update, in seconds.</summary>
    double time;

    /// <summary>Sends each player the changed poses and state, within that player's bandwidth budget.</summary>
    public void Replicate(double now, double elapsed)
    {
        time = now;
        UpdateRejoinTimeout(elapsed);
        if (isInfoChanged)
            BroadcastInfo(except: Master);
        isInfoChanged = false;
        RemoveSilentSpeakers();
        var rate = Math.Clamp(RoomBytesPerSecond / Math.Max(players.Count, 1), MinPlayerBytesPerSecond, MaxPlayerBytesPerSecond);
        // One disconnect can remove several players, so the index is clamped.
        for (var i = players.Count - 1; i >= 0; i = Math.Min(i, players.Count) - 1)
        {
            var player = players[i];
            UpdateResponsiveness(player);
            if (IsLost(player))
                server.Disconnect(player, ShutdownReason.ConnectionTimeout, "The connection was lost");
            else if (HasFragmentBacklog(player))
                server.Disconnect(player, ShutdownReason.ConnectionTimeout, Runner.TooSlowMessage);
            // Fragments that arrived before their header are picked up here.
            else if (!ContinueUploads(player) || !DispatchHeldMessages(player))
                server.Disconnect(player, ShutdownReason.Disconnected, "Sent data that can't be read");
            else
                SendUpdates(player, now, elapsed, rate);
        }
    }

    void SendUpdates(ClientConnection player, double now, double elapsed, double rate)
    {
        SendFragments(player, elapsed);
        player.SendBudget = Math.Clamp(player.SendBudget + elapsed * rate, -BudgetWindowSeconds * rate, BudgetWindowSeconds * rate);
        // Keep a quarter of the rate for replication even when remote calls have used up the budget.
        var available = Math.Max(player.SendBudget, elapsed * rate / 4);
        var queued = player.Outbox.Length;
        SendStates(player, available * StateBudgetShare);
        SendPoses(player, now, available - (player.Outbox.Length - queued));
    }

    bool ReceivePoses(ClientConnection sender, ref WireReader message)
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
        }
        return true;
    }

    /// <summary>Sends the most urgent poses that fit: urgency is the object's priority times the time since its last update.</summary>
    void SendPoses(ClientConnection player, double now, double maxBytes)
    {
        CollectDuePoses(player, now);
        var origin = Vector3.Round(player.Member.Avatar?.Position ?? default);
        packet.Clear();
        while (packet.Length < maxBytes && duePoses.TryDequeue(out var target, out _))
        {
            ref var state = ref player.ReplicationStates[target.Slot];
            state.PoseSequence = target.PoseSequence;
            state.PoseSendTime = now;
            if (packet.Length == 0)
            {
                packet.WriteByte((byte)MessageKind.Poses);
                packet.Write(origin);
            }
            packet.WriteObjectId(target.Id);
            target.Pose.WriteRelative(packet, origin);
            if (packet.Length >= Protocol.FragmentSize)
                Send();
        }
        if (packet.Length > 0)
            Send();

        void Send()
        {
            SendUnreliablePacket(player);
            player.SendBudget -= packet.Length;
            maxBytes -= packet.Length;
            packet.Clear();
        }
    }

    void CollectDuePoses(ClientConnection player, double now)
    {
        duePoses.Clear();
        foreach (var slot in slots)
        {
            if (slot is not { HasTransform: true } target)
                continue;
            ref var state = ref player.ReplicationStates[target.Slot];
            if (target.PoseSequence <= state.PoseSequence || target.StateAuthority == player.PlayerId)
                continue;
            var distanceSquared = DistanceSquared(player, target.Position);
            var staleness = (float)(now - state.PoseSendTime);
            if (staleness < PoseInterval(distanceSquared))
                continue;
            duePoses.Enqueue(target, -staleness * PosePriority(distanceSquared) * (target.IsAvatar ? AvatarPriority : 1));
        }
    }

    static float PosePriority(float distanceSquared) =>
        distanceSquared <= NearDistance * NearDistance ? 1 : MathF.Max(FarPriority * NearDistance * NearDistance / distanceSquared, MinPriority);

    void SendUnreliablePacket(ClientConnection player) => player.Peer.Send(packet.Written, 0, DeliveryMethod.Unreliable);

    /// <summary>Minimum seconds between pose updates, by distance from the player.</summary>
    static double PoseInterval(float distanceSquared) => distanceSquared switch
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
