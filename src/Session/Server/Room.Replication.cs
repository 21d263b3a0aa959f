using System.Numerics;
using LiteNetLib;

namespace Tamberlyn.Session;

sealed partial class Room
{
    /// <summary>Outgoing bandwidth for the whole room, followed by the bounds of one player's share. Packet overhead is not counted.</summary>
    const double BytesPerSecond = 600_000;
    const double LeastForOne = 15_000;
    const double MostForOne = 120_000;

    /// <summary>How many seconds of unused or overspent bandwidth carry over to later updates.</summary>
    const double Memory = 2;

    /// <summary>The fraction of an update's budget that poses may use, so that state changes always get through.</summary>
    const double ShareOfPlaces = 0.7;

    /// <summary>A client with a longer reliable send queue can't keep up and is disconnected.</summary>
    const int MostWaitingPackets = 16_384;

    readonly List<SharedObject> mobile = [];
    readonly WireWriter packet = new();
    long lastReport;

    /// <summary>Server time of the latest update, in seconds.</summary>
    double time;

    /// <summary>Sends each player the changed poses and state, within that player's bandwidth budget.</summary>
    public void Replicate(double now, double elapsed)
    {
        time = now;
        WaitForReturn(elapsed);
        var rate = Math.Clamp(BytesPerSecond / Math.Max(players.Count, 1), LeastForOne, MostForOne);
        for (var i = players.Count - 1; i >= 0; i--)
        {
            var player = players[i];
            if (player.Peer.GetPacketsCountInReliableQueue(0, true) > MostWaitingPackets)
            {
                server.Drop(player, ShutdownReason.ConnectionTimeout, "The connection is too slow");
                continue;
            }
            player.Budget = Math.Clamp(player.Budget + elapsed * rate, -Memory * rate, Memory * rate);
            // Keep a quarter of the rate for replication even when remote calls have used up the budget.
            var round = Math.Max(player.Budget, elapsed * rate / 4);
            round -= SendPlaces(player, now, round * ShareOfPlaces);
            SendStates(player, round);
        }
    }

    public bool ReceivePlaces(Visitor sender, WireReader message)
    {
        while (!message.Rest.IsEmpty)
        {
            var id = message.ObjectId();
            var place = Place.Read(ref message);
            if (message.Failed)
                return false;
            if (!objects.TryGetValue(id, out var target) || target.StateAuthority != sender.Player || !target.IsMobile || target.IsOutdated(place, time))
                continue;
            target.Move(place, time, ++lastReport);
            if (target.InputAuthority == sender.Player)
                sender.Focus = place.Position;
        }
        return true;
    }

    /// <summary>Relays a fragment of reliable data from one player to another.</summary>
    public bool ReceiveChunk(Visitor sender, WireReader message)
    {
        var target = message.Number(Protocol.LastPlayer);
        var chunk = message.Rest;
        var number = message.Read<int>();
        if (message.Failed || chunk.Length > Protocol.ChunkSize + 4 || number < 0)
            return false;
        if (Find(target) is not { } receiver)
            return true;
        // A well-behaved sender stays within the acknowledgement window; enforcing it protects the receiver from flooding.
        if (number - receiver.Receipts.GetValueOrDefault(sender.Player) >= Protocol.ChunksInFlight)
            return false;
        var channel = ServerLink.ChannelOf(number);
        if (receiver.Peer.GetPacketsCountInReliableQueue(channel, false) > MostWaitingPackets)
        {
            server.Drop(receiver, ShutdownReason.ConnectionTimeout, "Acknowledged data that it has not received");
            return true;
        }
        packet.Clear();
        packet.Number(sender.Player);
        packet.Bytes(chunk);
        receiver.Peer.Send(packet.Written, channel, DeliveryMethod.ReliableUnordered);
        return true;
    }

    bool ReceiveReceipt(Visitor sender, ref WireReader message)
    {
        var target = message.Number(Protocol.LastPlayer);
        var number = message.Read<int>();
        if (!message.IsComplete)
            return false;
        if (Find(target) is not { } receiver)
            return true;
        if (!MayTrouble(sender, 0))
            return false;
        sender.Receipts[target] = number;
        var receipt = receiver.Outbox.Begin(MessageKind.Received);
        receiver.Outbox.Number(sender.Player);
        receiver.Outbox.Write(number);
        receiver.Outbox.End(receipt);
        return true;
    }

    /// <summary>Returns the number of bytes sent.</summary>
    int SendPlaces(Visitor player, double now, double most)
    {
        packet.Clear();
        var sent = 0;
        for (var left = mobile.Count; left > 0 && sent + packet.Length < most; left--)
        {
            player.NextPlace = (player.NextPlace + 1) % mobile.Count;
            var target = mobile[player.NextPlace];
            ref var known = ref player.Known[target.Slot];
            if (target.MovedAt <= known.Place || target.StateAuthority == player.Player || now - known.PlaceTime < Interval(player.Focus, target.Position))
                continue;
            known.Place = target.MovedAt;
            known.PlaceTime = now;
            packet.ObjectId(target.Id);
            target.Place.Write(packet);
            if (packet.Length < Protocol.ChunkSize)
                continue;
            sent += packet.Length;
            Send();
        }
        sent += packet.Length;
        Send();
        player.Budget -= sent;
        return sent;

        void Send()
        {
            if (packet.Length > 0)
                player.Peer.Send(packet.Written, 0, DeliveryMethod.Unreliable);
            packet.Clear();
        }
    }

    /// <summary>Minimum seconds between pose updates, by distance from the player.</summary>
    static double Interval(Vector3 from, Vector3 to) => Vector3.DistanceSquared(from, to) switch
    {
        < 48 * 48 => 0,
        < 128 * 128 => 0.1,
        < 256 * 256 => 0.2,
        _ => 0.5,
    };

    void SendStates(Visitor player, double most)
    {
        if (player.Complete == version)
            return;
        var start = player.Outbox.Length;
        for (var left = slots.Count; left > 0; left--)
        {
            if (player.Outbox.Length - start >= most)
                return;
            player.NextState = (player.NextState + 1) % slots.Count;
            if (slots[player.NextState] is { } target && target.ChangedAt > player.Known[target.Slot].State)
                Tell(player, target);
        }
        player.Complete = version;
    }
}
