using System.Buffers.Binary;
using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>Dispatches the players' messages in the order sent, and relays their calls.</summary>
sealed partial class Room
{
    const long MaxSessionBytes = 128 * 1024 * 1024;

    /// <summary>A guest's largest block, a window of fragments and the messages waiting behind them.</summary>
    const long MaxGuestUploadBytes = 3 * Protocol.MaxGuestBlockBytes;

    /// <summary>The memory that a stored array and its collection entry take beyond the data.</summary>
    const int BufferOverhead = 64;

    const int MaxHeldPerUpdate = 256;

    /// <summary>For each player that an address may have in the session. One with a full inventory sends 6 kB every two seconds while its items change.</summary>
    const double GuestBytesPerSecond = 6.5 * 1024;
    const double GuestBurstBytes = 52 * 1024;

    /// <summary>A guest that occupies less than this is not disconnected to make space for others.</summary>
    public const long MinEvictionBytes = 1024 * 1024;

    /// <summary>What the session keeps until it has been received or sent.</summary>
    public long TransferBytes => memory.Used + players.Sum(static player => player.DelayedMemory.Used);

    public long ObjectBytes => objectMemory.Used;

    /// <summary>
    /// Limits the reliable messages of guests. Others receive them in order, whatever their bandwidth is, so everything else would wait behind a flood.
    /// The largest building takes 60 kB.
    /// </summary>
    readonly AddressRateLimiter guestBytes = new(1 / (GuestBytesPerSecond * server.MaxPlayersPerAddress), GuestBurstBytes * server.MaxPlayersPerAddress);

    readonly MemoryBudget memory = new(MaxSessionBytes, server.Memory), objectMemory = new(MaxSessionBytes, server.ObjectMemory);

    /// <summary>Handles an object or player-to-player message. Returns false if it is malformed or violates the protocol.</summary>
    public bool Receive(ClientConnection sender, MessageKind kind, ref WireReader message)
    {
        if (!sender.Member.IsHolding)
            return Dispatch(sender, kind, ref message);
        if (!TryChargeUpload(sender, message.Remaining.Length + BufferOverhead))
            return false;
        sender.Member.HeldMessages.Enqueue((kind, message.Remaining.ToArray()));
        return true;
    }

    public bool ReceiveUnreliable(ClientConnection sender, WireReader message) => (MessageKind)message.ReadByte() switch
    {
        MessageKind.Poses => ReceivePoses(sender, ref message),
        MessageKind.Voice => ReceiveVoice(sender, ref message),
        _ => false,
    };

    bool Dispatch(ClientConnection sender, MessageKind kind, ref WireReader message)
    {
        // With its length and kind, since tiny messages are little else.
        ChargeGuest(sender, Protocol.LengthPrefixSize + 1 + message.Remaining.Length);
        return kind switch
        {
            MessageKind.Spawn => ReceiveSpawn(sender, ref message),
            MessageKind.Despawn => ReceiveDespawn(sender, ref message),
            MessageKind.State => ReceiveState(sender, ref message),
            MessageKind.RestPose => ReceiveRestPose(sender, ref message),
            MessageKind.StateAuthority => ReceiveStateAuthority(sender, ref message),
            MessageKind.InputAuthority => ReceiveInputAuthority(sender, ref message),
            MessageKind.RestoreComplete => ReceiveRestoreComplete(sender),
            MessageKind.Call => ReceiveCall(sender, ref message),
            MessageKind.Block => ReceiveBlock(sender, ref message),
            MessageKind.BlockPolicy => ReceiveBlockPolicy(sender, ref message),
            _ => false,
        };
    }

    /// <summary>Called in each update, and handles only some of them, because one sender may hold back hundreds of thousands.</summary>
    bool DispatchHeldMessages(ClientConnection sender)
    {
        var member = sender.Member;
        if (member.HeldBlock is not null || member.HeldMessages.Count == 0)
            return true;
        var startTime = server.Now;
        for (var left = MaxHeldPerUpdate; left > 0 && member.HeldBlock is null && member.HeldMessages.TryPeek(out var held) && !server.IsTooFast(sender, held.Body.Length); left--)
        {
            member.HeldMessages.Dequeue();
            member.UploadMemory.Release(held.Body.Length + BufferOverhead);
            var message = new WireReader(held.Body);
            if (!Dispatch(sender, held.Kind, ref message))
                return false;
        }
        server.ChargeSendQueues(this);
        server.ChargeTime(sender, startTime);
        return true;
    }

    /// <summary>
    /// The route is forwarded with the call, so that receivers can compare it with the call's declaration. A guest's calls beyond their
    /// <see cref="Rate"/> reach nobody, if this build of the server knows them.
    /// </summary>
    bool ReceiveCall(ClientConnection sender, ref WireReader message)
    {
        var to = (To)message.ReadByte();
        var target = message.ReadVarInt(Protocol.MaxPlayerId);
        var origin = to is To.Nearby ? message.Read<Vector3>() : default;
        var radius = to is To.Nearby ? message.Read<float>() : 0;
        var payload = message.Remaining;
        if (message.Failed || payload.Length is < 8 or > Protocol.MaxCallBytes)
            return false;
        if (to.IsBroadcast() && !sender.RateLimiter.TryConsume(payload.Length * players.Count) && sender != Master)
            return false;
        if (sender != Master && RemoteCalls.Find(BinaryPrimitives.ReadUInt32LittleEndian(payload)) is { } declared && !sender.Member.CallRates.TryTake(declared.Id, declared.Rate, time))
            return true;
        foreach (var player in players)
        {
            if (!IsReceiver(player, sender, to, target) || to is To.Nearby && DistanceSquared(player, origin) > radius * radius)
                continue;
            var call = player.Outbox.BeginMessage(MessageKind.Call);
            player.Outbox.WriteVarInt(sender.PlayerId);
            player.Outbox.WriteByte((byte)to);
            player.Outbox.WriteBytes(payload);
            player.Outbox.EndMessage(call);
        }
        return true;
    }

    static bool IsReceiver(ClientConnection player, ClientConnection sender, To to, int target) =>
        player == sender ? to is To.AllInOrder : to.IsBroadcast() || player.PlayerId == target;

    /// <summary>A player without an avatar counts as near to everything.</summary>
    static float DistanceSquared(ClientConnection player, Vector3 position) =>
        player.Member.Avatar is { } avatar ? Vector3.DistanceSquared(avatar.Position, position) : 0;

    /// <summary>Called when something is passed on, not when it arrives, so that nobody can save up a flood.</summary>
    void ChargeGuest(ClientConnection player, int bytes)
    {
        if (player != Master)
            guestBytes.Take(player.Address, bytes);
    }

    /// <summary>Whether this much can be passed on for the player now. Otherwise it waits.</summary>
    public bool CanReceive(ClientConnection player, int bytes) => player == Master || guestBytes.CanTake(player.Address, bytes);

    /// <summary>If the session is out of memory, the guests that occupy the most are disconnected rather than the sender.</summary>
    bool TryChargeUpload(ClientConnection sender, int bytes)
    {
        var budget = sender.Member.UploadMemory;
        if (sender != Master && budget.Used + bytes > MaxGuestUploadBytes)
            return false;
        while (!server.TryCharge(sender, budget, bytes))
        {
            var largest = players.Where(player => player != Master).MaxBy(static player => player.TransferBytes);
            if (sender.IsDisconnected || largest is null || largest == sender || largest.TransferBytes < (sender == Master ? 1 : MinEvictionBytes))
                return false;
            server.Disconnect(largest, ShutdownReason.ConnectionTimeout, Runner.TooSlowMessage);
        }
        return true;
    }

    RoomMember CreateMember() => new(new MemoryBudget(MaxGuestObjectBytes, objectMemory), new MemoryBudget(MaxSessionBytes, memory));
}
