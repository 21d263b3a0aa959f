using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// A session on the local network lives in its host's process. When that ends, the player who has been there longest opens the session again,
/// from the objects as they are on that peer, and the others find their way back. The game runs on meanwhile; calls of that moment reach nobody.
/// </summary>
public sealed partial class Runner
{
    /// <summary>Seconds for the next player's machine to notice the loss and take over.</summary>
    const double PatienceForHeir = 9;

    readonly Dictionary<PlayerRef, byte[]> seals = [];

    /// <summary>The objects that this player came back with and that the new server has not named yet.</summary>
    readonly HashSet<uint> unconfirmed = [];

    readonly HashSet<uint> endedMeanwhile = [];
    byte[] ticket = [];
    bool isMoving;

    bool MayMoveOn(ShutdownReason reason) =>
        Session.OutlivesHost && reason is ShutdownReason.HostMigration or ShutdownReason.ConnectionTimeout && players.Count > 1;

    async Task MoveOn()
    {
        isMoving = true;
        link?.Dispose();
        link = null;
        blockSenders.Clear();
        blockReceivers.Clear();
        while (players.Count > 1)
        {
            // Everybody comes to the same answer, because ids count up.
            var lost = MasterPlayer;
            var heir = players.Where(player => player != lost).MinBy(static player => player.Id);
            var isHeir = heir == LocalPlayer;
            var address = await Search(session => session.Name == Session.Name, isHeir ? SearchForNone : PatienceForHeir);
            if (hasEnded)
                return;
            // Only this player's line was cut if the session is still where it was.
            if (isHeir && address is not null)
                break;
            Log.Info($"{lost} no longer hosts '{Session.Name}'; {heir} takes over");
            Depart(lost, heir);
            if (!isHeir && address is null)
                continue;
            var result = await Connect(address ?? ServeHere(), isHeir ? WriteRestoration : WriteReturn);
            if (result.IsOk || hasEnded)
                return;
            Disconnect();
            if (isHeir || result.Reason is ShutdownReason.AuthenticationFailed)
                break;
        }
        Lose(ShutdownReason.ConnectionTimeout, "The connection to the session was lost");
    }

    /// <summary>The whole session as this player knows it.</summary>
    void WriteRestoration(WireWriter outbox)
    {
        var message = outbox.Begin(MessageKind.Restore);
        WriteSession(outbox, Session);
        outbox.Number(LocalPlayer.Number);
        outbox.Bytes(ticket);
        foreach (var player in players)
        {
            if (player == LocalPlayer)
                continue;
            outbox.Number(player.Number);
            outbox.Bytes(seals[player]);
        }
        outbox.End(message);
    }

    void WriteReturn(WireWriter outbox)
    {
        var message = outbox.Begin(MessageKind.Return);
        WriteSession(outbox, Session);
        outbox.Number(LocalPlayer.Number);
        outbox.Bytes(ticket);
        outbox.End(message);
    }

    /// <summary>The new server let this player in; its objects follow, then <see cref="ReceiveComplete"/>.</summary>
    void Return(PlayerRef master, List<PlayerRef> present, SessionInfo session)
    {
        Session = session;
        isMoving = false;
        foreach (var player in players.ToArray())
            if (!present.Contains(player))
                Depart(player, master);
        if (!IsMaster)
        {
            unconfirmed.UnionWith(objects.Keys);
            return;
        }
        foreach (var target in order)
            if (target is not null)
                Announce(target);
        link!.Outbox.End(link.Outbox.Begin(MessageKind.Complete));
    }

    /// <summary>An object that this peer has already. What it writes itself is newer here than on the server.</summary>
    void Confirm(NetworkObject target, PlayerRef stateAuthority, PlayerRef inputAuthority, ref WireReader message)
    {
        unconfirmed.Remove(target.Id);
        if (target.HasStateAuthority && stateAuthority == LocalPlayer)
        {
            foreach (var behaviour in target.Parts)
                behaviour.SendAll();
            return;
        }
        target.SetInputAuthority(inputAuthority);
        if (message.Number(Protocol.MostBehaviours) == target.Behaviours.Count)
            ReadState(target, ref message);
        target.SetStateAuthority(stateAuthority);
    }

    /// <summary>All objects of the new server are known. What it lacks was made by this player meanwhile, or has ended.</summary>
    void ReceiveComplete()
    {
        foreach (var target in order.ToArray())
        {
            if (target is null || !unconfirmed.Contains(target.Id))
                continue;
            if (target.HasStateAuthority)
                Announce(target);
            else
                Remove(target);
        }
        foreach (var id in endedMeanwhile)
            Despawn(Find(id));
        unconfirmed.Clear();
        endedMeanwhile.Clear();
    }

    PlayerRef ReadPlayer(ref WireReader message)
    {
        var player = new PlayerRef(message.Number(Protocol.LastPlayer));
        seals[player] = message.Take(Ticket.Size).ToArray();
        return player;
    }
}
