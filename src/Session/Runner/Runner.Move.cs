using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Host migration. A LAN session's server runs in the host's process. When it is lost, the player with the lowest id restores the session
/// from its own copy of the objects, and the others rejoin. The game keeps running; remote calls made during the migration are not sent.
/// </summary>
public sealed partial class Runner
{
    /// <summary>How long to wait for the new host to detect the loss and start its server.</summary>
    const double PatienceForHeir = 9;

    readonly Dictionary<PlayerRef, byte[]> seals = [];

    /// <summary>Objects that existed locally before the rejoin and that the new server has not sent yet.</summary>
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
            // The lowest remaining id becomes host, so every peer picks the same player.
            var lost = MasterPlayer;
            var heir = players.Where(player => player != lost).MinBy(static player => player.Id);
            var isHeir = heir == LocalPlayer;
            var address = await Search(session => session.Name == Session.Name, isHeir ? SearchForNone : PatienceForHeir);
            if (hasEnded)
                return;
            // If the session is still there, only this player's connection was lost.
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

    /// <summary>Asks the new server to recreate the session with this peer's player list.</summary>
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

    /// <summary>The new server accepted this player. Its objects follow, then <see cref="ReceiveRestoreComplete"/>.</summary>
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

    /// <summary>Handles a spawn message for an existing object. If this peer is its state authority, the local state is newer and is resent.</summary>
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

    /// <summary>The new server has sent all its objects. Any it lacks were either spawned here during the migration or despawned elsewhere.</summary>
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
