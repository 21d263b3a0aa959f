/*
 * Takes in what the connection delivers and applies it to the session. Ordered packets wait in the
 * inbox, from which ProcessInbox takes one message at a time and lets Receive pick its handler;
 * fragments and unreliable packets bypass that queue. A scene load or an unfinished block holds
 * the queue up, so messages keep their order. The handlers update players, objects and authority,
 * and report data that can't be valid to ReportProtocolViolation.
 */
using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>What one frame spends on messages. A server could otherwise freeze the game, which then couldn't even be closed.</summary>
    const double MaxProcessingSeconds = 0.5;

    readonly Inbox inbox = new(Seconds);
    bool isProcessingInbox;

    /// <summary>In this frame.</summary>
    double processingSeconds;

    void IConnectionListener.OnPacketReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        // Fragments are handled even during a shutdown: a negative sequence number acknowledges an
        // upload, and the shutdown waits for those. While a scene loads, ordered packets are
        // queued but unreliable ones are dropped.
        if (method is DeliveryMethod.ReliableUnordered)
            ReceiveFragment(new WireReader(packet));
        // What is left to do is to deliver what this peer has sent.
        else if (shutdown is not null)
            return;
        else if (method is DeliveryMethod.ReliableOrdered)
            inbox.Add(packet);
        else if (!isLoadingScene)
            ReceiveUnreliable(new WireReader(packet));
        // Also needed after a fragment, which can complete the block that the queue is waiting
        // for.
        ProcessInbox();
        // A message just processed may have ended the session already, and listeners must not hear
        // of a second disconnect.
        if (inbox.IsFull && !hasEnded)
            HandleDisconnect(ShutdownReason.ConnectionTimeout, TooSlowMessage);
    }

    void ReceiveUnreliable(WireReader packet)
    {
        switch ((MessageKind)packet.ReadByte())
        {
            case MessageKind.Poses: ReceivePoses(ref packet); break;
            case MessageKind.Voice: ReceiveVoice(ref packet); break;
        }
    }

    void ProcessInbox()
    {
        // A handler can lead back here, for example through AbandonDownloads. A nested loop would
        // apply later messages while an earlier one is half done; the outer loop gets to them
        // anyway.
        if (isProcessingInbox)
            return;
        isProcessingInbox = true;
        var start = Seconds;
        inbox.BeginReading(start);
        // Conditions are checked again before each message, since a handler can close the
        // connection or start a scene load. If earlier calls in this frame took 0.3 s, 0.2 s are
        // left; a single slow message can still overrun that.
        while (connection is not null && shutdown is null && !isLoadingScene && processingSeconds + Seconds - start < MaxProcessingSeconds && TryProcessNext())
        {
        }
        processingSeconds += Seconds - start;
        isProcessingInbox = false;
        // Tells the inbox whether messages are left because something holds them up, as opposed to
        // time running out.
        inbox.EndReading(Seconds, isBlocked: isLoadingScene || download is not null);
    }

    /// <summary>Returns false if there is nothing to do until more data arrives.</summary>
    bool TryProcessNext()
    {
        if (download is { } block)
        {
            ContinueDownload(block);
            // False while fragments are missing, which ends the loop and keeps the messages behind
            // the block waiting.
            return block.IsFinished;
        }
        if (!inbox.TryRead(this, out var kind, out var message, out var isStale))
            return false;
        try
        {
            Receive(kind, ref message);
        }
        catch (Exception error)
        {
            // The message counts as handled, so one failing handler doesn't stop those behind it.
            // What it changed before it failed stays.
            Log.Exception(error);
        }
        // A stale message comes from a lost connection. If it announced a block, the fragments
        // won't come any more, and waiting for them would block the queue.
        if (isStale)
            download = null;
        return true;
    }

    void Receive(MessageKind kind, ref WireReader message)
    {
        switch (kind)
        {
            case MessageKind.PasswordChallenge: ReceivePasswordChallenge(ref message); break;
            case MessageKind.JoinAccepted: ReceiveJoinAccepted(ref message); break;
            case MessageKind.AddressId: nextAddressId = message.Read<long>(); break;
            case MessageKind.AdmissionRequest: ReceiveAdmissionRequest(ref message); break;
            case MessageKind.PlayerJoined: ReceivePlayerJoined(ref message); break;
            case MessageKind.PlayerLeft: ReceivePlayerLeft(ref message); break;
            case MessageKind.Responsiveness: ReceiveResponsiveness(ref message); break;
            // The name in the update is discarded: the session keeps the one it began with.
            case MessageKind.SessionUpdate: Session = SessionInfo.Read(ref message) with { Name = Session.Name }; break;
            case MessageKind.Spawn: ReceiveSpawn(ref message); break;
            case MessageKind.Despawn: ReceiveDespawn(ref message); break;
            case MessageKind.State: ReceiveState(ref message); break;
            case MessageKind.StateAuthority: ReceiveStateAuthority(ref message); break;
            case MessageKind.AuthorityRequest: ReceiveAuthorityRequest(ref message); break;
            case MessageKind.InputAuthority: ReceiveInputAuthority(ref message); break;
            case MessageKind.RestPose: ReceiveRestPose(ref message); break;
            case MessageKind.RestoreComplete: ReceiveRestoreComplete(); break;
            case MessageKind.Call: ReceiveCall(ref message); break;
            case MessageKind.Block: ReceiveBlock(ref message); break;
        }
    }

    void ReceivePlayerJoined(ref WireReader message)
    {
        var player = ReadPlayer(ref message);
        // A player who rejoins after a host migration is still in the list.
        if (players.Contains(player))
            return;
        players.Add(player);
        Notify(static (listener, runner, joined) => listener.OnPlayerJoined(runner, joined), player);
    }

    void ReceivePlayerLeft(ref WireReader message)
    {
        var player = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var master = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        // A session that ends with its master never gets another one, whatever its server says.
        if (player == LocalPlayer || options.EndsWithMaster && master != MasterPlayer)
            HandleDisconnect(ShutdownReason.Disconnected, RemovedMessage);
        else
            RemovePlayer(player, master);
    }

    /// <summary>Transfers the player's state authority to the master before notifying listeners.</summary>
    void RemovePlayer(PlayerRef player, PlayerRef master)
    {
        // Taken before MasterPlayer changes, so that ReclaimObjects runs just when this peer takes
        // over. SpawnSceneObjects runs at each departure while it is master.
        var wasMaster = IsMaster;
        MasterPlayer = master;
        players.Remove(player);
        unresponsivePlayers.Remove(player);
        for (var i = 0; i < orderedObjects.Count; i++)
            if (orderedObjects[i] is { } target && target.StateAuthority == player)
                target.SetStateAuthority(MasterPlayer);
        if (IsMaster && !wasMaster)
            ReclaimObjects();
        if (IsMaster)
            SpawnSceneObjects();
        // Input authority and the user id still refer to the player here, so they are cleared
        // after this call.
        Notify(static (listener, runner, left) => listener.OnPlayerLeft(runner, left), player);
        // The id will be somebody else's.
        for (var i = 0; i < orderedObjects.Count; i++)
            if (orderedObjects[i] is { } target && target.InputAuthority == player)
                target.SetInputAuthority(default);
        userIds.Remove(player);
        addressIds.Remove(player);
        callLimits.Remove(player);
    }

    void ReceiveSpawn(ref WireReader message)
    {
        var id = message.Read<uint>();
        var templatePath = message.ReadCompactString(Protocol.MaxStringBytes);
        var flags = (SpawnFlags)message.ReadByte();
        var isFromMaster = flags.HasFlag(SpawnFlags.SpawnedByMaster);
        var stateAuthority = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var inputAuthority = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var position = message.Read<Vector3>();
        var rotation = message.Read<Quaternion>();
        if (message.Failed)
            return;
        // A known id is no error: the existing object is reconciled with the rest of the message.
        // This comes before the limit, so a full session can still update its objects.
        if (objects.TryGetValue(id, out var existing))
        {
            ReconcileObject(existing, stateAuthority, inputAuthority, ref message);
            return;
        }
        if (!IsMaster && objects.Count >= Protocol.MaxObjects)
        {
            HandleDisconnect(ShutdownReason.Disconnected, "The session has too many objects");
            return;
        }
        // A rotation that isn't normalized also scales the object, up to sizes at which loops over its bounds never end.
        if (!WorldBounds.IsPossible(position) || !ArgumentRange.IsValid(rotation))
        {
            RejectSpawn(id, stateAuthority, $"'{templatePath}' can't be at {position}, {rotation}");
            return;
        }
        NetworkObject? target;
        // An empty path means an object that is already in the scene. Removing it from the unbound
        // ones keeps it from being bound twice.
        if (templatePath.Length > 0)
            target = InstantiateTemplate(templatePath, position, rotation, isFromMaster);
        else if (unboundSceneObjects.Remove(id, out target) && target.Exists())
            target.Transform.SetPositionAndRotation(position, rotation);
        if (!target.Exists())
        {
            if (!isFromMaster)
                RejectSpawn(id, stateAuthority, $"a guest can't spawn '{templatePath}'");
            return;
        }
        target.Bind(this, id, templatePath, stateAuthority, inputAuthority);
        target.IsSpawnSent = true;
        RegisterObject(target);
        // The server sends a player what is near its avatar, and has only the spawner's word for what is one.
        if (flags.HasFlag(SpawnFlags.IsAvatar) == target.IsAvatar && message.ReadVarInt(Protocol.MaxBehaviours) == target.Behaviours.Count && ReadState(target, ref message))
        {
            target.Spawn();
            return;
        }
        RejectSpawn(id, stateAuthority, $"the state of '{target.Name}' doesn't match its template");
        DestroyObject(target);
    }

    /// <summary>The server can't judge a spawn, so the master removes an invalid one from it.</summary>
    void RejectSpawn(uint id, PlayerRef spawner, string violation)
    {
        if (IsMaster)
            SendDespawn(id);
        ReportProtocolViolation(spawner, violation);
    }

    static bool ReadState(NetworkObject target, ref WireReader message)
    {
        // Stops at the first failure with earlier behaviours already changed, so the caller has to
        // destroy the object.
        foreach (var behaviour in target.Behaviours)
            if (!behaviour.ReadAll(ref message))
                return false;
        return true;
    }

    void ReceiveDespawn(ref WireReader message)
    {
        if (Find(message.Read<uint>()) is { } target)
            DestroyObject(target);
    }

    void ReceiveState(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        var behaviourIndex = message.ReadVarInt(Protocol.MaxBehaviours);
        var fieldMask = message.ReadVarInt();
        // Not a violation: this peer may have rejected the spawn of an object that others still
        // update.
        if (target is null)
            return;
        if (behaviourIndex >= target.Behaviours.Count || !target.Behaviours[behaviourIndex].ReadFields(ref message, fieldMask))
            ReportProtocolViolation(target.StateAuthority, $"the state of '{target.Name}' can't be read");
    }

    void ReceiveStateAuthority(ref WireReader message)
    {
        var target = FindShared(message.Read<uint>());
        target?.SetStateAuthority(new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId)));
        // Input authority that was taken while the request was pending has been local until now.
        if (target is { HasStateAuthority: true, HasInputAuthority: true })
            SendInputAuthority(target);
    }

    void ReceiveAuthorityRequest(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        var player = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        // The master decides, and one behaviour that allows the claim is enough. A request from
        // the current holder changes nothing.
        if (IsMaster && target is not null && target.StateAuthority != player && target.Behaviours.Any(behaviour => behaviour.AllowsClaimBy(player)))
            RequestStateAuthority(target, player);
    }

    void ReceiveInputAuthority(ref WireReader message)
    {
        var target = FindShared(message.Read<uint>());
        target?.SetInputAuthority(new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId)));
    }

    /// <summary>Logs invalid data from a peer. On the master, also kicks that peer.</summary>
    void ReportProtocolViolation(PlayerRef player, string violation)
    {
        WarnOnce($"From {player}: {violation}");
        Kick(player, "Sent data that can't be read");
    }
}
