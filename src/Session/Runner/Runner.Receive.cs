using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Packets received while the scene is loading; they refer to objects that don't exist yet.</summary>
    readonly Queue<byte[]> deferredPackets = [];

    /// <summary>Fragments bypass the ordered channel, so they can arrive before the join completes or the scene has loaded.</summary>
    readonly Queue<byte[]> deferredFragments = [];

    bool IsReady => pendingJoin is null && !isLoadingScene;

    void IConnectionListener.OnPacketReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        if (method is DeliveryMethod.ReliableOrdered)
            Receive(packet);
        else if (method is DeliveryMethod.ReliableUnordered && IsReady)
            ReceiveFragment(new WireReader(packet));
        else if (method is DeliveryMethod.ReliableUnordered)
            deferredFragments.Enqueue(packet.ToArray());
        else if (!isLoadingScene)
            ReceivePoses(new WireReader(packet));
    }

    void Receive(ReadOnlySpan<byte> packet)
    {
        var batch = new WireReader(packet, this);
        while (connection is not null)
        {
            if (isLoadingScene)
            {
                deferredPackets.Enqueue(batch.Remaining.ToArray());
                return;
            }
            if (!batch.TryReadMessage(out var kind, out var message))
                return;
            try
            {
                Receive(kind, ref message);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    void ProcessDeferred()
    {
        for (var left = deferredPackets.Count; left > 0; left--)
            Receive(deferredPackets.Dequeue());
        ProcessDeferredFragments();
    }

    void ProcessDeferredFragments()
    {
        while (IsReady && deferredFragments.TryDequeue(out var fragment))
            ReceiveFragment(new WireReader(fragment));
    }

    void Receive(MessageKind kind, ref WireReader message)
    {
        switch (kind)
        {
            case MessageKind.PasswordChallenge: ReceivePasswordChallenge(ref message); break;
            case MessageKind.JoinAccepted: ReceiveJoinAccepted(ref message); break;
            case MessageKind.PasswordProof: ReceivePasswordProof(ref message); break;
            case MessageKind.PlayerJoined: ReceivePlayerJoined(ref message); break;
            case MessageKind.PlayerLeft: ReceivePlayerLeft(ref message); break;
            case MessageKind.SessionUpdate: Session = SessionInfo.Read(ref message); break;
            case MessageKind.Spawn: ReceiveSpawn(ref message); break;
            case MessageKind.Despawn: ReceiveDespawn(ref message); break;
            case MessageKind.State: ReceiveState(ref message); break;
            case MessageKind.StateAuthority: ReceiveStateAuthority(ref message); break;
            case MessageKind.InputAuthority: ReceiveInputAuthority(ref message); break;
            case MessageKind.RestPose: ReceiveRestPose(ref message); break;
            case MessageKind.RestoreComplete: ReceiveRestoreComplete(); break;
            case MessageKind.Call: ReceiveCall(ref message); break;
            case MessageKind.FragmentAck: ReceiveFragmentAck(ref message); break;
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
        RemovePlayer(player, new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId)));
    }

    /// <summary>Transfers the player's state authority to the master before notifying listeners.</summary>
    void RemovePlayer(PlayerRef player, PlayerRef master)
    {
        MasterPlayer = master;
        players.Remove(player);
        tokenHashes.Remove(player);
        CancelTransfers(player);
        for (var i = 0; i < orderedObjects.Count; i++)
            if (orderedObjects[i] is { } target && target.StateAuthority == player)
                target.SetStateAuthority(MasterPlayer);
        if (IsMaster)
            SpawnSceneObjects();
        Notify(static (listener, runner, left) => listener.OnPlayerLeft(runner, left), player);
    }

    void ReceiveSpawn(ref WireReader message)
    {
        var id = message.Read<uint>();
        var templatePath = message.ReadCompactString(Protocol.MaxStringBytes);
        var isFromMaster = (message.ReadByte() & 4) != 0;
        var stateAuthority = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var inputAuthority = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var position = message.Read<Vector3>();
        var rotation = message.Read<Quaternion>();
        if (message.Failed)
            return;
        if (objects.TryGetValue(id, out var existing))
        {
            ReconcileObject(existing, stateAuthority, inputAuthority, ref message);
            return;
        }
        NetworkObject? target;
        if (templatePath.Length > 0)
            target = InstantiateTemplate(templatePath, position, rotation);
        else if (unboundSceneObjects.Remove(id, out target) && target.Exists())
            target.Transform.SetPositionAndRotation(position, rotation);
        if (!target.Exists())
            return;
        if (target.IsMasterOnly && !isFromMaster)
        {
            ReportProtocolViolation(stateAuthority, $"'{templatePath}' can only be spawned by the master");
            Destroy(target.SceneObject);
            return;
        }
        target.Bind(this, id, templatePath, stateAuthority, inputAuthority);
        target.IsSpawnSent = true;
        RegisterObject(target);
        if (message.ReadVarInt(Protocol.MaxBehaviours) == target.Behaviours.Count && ReadState(target, ref message))
        {
            target.Spawn();
            return;
        }
        ReportProtocolViolation(stateAuthority, $"the state of '{target.Name}' doesn't match its template");
        DestroyObject(target);
    }

    static bool ReadState(NetworkObject target, ref WireReader message)
    {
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
        if (target is null)
            return;
        if (behaviourIndex >= target.Behaviours.Count || !target.Behaviours[behaviourIndex].ReadFields(ref message, fieldMask))
            ReportProtocolViolation(target.StateAuthority, $"the state of '{target.Name}' can't be read");
    }

    void ReceiveStateAuthority(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        target?.SetStateAuthority(new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId)));
    }

    void ReceiveInputAuthority(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        target?.SetInputAuthority(new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId)));
    }

    /// <summary>Logs invalid data from a peer. On the master, also kicks that peer.</summary>
    void ReportProtocolViolation(PlayerRef player, string violation)
    {
        WarnOnce($"From {player}: {violation}");
        Kick(player, "Sent data that can't be read");
    }
}
