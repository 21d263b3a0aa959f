using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Packets received while the scene is loading; they refer to objects that don't exist yet.</summary>
    readonly Queue<byte[]> held = [];

    /// <summary>Fragments bypass the ordered channel, so they can arrive before the join completes or the scene has loaded.</summary>
    readonly Queue<byte[]> heldChunks = [];

    bool IsThere => entry is null && !isLoadingScene;

    void ILinkOwner.LinkReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        if (method is DeliveryMethod.ReliableOrdered)
            Receive(packet);
        else if (method is DeliveryMethod.ReliableUnordered && IsThere)
            ReceiveChunk(new WireReader(packet));
        else if (method is DeliveryMethod.ReliableUnordered)
            heldChunks.Enqueue(packet.ToArray());
        else if (!isLoadingScene)
            ReceivePlaces(new WireReader(packet));
    }

    void Receive(ReadOnlySpan<byte> packet)
    {
        var batch = new WireReader(packet, this);
        while (link is not null)
        {
            if (isLoadingScene)
            {
                held.Enqueue(batch.Rest.ToArray());
                return;
            }
            if (!batch.Next(out var kind, out var message))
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

    void ReceiveHeld()
    {
        for (var left = held.Count; left > 0; left--)
            Receive(held.Dequeue());
        ReceiveHeldChunks();
    }

    void ReceiveHeldChunks()
    {
        while (IsThere && heldChunks.TryDequeue(out var chunk))
            ReceiveChunk(new WireReader(chunk));
    }

    void Receive(MessageKind kind, ref WireReader message)
    {
        switch (kind)
        {
            case MessageKind.Challenge: ReceiveChallenge(ref message); break;
            case MessageKind.Entered: ReceiveEntry(ref message); break;
            case MessageKind.Answer: ReceiveAnswer(ref message); break;
            case MessageKind.PlayerJoined: ReceivePlayerJoined(ref message); break;
            case MessageKind.PlayerLeft: ReceivePlayerLeft(ref message); break;
            case MessageKind.Session: Session = SessionInfo.Read(ref message); break;
            case MessageKind.Spawn: ReceiveSpawn(ref message); break;
            case MessageKind.Despawn: ReceiveDespawn(ref message); break;
            case MessageKind.State: ReceiveState(ref message); break;
            case MessageKind.StateAuthority: ReceiveStateAuthority(ref message); break;
            case MessageKind.InputAuthority: ReceiveInputAuthority(ref message); break;
            case MessageKind.Rest: ReceiveRest(ref message); break;
            case MessageKind.Complete: ReceiveComplete(); break;
            case MessageKind.Call: ReceiveCall(ref message); break;
            case MessageKind.Received: ReceiveReceipt(ref message); break;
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
        var player = new PlayerRef(message.Number(Protocol.LastPlayer));
        Depart(player, new PlayerRef(message.Number(Protocol.LastPlayer)));
    }

    /// <summary>Transfers the player's state authority to the master before notifying listeners.</summary>
    void Depart(PlayerRef player, PlayerRef master)
    {
        MasterPlayer = master;
        players.Remove(player);
        seals.Remove(player);
        DropBlocks(player);
        for (var i = 0; i < order.Count; i++)
            if (order[i] is { } target && target.StateAuthority == player)
                target.SetStateAuthority(MasterPlayer);
        if (IsMaster)
            SpawnSceneObjects();
        Notify(static (listener, runner, left) => listener.OnPlayerLeft(runner, left), player);
    }

    void ReceiveSpawn(ref WireReader message)
    {
        var id = message.Read<uint>();
        var source = message.Text(Protocol.MostTextBytes);
        var isFromMaster = (message.Byte() & 4) != 0;
        var stateAuthority = new PlayerRef(message.Number(Protocol.LastPlayer));
        var inputAuthority = new PlayerRef(message.Number(Protocol.LastPlayer));
        var position = message.Read<Vector3>();
        var rotation = message.Read<Quaternion>();
        if (message.Failed)
            return;
        if (objects.TryGetValue(id, out var known))
        {
            Confirm(known, stateAuthority, inputAuthority, ref message);
            return;
        }
        NetworkObject? target;
        if (source.Length > 0)
            target = Make(source, position, rotation);
        else if (sceneObjects.Remove(id, out target) && target.Exists())
            target.Transform.Place(position, rotation);
        if (!target.Exists())
            return;
        if (target.IsMasters && !isFromMaster)
        {
            Accuse(stateAuthority, $"'{source}' can only be spawned by the master");
            Destroy(target.SceneObject);
            return;
        }
        target.Bind(this, id, source, stateAuthority, inputAuthority);
        target.IsAnnounced = true;
        Add(target);
        if (message.Number(Protocol.MostBehaviours) == target.Behaviours.Count && ReadState(target, ref message))
        {
            target.Spawn();
            return;
        }
        Accuse(stateAuthority, $"the state of '{target.Name}' doesn't match its template");
        Remove(target);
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
            Remove(target);
    }

    void ReceiveState(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        var place = message.Number(Protocol.MostBehaviours);
        var fields = message.Number();
        if (target is null)
            return;
        if (place >= target.Behaviours.Count || !target.Behaviours[place].ReadFields(ref message, fields))
            Accuse(target.StateAuthority, $"the state of '{target.Name}' can't be read");
    }

    void ReceiveStateAuthority(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        target?.SetStateAuthority(new PlayerRef(message.Number(Protocol.LastPlayer)));
    }

    void ReceiveInputAuthority(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        target?.SetInputAuthority(new PlayerRef(message.Number(Protocol.LastPlayer)));
    }

    /// <summary>Logs invalid data from a peer. On the master, also kicks that peer.</summary>
    void Accuse(PlayerRef player, string what)
    {
        WarnOnce($"From {player}: {what}");
        Kick(player, "Sent data that can't be read");
    }
}
