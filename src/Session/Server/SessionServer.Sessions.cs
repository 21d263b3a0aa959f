namespace Tamberlyn.Session;

/// <summary>Session management: creating and joining rooms, and the session list.</summary>
public sealed partial class SessionServer
{
    /// <summary>Bandwidth limit of session list updates, per subscriber.</summary>
    const double ListBytesPerSecond = 20_000;

    /// <summary>After this long without a packet, a host counts as lost if its own user asks to host the session again. A live one sends a ping every second.</summary>
    const double LostHostSeconds = 2;

    readonly List<Room> rooms = [];
    readonly HashSet<Room> changedRooms = [];
    readonly WireWriter sessionList = new();
    double lastListTime;
    bool isListDirty;

    bool ReceiveJoinRequest(ClientConnection client, MessageKind kind, ref WireReader message)
    {
        var fingerprint = message.Read<uint>();
        var session = SessionInfo.Read(ref message);
        var salt = message.ReadBytes(message.ReadVarInt(PasswordAuth.SaltSize)).ToArray();
        var verifier = message.ReadBytes(salt.Length > 0 ? PasswordAuth.NumberSize : 0).ToArray();
        var gameVersion = message.ReadCompactString(Protocol.MaxStringBytes);
        var credentials = new List<PlayerCredential>();
        if (kind is MessageKind.Restore or MessageKind.Rejoin)
            while (!message.Failed && !message.Remaining.IsEmpty && credentials.Count < Protocol.MaxPlayers)
                credentials.Add(PlayerCredential.Read(ref message));
        if (!message.IsFullyRead || session.Validate() is not null || session.MaxPlayers < 1)
            return false;
        if (session.HasPassword && kind is not MessageKind.Rejoin && salt.Length != PasswordAuth.SaltSize)
            return false;
        if (kind is MessageKind.Restore && !IsLocalHost(client))
            return false;
        if (kind is MessageKind.Restore or MessageKind.Rejoin && credentials.FirstOrDefault().UserId != client.UserId)
            return false;
        client.JoinRequest = new JoinRequest(kind, session, salt, verifier, fingerprint, gameVersion, credentials);
        ProcessJoinRequest(client, client.JoinRequest);
        return true;
    }

    /// <summary>True for the player in whose process this server is embedded.</summary>
    bool IsLocalHost(ClientConnection client) => IsEmbedded && client.UserId == identity.Id;

    void ProcessJoinRequest(ClientConnection client, JoinRequest request)
    {
        // Who returns to a session by its name may also match an older one.
        var room = rooms.Where(candidate => candidate.Matches(request, client)).OrderByDescending(candidate => candidate.Info.Name == request.Session.Name).FirstOrDefault();
        if (request.Kind is MessageKind.Rejoin)
            ProcessRejoin(client, room, request.Credentials[0]);
        else if (room is null && request.Kind is MessageKind.Join)
            Disconnect(client, ShutdownReason.SessionNotFound, $"There is no session '{request.Session.Name}'");
        else if (room is null && (rooms.Count >= options.MaxSessions || IsEmbedded && !IsLocalHost(client)))
            Disconnect(client, ShutdownReason.ServerFull, "The server takes no more sessions");
        else if (room is null && rooms.Count(other => other.CreatorAddress.Equals(client.Address)) >= options.MaxSessionsPerAddress)
            Disconnect(client, ShutdownReason.ServerFull, "There are too many sessions from this address");
        else if (room is null)
            CreateRoom(client, request);
        else if (request.Kind is MessageKind.Host && room.EndsWithoutMaster && room.Master is { } host && host.UserId == client.UserId)
            AwaitLossOf(host, client);
        else if (request.Kind is MessageKind.Host or MessageKind.Restore)
            Disconnect(client, ShutdownReason.SessionExists, $"There is a session '{request.Session.Name}' already");
        else if (request.CallFingerprint != room.CallFingerprint)
            Disconnect(client, ShutdownReason.Incompatible, "The session is played with another version of the game");
        else if (room.IsAddressFull(client))
            Disconnect(client, ShutdownReason.SessionFull, Runner.AddressFullMessage);
        else if (!room.HasSpaceFor(client.UserId) && room.FindPlaceholder() is null)
            Disconnect(client, ShutdownReason.SessionFull, "The session is full");
        else if (!room.Info.IsOpen && request.Kind is MessageKind.Join)
            Disconnect(client, ShutdownReason.SessionClosed, "The session is closed");
        else
            BeginAdmission(client, room);
    }

    /// <summary>A host that restarts after a crash comes back before the transport notices the loss, so its request waits until the old connection has proved alive or lost.</summary>
    void AwaitLossOf(ClientConnection host, ClientConnection returningHost)
    {
        returningHost.PreviousHost = host;
        returningHost.JoinDeadline = Now + LostHostSeconds + 1;
    }

    void UpdateReturningHost(ClientConnection client)
    {
        if (client.PreviousHost is not { } host || !host.IsDisconnected && host.Peer.TimeSinceLastPacket < LostHostSeconds * 1000)
            return;
        client.PreviousHost = null;
        Disconnect(host, ShutdownReason.Disconnected, "You opened this session from another game");
        ProcessJoinRequest(client, client.JoinRequest!);
    }

    void ProcessRejoin(ClientConnection client, Room? room, PlayerCredential credential)
    {
        if (room is { IsRestored: false })
            client.PendingRoom = room;
        else if (room is not null && room.CanRejoin(credential))
            AcceptJoin(client, room);
        else
            Disconnect(client, ShutdownReason.AuthenticationFailed, "The rejoin was refused or came too late");
    }

    void CreateRoom(ClientConnection client, JoinRequest request)
    {
        var room = new Room(this, request, client.Address);
        rooms.Add(room);
        AcceptJoin(client, room);
    }

    void AcceptJoin(ClientConnection client, Room room)
    {
        room.AddPlayer(client);
        isListDirty = true;
    }

    /// <summary>Call it after a room has opened, changed or ended.</summary>
    internal void RetryPendingJoins(Room room)
    {
        isListDirty = true;
        changedRooms.Add(room);
    }

    /// <summary>Re-evaluates the join requests that wait for changed rooms. Called once per update, because a master can send thousands of changes at once.</summary>
    void RetryPendingJoins()
    {
        for (var i = clients.Count - 1; i >= 0 && changedRooms.Count > 0; i = Math.Min(i, clients.Count) - 1)
        {
            if (clients[i] is not { PendingRoom: { } pendingRoom, JoinRequest: { } request } client || !changedRooms.Contains(pendingRoom))
                continue;
            if (pendingRoom.IsEmpty || request.Kind is MessageKind.Rejoin || !pendingRoom.Matches(request, client))
            {
                client.PendingRoom = null;
                ProcessJoinRequest(client, request);
            }
            else
                AskMaster(client, pendingRoom);
        }
        changedRooms.Clear();
    }

    bool ReceiveSessionUpdate(Room room, ClientConnection master, ref WireReader message)
    {
        var session = SessionInfo.Read(ref message);
        if (!message.IsFullyRead || (room.Info with { Properties = session.Properties }).Validate() is not null)
            return false;
        // Not an error: a master that has just been replaced may not know yet.
        if (master != room.Master)
            return true;
        room.UpdateInfo(session);
        RetryPendingJoins(room);
        return true;
    }

    /// <summary>If the list is too long, the largest entries are left out, so that they can't hide ordinary ones. Among equals the older stay.</summary>
    IEnumerable<SessionInfo> GetListedSessions()
    {
        var total = 0;
        var listed = rooms.OrderBy(static room => room.Info.GetWireSize()).TakeWhile(room => (total += room.Info.GetWireSize()) <= Protocol.MaxListBytes).ToHashSet();
        return rooms.Where(listed.Contains).Select(static room => room.Info);
    }

    void SendSessionList(double now)
    {
        lastListTime = now;
        isListDirty = false;
        sessionList.Clear();
        var message = sessionList.BeginMessage(MessageKind.SessionList);
        foreach (var session in GetListedSessions())
            session.Write(sessionList);
        sessionList.EndMessage(message);
        foreach (var client in clients)
            if (client.IsSubscribedToList)
                client.Outbox.WriteBytes(sessionList.Written);
    }
}
