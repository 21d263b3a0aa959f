namespace Tamberlyn.Session;

sealed partial class Room
{
    readonly Dictionary<uint, ReplicatedObject> objects = [];
    readonly List<ReplicatedObject?> slots = [];
    readonly Stack<int> freeSlots = [];

    const long MaxMasterObjectBytes = 16 * 1024 * 1024;
    const long MaxGuestObjectBytes = 128 * 1024;

    /// <summary>Limits the objects left behind by guests, who could otherwise fill the session by joining again and again.</summary>
    const long MaxOrphanBytes = 1024 * 1024;

    /// <summary>Limits the corrections that wait for a player who writes fields without the right to. They can be hundreds of times as long as the attempts.</summary>
    const int MaxRefusalBytes = 1024 * 1024;

    /// <summary>Incremented on every change, so that one number records how current a client's copy of an object is.</summary>
    long version = 1;

    /// <summary>Objects whose spawner has left, oldest first.</summary>
    readonly List<ReplicatedObject> orphans = [];

    MemoryBudget? masterObjectMemory;

    /// <summary>A spawn beyond the limits is answered with a despawn; the sender stays connected.</summary>
    bool ReceiveSpawn(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var spawnerId = (int)(id & Protocol.MaxPlayerId);
        var canSpawn = spawnerId == sender.PlayerId || sender == Master && (spawnerId == 0 || !IsRestored);
        if (!canSpawn || id == spawnerId || objects.ContainsKey(id))
            return false;
        var guest = sender == Master ? null : sender.Member;
        var budget = guest?.ObjectMemory ?? (masterObjectMemory ??= new MemoryBudget(MaxMasterObjectBytes, objectMemory));
        var spawned = new ReplicatedObject(id, freeSlots.TryPeek(out var slot) ? slot : slots.Count, budget, guest);
        if (!spawned.ReadSpawn(ref message, ++version) || spawned.StateAuthority != sender.PlayerId && IsRestored)
            return false;
        var isWithinLimits = guest is null || guest.SpawnedObjectCount < Protocol.MaxObjectsPerPlayer && sender.RateLimiter.TrySpawn();
        if (!isWithinLimits || !spawned.TryCharge())
        {
            SendDespawn(sender, id);
            return true;
        }
        if (guest is not null)
            guest.SpawnedObjectCount++;
        if (!CanAssignInputAuthority(sender, spawned.InputAuthority))
            spawned.InputAuthority = 0;
        objects.Add(id, spawned);
        if (spawned.Slot == slots.Count)
            slots.Add(spawned);
        else
            slots[freeSlots.Pop()] = spawned;
        UpdateAvatar(spawned);
        foreach (var player in players)
        {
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
        if (!objects.TryGetValue(id, out var target) || !CanControl(sender, target) && target.InputAuthority != sender.PlayerId)
            return true;
        Despawn(target, except: sender);
        return true;
    }

    void Despawn(ReplicatedObject target, ClientConnection? except)
    {
        objects.Remove(target.Id);
        slots[target.Slot] = null;
        freeSlots.Push(target.Slot);
        orphans.Remove(target);
        target.Release();
        if (target.Spawner is { } spawner)
            spawner.SpawnedObjectCount--;
        target.InputAuthority = 0;
        UpdateAvatar(target);
        foreach (var player in players)
            if (player != except)
                SendDespawn(player, target.Id);
    }

    static void SendDespawn(ClientConnection player, uint id)
    {
        var message = player.Outbox.BeginMessage(MessageKind.Despawn);
        player.Outbox.Write(id);
        player.Outbox.EndMessage(message);
    }

    /// <summary>Keeps the objects that a leaving guest spawned, and despawns the oldest such objects beyond the limit.</summary>
    void AdoptObjects(RoomMember leaver)
    {
        orphans.AddRange(objects.Values.Where(target => target.Spawner == leaver));
        for (var total = orphans.Sum(static target => target.Cost); total > MaxOrphanBytes;)
        {
            total -= orphans[0].Cost;
            Despawn(orphans[0], except: null);
        }
    }

    /// <summary>The next master needs space for its own objects. So the newest of the last one go until half of it is free.</summary>
    void FreeMasterObjects()
    {
        foreach (var target in objects.Values.Where(static target => target.Spawner is null).OrderByDescending(static target => target.Id).ToArray())
            if (masterObjectMemory?.Used > MaxMasterObjectBytes / 2)
                Despawn(target, except: null);
    }

    void UpdateAvatar(ReplicatedObject target)
    {
        if (!target.IsAvatar)
            return;
        foreach (var player in players)
        {
            if (player.PlayerId == target.InputAuthority)
                player.Member.Avatar = target;
            else if (player.Member.Avatar == target)
                player.Member.Avatar = null;
        }
    }

    bool ReceiveState(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var index = message.ReadVarInt(Protocol.MaxBehaviours);
        if (message.Failed)
            return false;
        if (!objects.TryGetValue(id, out var target))
            return true;
        target.ChangedVersion = ++version;
        // Not an error: while the message was in flight, a guest may have replaced its object by another with the same id.
        if (index >= target.Behaviours.Length)
            return true;
        var behaviour = target.Behaviours[index];
        if (!behaviour.ReadChanges(ref message, target, version, sender.PlayerId, sender == Master, out var refused))
            return false;
        if (refused == 0)
            return true;
        if (sender.SendQueueBytes == 0)
            sender.Member.RefusalBytes = 0;
        if (sender.Member.RefusalBytes > MaxRefusalBytes)
            return true;
        // The sender may have lost authority while the message was in flight, so send it the correct values.
        var start = sender.Outbox.Length;
        behaviour.WriteFields(sender.Outbox, id, index, refused);
        sender.Member.RefusalBytes += sender.Outbox.Length - start;
        ChargeGuest(sender, sender.Outbox.Length - start);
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

    /// <summary>The master gives authority to anyone and a guest only to the master. A guest's claim is forwarded for the master to decide.</summary>
    bool ReceiveStateAuthority(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        if (!message.IsFullyRead)
            return false;
        if (FindShared(id) is not { } target || FindPlayer(player) is not { } newAuthority)
            return true;
        if (sender == Master || target.StateAuthority == sender.PlayerId && newAuthority == Master)
        {
            TransferAuthority(target, newAuthority);
            BroadcastAuthority(MessageKind.StateAuthority, id, player, except: null);
        }
        else if (newAuthority == sender)
            SendAuthority(Master!, MessageKind.AuthorityRequest, id, player);
        return true;
    }

    bool ReceiveInputAuthority(ClientConnection sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        if (!message.IsFullyRead)
            return false;
        if (FindShared(id) is not { } target || !CanControl(sender, target) || !CanAssignInputAuthority(sender, player))
            return true;
        target.InputAuthority = player;
        BroadcastAuthority(MessageKind.InputAuthority, id, player, except: sender);
        return true;
    }

    void BroadcastAuthority(MessageKind kind, uint id, int authority, ClientConnection? except)
    {
        foreach (var player in players)
            if (player != except)
                SendAuthority(player, kind, id, authority);
    }

    static void SendAuthority(ClientConnection player, MessageKind kind, uint id, int authority)
    {
        var message = player.Outbox.BeginMessage(kind);
        player.Outbox.Write(id);
        player.Outbox.WriteVarInt(authority);
        player.Outbox.EndMessage(message);
    }

    /// <summary>An object whose authorities can change. An avatar stays its player's: a master could otherwise rob that player through others, even after leaving.</summary>
    ReplicatedObject? FindShared(uint id) => objects.GetValueOrDefault(id) is { IsAvatar: false } target ? target : null;

    bool CanControl(ClientConnection player, ReplicatedObject target) => target.StateAuthority == player.PlayerId || player == Master;

    /// <summary>Only the master may give input authority to another player, because such an object can take over that player's controls.</summary>
    bool CanAssignInputAuthority(ClientConnection player, int inputAuthority) => inputAuthority == 0 || inputAuthority == player.PlayerId || player == Master;

    /// <summary>Gives a leaving player's objects to the master, because the player's id will be somebody else's. Clients do the same in Runner.RemovePlayer.</summary>
    void TransferAuthority(int leaver, ClientConnection master)
    {
        foreach (var target in objects.Values)
        {
            if (target.StateAuthority == leaver)
                TransferAuthority(target, master);
            if (target.InputAuthority == leaver)
                target.InputAuthority = 0;
        }
    }

    /// <summary>Sends pending changes first, so that the new authority starts from current values and isn't blamed for the old one's invalid data.</summary>
    void TransferAuthority(ReplicatedObject target, ClientConnection newAuthority)
    {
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
            if (target.IsAvatar && target.InputAuthority == joiner.PlayerId)
                joiner.Member.Avatar = target;
        }
    }

    void MarkSynced(ClientConnection player, ReplicatedObject target)
    {
        player.EnsureCapacity(target.Slot + 1);
        player.ReplicationStates[target.Slot].StateVersion = version;
    }

    void SendChanges(ClientConnection player, ReplicatedObject target)
    {
        ref var state = ref player.ReplicationStates[target.Slot];
        target.WriteChanges(player.Outbox, state.StateVersion, player.PlayerId);
        state.StateVersion = version;
    }
}
