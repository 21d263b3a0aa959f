using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Host migration. A LAN session's server runs in the host's process. When it is lost, the player with the lowest id restores the session
/// from its own copy of the objects, and the others rejoin. Both sides recognize each other by their keys.
/// The game keeps running; remote calls made during the migration are not sent.
/// </summary>
public sealed partial class Runner
{
    /// <summary>How long to wait for the new host to detect the loss and start its server.</summary>
    const double MigrationTimeoutSeconds = 9;

    /// <summary>Objects that existed locally before the rejoin and that the new server has not sent yet.</summary>
    readonly HashSet<uint> unconfirmedObjects = [];

    readonly HashSet<uint> despawnedDuringMigration = [];
    bool isMigrating;

    /// <summary>Whoever plays over a dedicated server has no use for another on the local network.</summary>
    bool CanMigrateHost(ShutdownReason reason) =>
        options.Server is null && Session.AllowsHostMigration && !options.EndsWithMaster && reason is ShutdownReason.HostMigration or ShutdownReason.ConnectionTimeout && players.Count > 1;

    async Task MigrateHost()
    {
        AbandonDownloads();
        isMigrating = true;
        unresponsivePlayers.Clear();
        var oldServerId = connection!.Channel!.PeerId;
        connection?.Dispose();
        connection = null;
        ResetTransfers();
        while (players.Count > 1)
        {
            // The lowest remaining id becomes host, so every peer picks the same player.
            var oldHost = MasterPlayer;
            var newHost = players.Where(player => player != oldHost).MinBy(static player => player.Id);
            var isNewHost = newHost == LocalPlayer;
            var newHostId = userIds[newHost];
            var found = await FindLanServer(session => session.Name == Session.Name && (session.ServerId == oldServerId || session.ServerId == newHostId),
                isNewHost ? HostSearchSeconds : MigrationTimeoutSeconds);
            if (hasEnded)
                return;
            // If the session is still there, only this player's connection was lost.
            if (found is not null && (isNewHost || found.Value.Id == oldServerId))
                break;
            Log.Info($"{oldHost} no longer hosts '{Session.Name}'; {newHost} takes over");
            RemovePlayer(oldHost, newHost);
            if (!isNewHost && found is null)
                continue;
            var result = await Connect(found?.Address ?? StartEmbeddedServer(), isNewHost ? WriteRestoreRequest : WriteRejoinRequest, VerifyId(newHostId));
            if (result.IsOk || hasEnded)
                return;
            Disconnect();
            if (isNewHost || result.Reason is ShutdownReason.AuthenticationFailed)
                break;
        }
        HandleDisconnect(ShutdownReason.ConnectionTimeout, "The connection to the session was lost");
    }

    /// <summary>Asks the new server to recreate the session with this peer's player list.</summary>
    void WriteRestoreRequest(WireWriter outbox)
    {
        var message = outbox.BeginMessage(MessageKind.Restore);
        WriteSession(outbox, Session, includeVerifier: true);
        new PlayerCredential(LocalPlayer.RawId, identity.Id).Write(outbox);
        foreach (var player in players)
            if (player != LocalPlayer)
                new PlayerCredential(player.RawId, userIds[player]).Write(outbox);
        outbox.EndMessage(message);
    }

    void WriteRejoinRequest(WireWriter outbox)
    {
        var message = outbox.BeginMessage(MessageKind.Rejoin);
        WriteSession(outbox, Session, includeVerifier: false);
        new PlayerCredential(LocalPlayer.RawId, identity.Id).Write(outbox);
        outbox.EndMessage(message);
    }

    /// <summary>The new server accepted this player. Its objects follow, then <see cref="ReceiveRestoreComplete"/>.</summary>
    void CompleteRejoin(PlayerRef master, List<PlayerRef> currentPlayers, SessionInfo session)
    {
        Session = session;
        isMigrating = false;
        foreach (var player in players.ToArray())
            if (!currentPlayers.Contains(player))
                RemovePlayer(player, master);
        if (!IsMaster)
        {
            unconfirmedObjects.UnionWith(objects.Keys);
            return;
        }
        foreach (var target in orderedObjects)
            if (target is not null)
                SendSpawn(target);
        connection!.Outbox.EndMessage(connection.Outbox.BeginMessage(MessageKind.RestoreComplete));
        Notify(static (listener, runner, _) => listener.OnHostMigrated(runner), 0);
    }

    /// <summary>Handles a spawn message for an existing object. If this peer is its state authority, the local state is newer and is resent.</summary>
    void ReconcileObject(NetworkObject target, PlayerRef stateAuthority, PlayerRef inputAuthority, ref WireReader message)
    {
        unconfirmedObjects.Remove(target.Id);
        if (target.HasStateAuthority && stateAuthority == LocalPlayer || ownAvatars.Contains(target))
        {
            foreach (var behaviour in target.BehaviourSpan)
                behaviour.MarkAllDirty();
            return;
        }
        target.SetInputAuthority(inputAuthority);
        if (message.ReadVarInt(Protocol.MaxBehaviours) == target.Behaviours.Count)
            ReadState(target, ref message);
        target.SetStateAuthority(stateAuthority);
    }

    /// <summary>The new server has sent all its objects. Any it lacks were either spawned here during the migration or despawned elsewhere.</summary>
    void ReceiveRestoreComplete()
    {
        foreach (var target in orderedObjects.ToArray())
        {
            if (target is null || !unconfirmedObjects.Contains(target.Id))
                continue;
            if (target.HasStateAuthority)
                SendSpawn(target);
            else
                DestroyObject(target);
            if (hasEnded)
                return;
        }
        foreach (var id in despawnedDuringMigration)
            Despawn(Find(id));
        unconfirmedObjects.Clear();
        despawnedDuringMigration.Clear();
        Notify(static (listener, runner, _) => listener.OnHostMigrated(runner), 0);
    }
}
