namespace Tamberlyn.Session;

sealed partial class Room
{
    readonly Dictionary<uint, SharedObject> objects = [];
    readonly List<SharedObject?> slots = [];
    readonly Stack<int> freeSlots = [];

    /// <summary>Rate limiter cost of a spawn in bytes. It exceeds the message size because every peer has to instantiate the object.</summary>
    const int CostOfSpawn = 16 * 1024;

    /// <summary>Incremented on every change, so that one number records how current a client's copy of an object is.</summary>
    long version = 1;

    /// <summary>Handles an object or player-to-player message. Returns false if it is malformed or violates the protocol.</summary>
    public bool Receive(Visitor sender, MessageKind kind, ref WireReader message) => kind switch
    {
        MessageKind.Spawn => ReceiveSpawn(sender, ref message),
        MessageKind.Despawn => ReceiveDespawn(sender, ref message),
        MessageKind.State => ReceiveState(sender, ref message),
        MessageKind.Rest => ReceiveRest(sender, ref message),
        MessageKind.StateAuthority => ReceiveStateAuthority(sender, ref message),
        MessageKind.InputAuthority => ReceiveInputAuthority(sender, ref message),
        MessageKind.Complete => ReceiveComplete(sender),
        MessageKind.Call => ReceiveCall(sender, ref message),
        MessageKind.Received => ReceiveReceipt(sender, ref message),
        _ => false,
    };

    bool ReceiveSpawn(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var maker = (int)(id & Protocol.LastPlayer);
        var mayMake = maker == sender.Player || sender == Master && (maker == 0 || !IsRestored);
        if (!mayMake || id == maker || objects.ContainsKey(id) || objects.Count >= Protocol.MostObjects)
            return false;
        if (sender != Master && (CountOf(sender) >= Protocol.MostObjectsOfOne || !MayTrouble(sender, CostOfSpawn)))
            return false;
        var made = new SharedObject(id, freeSlots.TryPeek(out var slot) ? slot : slots.Count);
        if (!made.Read(ref message, ++version) || made.StateAuthority != sender.Player && IsRestored || made.IsMasters && sender != Master)
            return false;
        if (!MayPutInCharge(sender, made.InputAuthority))
            made.InputAuthority = 0;
        objects.Add(id, made);
        if (made.Slot == slots.Count)
            slots.Add(made);
        else
            slots[freeSlots.Pop()] = made;
        if (made.IsMobile)
            mobile.Add(made);
        foreach (var player in players)
        {
            Learn(player, made);
            if (player != sender)
                made.WriteSpawn(player.Outbox);
        }
        return true;
    }

    /// <summary>An unknown id is not an error, here or below: another player may just have despawned the object.</summary>
    bool ReceiveDespawn(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        if (!message.IsComplete)
            return false;
        if (!objects.TryGetValue(id, out var target) || !IsInCharge(sender, target) && target.InputAuthority != sender.Player)
            return true;
        objects.Remove(id);
        slots[target.Slot] = null;
        freeSlots.Push(target.Slot);
        mobile.Remove(target);
        foreach (var player in players)
        {
            if (player == sender)
                continue;
            var notice = player.Outbox.Begin(MessageKind.Despawn);
            player.Outbox.Write(id);
            player.Outbox.End(notice);
        }
        return true;
    }

    bool ReceiveState(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var index = message.Number(Protocol.MostBehaviours);
        if (message.Failed)
            return false;
        if (!objects.TryGetValue(id, out var target))
            return true;
        target.ChangedAt = ++version;
        if (index >= target.Behaviours.Length)
            return false;
        var behaviour = target.Behaviours[index];
        if (!behaviour.ReadChanges(ref message, version, sender.Player, target.StateAuthority == sender.Player, sender == Master, out var refused) || target.IsTooLarge)
            return false;
        // The sender may have lost authority while the message was in flight, so send it the correct values.
        behaviour.WriteFields(sender.Outbox, id, index, refused);
        return true;
    }

    bool ReceiveRest(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var place = Place.Read(ref message);
        if (!message.IsComplete)
            return false;
        if (objects.TryGetValue(id, out var target) && target.StateAuthority == sender.Player)
            target.Rest(place, time, ++version);
        return true;
    }

    bool ReceiveStateAuthority(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.Number(Protocol.LastPlayer);
        if (!message.IsComplete)
            return false;
        if (!objects.TryGetValue(id, out var target) || Find(player) is not { } next)
            return true;
        var isClaim = target.IsClaimable && player == sender.Player;
        if (!isClaim && !IsInCharge(sender, target))
            return true;
        if (!MayTrouble(sender, 0))
            return false;
        PassOn(target, next);
        SendAuthority(MessageKind.StateAuthority, id, player, except: null);
        return true;
    }

    bool ReceiveInputAuthority(Visitor sender, ref WireReader message)
    {
        var id = message.Read<uint>();
        var player = message.Number(Protocol.LastPlayer);
        if (!message.IsComplete)
            return false;
        if (!objects.TryGetValue(id, out var target) || !IsInCharge(sender, target) || !MayPutInCharge(sender, player))
            return true;
        if (!MayTrouble(sender, 0))
            return false;
        target.InputAuthority = player;
        SendAuthority(MessageKind.InputAuthority, id, player, except: sender);
        return true;
    }

    void SendAuthority(MessageKind kind, uint id, int holder, Visitor? except)
    {
        foreach (var player in players)
        {
            if (player == except)
                continue;
            var message = player.Outbox.Begin(kind);
            player.Outbox.Write(id);
            player.Outbox.Number(holder);
            player.Outbox.End(message);
        }
    }

    bool ReceiveCall(Visitor sender, ref WireReader message)
    {
        var target = message.Number(Protocol.LastPlayer);
        var payload = message.Rest;
        if (message.Failed || payload.Length is < 8 or > Protocol.MostCallBytes || !MayTrouble(sender, payload.Length))
            return false;
        if (target != 0)
        {
            if (Find(target) is { } one)
                Relay(one, sender, payload);
            return true;
        }
        // A broadcast is charged once per player.
        if (!sender.Allowance.Take(payload.Length * players.Count))
            return false;
        foreach (var player in players)
            if (player != sender)
                Relay(player, sender, payload);
        return true;
    }

    static void Relay(Visitor receiver, Visitor sender, ReadOnlySpan<byte> payload)
    {
        var message = receiver.Outbox.Begin(MessageKind.Call);
        receiver.Outbox.Number(sender.Player);
        receiver.Outbox.Bytes(payload);
        receiver.Outbox.End(message);
    }

    int CountOf(Visitor player)
    {
        var count = 0;
        foreach (var target in objects.Values)
            if (target.StateAuthority == player.Player)
                count++;
        return count;
    }

    bool IsInCharge(Visitor player, SharedObject target) => target.StateAuthority == player.Player || player == Master;

    /// <summary>Only the master may give input authority to another player, because such an object can take over that player's controls.</summary>
    bool MayPutInCharge(Visitor player, int driver) => driver == 0 || driver == player.Player || player == Master;

    /// <summary>Charges the relay rate limit. The master is exempt: it is trusted and replicates the world state.</summary>
    bool MayTrouble(Visitor player, int bytes) => player == Master || player.Allowance.TakeForOthers(bytes);

    /// <summary>Gives a leaving player's objects to the master. Clients do the same in Runner.RemovePlayer.</summary>
    void PassOn(int leaver, Visitor master)
    {
        foreach (var target in objects.Values)
            if (target.StateAuthority == leaver)
                PassOn(target, master);
    }

    /// <summary>Sends pending changes first, so that the new authority starts from current values and isn't blamed for the old one's invalid data.</summary>
    void PassOn(SharedObject target, Visitor next)
    {
        foreach (var player in players)
            Tell(player, target);
        target.StateAuthority = next.Player;
    }

    void SendObjects(Visitor newcomer)
    {
        foreach (var target in objects.Values)
        {
            Learn(newcomer, target);
            target.WriteSpawn(newcomer.Outbox);
        }
    }

    void Learn(Visitor player, SharedObject target)
    {
        player.MakeRoomFor(target.Slot + 1);
        player.Known[target.Slot].State = version;
    }

    void Tell(Visitor player, SharedObject target)
    {
        ref var known = ref player.Known[target.Slot];
        target.WriteChanges(player.Outbox, known.State, player.Player);
        known.State = version;
    }
}
