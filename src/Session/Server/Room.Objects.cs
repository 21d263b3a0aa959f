/*
 * Keeps the server's copy of a room's networked objects and applies what clients send about them.
 * Receive dispatches each message to a handler, which parses it, checks the sender's rights and
 * updates the shared tables. Spawns, despawns, authority changes and calls go straight into the
 * players' outboxes, while field changes are only stamped with a new version and sent by later
 * replication. A handler returns false for a malformed or forbidden message or an exceeded limit,
 * but true for a request that is merely out of date, which it ignores. The object dictionary, the
 * slot list and the free slots must change together.
 */
namespace Tamberlyn.Session;

sealed partial class Room
{
    readonly Dictionary<uint, ReplicatedObject> objects = [];
    /// <summary>
    /// Indexed by ReplicatedObject.Slot, which also indexes each client's ReplicationStates. A
    /// despawned object leaves a null here instead of shifting the others, as their slots must stay
    /// valid.
    /// </summary>
    readonly List<ReplicatedObject?> slots = [];
    readonly Stack<int> freeSlots = [];

    /// <summary>Rate limiter cost of a spawn in bytes. It exceeds the message size because every peer has to instantiate the object.</summary>
    const int SpawnCost = 16 * 1024;

    /// <summary>Incremented on every change, so that one number records how current a client's copy of an object is.</summary>
    long version = 1;

    /// <summary>Handles an object or player-to-player message. Returns false if it is malformed or violates the protocol.</summary>
    public bool Receive(ClientConnection sender, MessageKind kind, ref WireReader message) => kind switch
    {
        MessageKind.Spawn => ReceiveSpawn(sender, ref message),
        MessageKind.Despawn => ReceiveDespawn(sender, ref message),
        MessageKind.State => ReceiveState(sender, ref message),
        MessageKind.RestPose => ReceiveRestPose(sender, ref message),
        MessageKind.StateAuthority => ReceiveStateAuthority(sender, ref message),
        MessageKind.InputAuthority => ReceiveInputAuthority(sender, ref message),
        MessageKind.RestoreComplete => ReceiveRestoreComplete(sender),
        MessageKind.Call => ReceiveCall(sender, ref message),
        MessageKind.FragmentAck => ReceiveFragmentAck(sender, ref message),
        _ => false,
    };

    /// <summary>
    /// The new object is added to the tables only after every check has passed, so a refused spawn
    /// leaves nothing to undo except a skipped version number.
    /// </summary>
    bool ReceiveSpawn(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        // The bits of the id under MaxPlayerId name the spawning player. Players may use only
        // their own number. The master may also use 0 and, until the room is restored, any number,
        // since it then uploads objects that others spawned.
        var spawnerId = (int)(id & Protocol.MaxPlayerId);
        var canSpawn = spawnerId == sender.PlayerId || sender == Master && (spawnerId == 0 || !IsRestored);
        // An id equal to its spawner number has no bits beyond it, so it is refused; this includes
        // id 0.
        if (!canSpawn || id == spawnerId || objects.ContainsKey(id) || objects.Count >= Protocol.MaxObjects)
            return false;
        if (sender != Master && (CountOwnedObjects(sender) >= Protocol.MaxObjectsPerPlayer || !TryChargeRelay(sender, SpawnCost)))
            return false;
        // The free slot is only peeked at, because the spawn can still be refused below. It is
        // popped once the object is stored.
        var spawned = new ReplicatedObject(id, freeSlots.TryPeek(out var slot) ? slot : slots.Count);
        // Outside a restore, the sender must be the new object's state authority.
        if (!spawned.ReadSpawn(ref message, ++version) || spawned.StateAuthority != sender.PlayerId && IsRestored || spawned.IsMasterOnly && sender != Master)
            return false;
        // A forbidden input authority doesn't fail the spawn. It is cleared before the object is
        // written to the other players.
        if (!CanAssignInputAuthority(sender, spawned.InputAuthority))
            spawned.InputAuthority = 0;
        objects.Add(id, spawned);
        // With five slots and slot 2 free, the object got slot 2 and the pop returns that same 2.
        // With none free it got 5, the list's count, and is appended.
        if (spawned.Slot == slots.Count)
            slots.Add(spawned);
        else
            slots[freeSlots.Pop()] = spawned;
        if (spawned.HasTransform)
            movingObjects.Add(spawned);
        foreach (var player in players)
        {
            // The sender is marked too, since it already has the values it spawned the object
            // with.
            MarkSynced(player, spawned);
            if (player != sender)
                spawned.WriteSpawn(player.Outbox);
        }
        return true;
    }

    /// <summary>An unknown id is not an error, here or below: another player may just have despawned the object.</summary>
    bool ReceiveDespawn(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        if (!message.IsFullyRead)
            return false;
        // The holder of input authority may despawn the object as well, though it can't otherwise
        // control it.
        if (!objects.TryGetValue(id, out var target) || !CanControl(sender, target) && target.InputAuthority != sender.PlayerId)
            return true;
        objects.Remove(id);
        slots[target.Slot] = null;
        freeSlots.Push(target.Slot);
        movingObjects.Remove(target);
        foreach (var player in players)
        {
            if (player == sender)
                continue;
            var despawn = player.Outbox.BeginMessage(MessageKind.Despawn);
            player.Outbox.Write(id);
            player.Outbox.EndMessage(despawn);
        }
        return true;
    }

    bool ReceiveState(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var index = message.ReadVarInt(Protocol.MaxBehaviours);
        if (message.Failed)
            return false;
        if (!objects.TryGetValue(id, out var target))
            return true;
        // Must precede ReadChanges, which stamps the fields with this version. A client synced to
        // 7 gets the fields stamped 8 in a later update.
        target.ChangedVersion = ++version;
        if (index >= target.Behaviours.Length)
            return false;
        var behaviour = target.Behaviours[index];
        // If a master without state authority sends fields 0 and 2 (mask 5) and only field 0 is
        // master-writable, field 0 is applied and refused becomes 4, so field 2's current value
        // goes back.
        if (!behaviour.ReadChanges(ref message, version, sender.PlayerId, target.StateAuthority == sender.PlayerId, sender == Master, out var refused) || target.IsTooLarge)
            return false;
        // The sender may have lost authority while the message was in flight, so send it the correct values.
        behaviour.WriteFields(sender.Outbox, id, index, refused);
        return true;
    }

    bool ReceiveRestPose(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var pose = NetworkPose.Read(ref message);
        if (!message.IsFullyRead)
            return false;
        if (objects.TryGetValue(id, out var target) && target.StateAuthority == sender.PlayerId)
            target.SetRestPose(pose, time, ++version);
        return true;
    }

    bool ReceiveStateAuthority(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        if (!message.IsFullyRead)
            return false;
        if (!objects.TryGetValue(id, out var target) || FindPlayer(player) is not { } newAuthority)
            return true;
        // Any player may take a claimable object, but only for itself. Giving it to someone else
        // needs control of it.
        var isClaim = target.IsClaimable && player == sender.PlayerId;
        if (!isClaim && !CanControl(sender, target))
            return true;
        if (!TryChargeRelay(sender, 0))
            return false;
        // Queues the pending field changes ahead of the authority message in each outbox.
        TransferAuthority(target, newAuthority);
        // The sender is told too, so that when two players claim one object, everyone sees both
        // results in the order the server applied them.
        BroadcastAuthority(MessageKind.StateAuthority, id, player, except: null);
        return true;
    }

    bool ReceiveInputAuthority(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        if (!message.IsFullyRead)
            return false;
        // Passing 0 takes input authority away from whoever has it.
        if (!objects.TryGetValue(id, out var target) || !CanControl(sender, target) || !CanAssignInputAuthority(sender, player))
            return true;
        if (!TryChargeRelay(sender, 0))
            return false;
        target.InputAuthority = player;
        BroadcastAuthority(MessageKind.InputAuthority, id, player, except: sender);
        return true;
    }

    void BroadcastAuthority(MessageKind kind, uint id, int authority, ClientConnection? except)
    {
        foreach (var player in players)
        {
            if (player == except)
                continue;
            var message = player.Outbox.BeginMessage(kind);
            player.Outbox.Write(id);
            player.Outbox.WriteVarInt(authority);
            player.Outbox.EndMessage(message);
        }
    }

    bool ReceiveCall(ClientConnection sender, ref WireReader message)
    {
        var target = message.ReadVarInt(Protocol.MaxPlayerId);
        var payload = message.Remaining;
        if (message.Failed || payload.Length is < 8 or > Protocol.MaxCallBytes || !TryChargeRelay(sender, payload.Length))
            return false;
        if (target != 0)
        {
            // A receiver who isn't in the room is no error; the call is dropped after being
            // charged.
            if (FindPlayer(target) is { } receiver)
                Relay(receiver, sender, payload);
            return true;
        }
        // A broadcast is charged once per player.
        if (!sender.RateLimiter.TryConsume(payload.Length * players.Count))
            return false;
        foreach (var player in players)
            if (player != sender)
                Relay(player, sender, payload);
        return true;
    }

    static void Relay(ClientConnection receiver, ClientConnection sender, ReadOnlySpan<byte> payload)
    {
        var message = receiver.Outbox.BeginMessage(MessageKind.Call);
        // The receiver gets the sender's id from the connection, not from the message, so a client
        // can't call in another's name.
        receiver.Outbox.WriteVarInt(sender.PlayerId);
        receiver.Outbox.WriteBytes(payload);
        receiver.Outbox.EndMessage(message);
    }

    int CountOwnedObjects(ClientConnection player)
    {
        // Counts by current state authority, so objects taken over count and those given away
        // don't.
        var count = 0;
        foreach (var target in objects.Values)
            if (target.StateAuthority == player.PlayerId)
                count++;
        return count;
    }

    bool CanControl(ClientConnection player, ReplicatedObject target) => target.StateAuthority == player.PlayerId || player == Master;

    /// <summary>Only the master may give input authority to another player, because such an object can take over that player's controls.</summary>
    bool CanAssignInputAuthority(ClientConnection player, int inputAuthority) => inputAuthority == 0 || inputAuthority == player.PlayerId || player == Master;

    /// <summary>Charges the relay rate limit. The master is exempt: it is trusted and replicates the world state.</summary>
    bool TryChargeRelay(ClientConnection player, int bytes) => player == Master || player.RateLimiter.TryConsumeRelay(bytes);

    /// <summary>Gives a leaving player's objects to the master. Clients do the same in Runner.RemovePlayer.</summary>
    void TransferAuthority(int leaver, ClientConnection master)
    {
        foreach (var target in objects.Values)
            if (target.StateAuthority == leaver)
                TransferAuthority(target, master);
    }

    /// <summary>Sends pending changes first, so that the new authority starts from current values and isn't blamed for the old one's invalid data.</summary>
    void TransferAuthority(ReplicatedObject target, ClientConnection newAuthority)
    {
        // Ignores the byte limit that SendStates keeps, because the changes can't wait for a later
        // update.
        foreach (var player in players)
            SendChanges(player, target);
        target.StateAuthority = newAuthority.PlayerId;
    }

    void SendObjects(ClientConnection joiner)
    {
        foreach (var target in objects.Values)
        {
            MarkSynced(joiner, target);
            target.WriteSpawn(joiner.Outbox);
        }
    }

    void MarkSynced(ClientConnection player, ReplicatedObject target)
    {
        // The array starts with 64 entries, so slot 64 asks for 65 and gets 128. SendChanges
        // indexes it unchecked and relies on this call having come first.
        player.EnsureCapacity(target.Slot + 1);
        player.ReplicationStates[target.Slot].StateVersion = version;
    }

    void SendChanges(ClientConnection player, ReplicatedObject target)
    {
        // By reference, because ReplicationState is a struct and the new version must reach the
        // array.
        ref var state = ref player.ReplicationStates[target.Slot];
        target.WriteChanges(player.Outbox, state.StateVersion, player.PlayerId);
        state.StateVersion = version;
    }
}
