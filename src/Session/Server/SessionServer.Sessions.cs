using System.Net;

namespace Tamberlyn.Session;

/// <summary>Session management: creating and joining rooms, passwords, kicks and the session list.</summary>
public sealed partial class SessionServer
{
    /// <summary>How long a join request may wait for the host to load the world or for the password check.</summary>
    const double PendingJoinTimeoutSeconds = 90;

    /// <summary>The refusal is delayed, and pending joins per address are limited, to slow down password guessing.</summary>
    const double WrongPasswordDelaySeconds = 1;
    const int MaxPendingJoinsPerAddress = 8;

    /// <summary>Bandwidth limit of session list updates, per subscriber.</summary>
    const double ListBytesPerSecond = 20_000;

    readonly List<Room> rooms = [];
    readonly WireWriter sessionList = new();
    double lastListTime;
    bool isListDirty;

    bool ReceiveJoinRequest(ClientConnection client, MessageKind kind, ref WireReader message)
    {
        var fingerprint = message.Read<uint>();
        var session = SessionInfo.Read(ref message);
        var salt = message.ReadBytes(message.ReadVarInt(PasswordAuth.SaltSize)).ToArray();
        var credentials = new List<PlayerCredential>();
        if (kind is MessageKind.Restore or MessageKind.Rejoin)
            while (!message.Failed && !message.Remaining.IsEmpty && credentials.Count < Protocol.MaxPlayers)
                credentials.Add(new PlayerCredential(message.ReadVarInt(Protocol.MaxPlayerId), message.ReadBytes(RejoinToken.Size).ToArray()));
        if (!message.IsFullyRead || session.Name.Length > Protocol.MaxNameLength || session.MaxPlayers < 1)
            return false;
        // Only the local player of an embedded server may restore a session.
        if (kind is MessageKind.Restore && (!isEmbedded || !IPAddress.IsLoopback(client.Peer.Address)) || kind is MessageKind.Restore or MessageKind.Rejoin && credentials.Count == 0)
            return false;
        client.JoinRequest = new JoinRequest(kind, session, salt, fingerprint, credentials);
        ProcessJoinRequest(client, client.JoinRequest);
        return true;
    }

    void ProcessJoinRequest(ClientConnection client, JoinRequest request)
    {
        var room = rooms.Find(candidate => candidate.Matches(request));
        if (request.Kind is MessageKind.Rejoin)
            ProcessRejoin(client, room, request.Credentials[0]);
        else if (room is null && request.Kind is MessageKind.Join)
            Disconnect(client, ShutdownReason.SessionNotFound, $"There is no session '{request.Session.Name}'");
        else if (room is null && rooms.Count >= options.MaxSessions)
            Disconnect(client, ShutdownReason.ServerFull, "The server takes no more sessions");
        else if (room is null)
            CreateRoom(client, request);
        else if (request.Kind is MessageKind.Host or MessageKind.Restore)
            Disconnect(client, ShutdownReason.SessionExists, $"There is a session '{request.Session.Name}' already");
        else if (request.CallFingerprint != room.CallFingerprint)
            Disconnect(client, ShutdownReason.Incompatible, "The session is played with another version of the game");
        else if (room.IsFull)
            Disconnect(client, ShutdownReason.SessionFull, "The session is full");
        else if (!room.Info.IsOpen && request.Kind is MessageKind.Join)
            Disconnect(client, ShutdownReason.SessionClosed, "The session is closed");
        else if (room.Info.IsOpen && !room.Info.HasPassword)
            AcceptJoin(client, room);
        else if (clients.Count(v => (v.PendingRoom is not null || v.HasFailedAuthentication) && v.Peer.Address.Equals(client.Peer.Address)) >= MaxPendingJoinsPerAddress)
            Disconnect(client, ShutdownReason.ServerFull, "Too many pending join requests from this address");
        else
        {
            client.PendingRoom = room;
            client.JoinDeadline = clock.Elapsed.TotalSeconds + PendingJoinTimeoutSeconds;
            if (room.Info.HasPassword)
                room.SendPasswordChallenge(client);
        }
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
        var room = new Room(this, request);
        rooms.Add(room);
        AcceptJoin(client, room);
    }

    void AcceptJoin(ClientConnection client, Room room)
    {
        room.AddPlayer(client);
        isListDirty = true;
    }

    /// <summary>Re-evaluates the join requests waiting for a room after it has opened, changed or ended.</summary>
    internal void RetryPendingJoins(Room room)
    {
        isListDirty = true;
        for (var i = clients.Count - 1; i >= 0; i = Math.Min(i, clients.Count) - 1)
        {
            if (clients[i] is not { PendingRoom: { } pendingRoom, JoinRequest: { } request } client || pendingRoom != room)
                continue;
            if (pendingRoom.IsEmpty || request.Kind is MessageKind.Rejoin || pendingRoom.Info is { IsOpen: true, HasPassword: false })
            {
                client.PendingRoom = null;
                ProcessJoinRequest(client, request);
            }
        }
    }

    /// <summary>Called when the master leaves, since proofs forwarded to it will never be verified.</summary>
    void ResendPasswordChallenges(Room room)
    {
        foreach (var client in clients)
            if (client.PendingRoom == room && room.Info.HasPassword)
                room.SendPasswordChallenge(client);
    }

    bool ReceivePasswordResult(Room room, ClientConnection master, ref WireReader message)
    {
        var peerId = message.Read<int>();
        var isAccepted = message.ReadByte() == 1;
        if (!message.IsFullyRead || master != room.Master)
            return false;
        if (clients.Find(v => v.Peer.Id == peerId && v.PendingRoom == room) is not { } client)
            return true;
        if (!isAccepted)
        {
            client.HasFailedAuthentication = true;
            client.PendingRoom = null;
            client.JoinDeadline = clock.Elapsed.TotalSeconds + WrongPasswordDelaySeconds;
        }
        else if (room.IsFull)
            Disconnect(client, ShutdownReason.SessionFull, "The session is full");
        else
            AcceptJoin(client, room);
        return true;
    }

    bool ReceiveSessionUpdate(Room room, ClientConnection master, ref WireReader message)
    {
        var session = SessionInfo.Read(ref message);
        if (!message.IsFullyRead)
            return false;
        // Not an error: a master that has just been replaced may not know yet.
        if (master != room.Master)
            return true;
        room.UpdateInfo(session);
        RetryPendingJoins(room);
        return true;
    }

    bool ReceiveKick(Room room, ClientConnection master, ref WireReader message)
    {
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        var reasonText = message.ReadCompactString(Protocol.MaxStringBytes);
        if (!message.IsFullyRead)
            return false;
        if (master == room.Master && room.FindPlayer(player) is { } target && target != master)
            Disconnect(target, ShutdownReason.Disconnected, reasonText);
        return true;
    }

    void SendSessionList(double now)
    {
        lastListTime = now;
        isListDirty = false;
        sessionList.Clear();
        var message = sessionList.BeginMessage(MessageKind.SessionList);
        foreach (var room in rooms)
        {
            if (sessionList.Length > Protocol.MaxListBytes)
                break;
            room.Info.Write(sessionList);
        }
        sessionList.EndMessage(message);
        foreach (var client in clients)
            if (client.IsSubscribedToList)
                client.Outbox.WriteBytes(sessionList.Written);
    }
}
