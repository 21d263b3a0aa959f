using System.Net;

namespace Tamberlyn.Session;

/// <summary>Session management: creating and joining rooms, passwords, kicks and the session list.</summary>
public sealed partial class SessionServer
{
    /// <summary>How long a join request may wait for the host to load the world or for the password check.</summary>
    const double PatienceAtDoor = 90;

    /// <summary>The refusal is delayed, and pending joins per address are limited, to slow down password guessing.</summary>
    const double PauseAfterWrongPassword = 1;
    const int MostAtDoorOfOne = 8;

    /// <summary>Bandwidth limit of session list updates, per subscriber.</summary>
    const double ListRate = 20_000;

    readonly List<Room> rooms = [];
    readonly WireWriter list = new();
    double lastList;
    bool isListOld;

    bool ReceiveWish(Visitor visitor, MessageKind kind, ref WireReader message)
    {
        var fingerprint = message.Read<uint>();
        var session = SessionInfo.Read(ref message);
        var salt = message.Take(message.Number(Password.SaltSize)).ToArray();
        var players = new List<Pass>();
        if (kind is MessageKind.Restore or MessageKind.Return)
            while (!message.Failed && !message.Rest.IsEmpty && players.Count < Protocol.MostPlayers)
                players.Add(new Pass(message.Number(Protocol.LastPlayer), message.Take(Ticket.Size).ToArray()));
        if (!message.IsComplete || session.Name.Length > Protocol.MostNameLength || session.MaxPlayers < 1)
            return false;
        // Only the local player of an embedded server may restore a session.
        if (kind is MessageKind.Restore && (!isEmbedded || !IPAddress.IsLoopback(visitor.Peer.Address)) || kind is MessageKind.Restore or MessageKind.Return && players.Count == 0)
            return false;
        visitor.Wish = new Wish(kind, session, salt, fingerprint, players);
        Grant(visitor, visitor.Wish);
        return true;
    }

    void Grant(Visitor visitor, Wish wish)
    {
        var room = rooms.Find(known => known.Fits(wish));
        if (wish.Kind is MessageKind.Return)
            Readmit(visitor, room, wish.Players[0]);
        else if (room is null && wish.Kind is MessageKind.Join)
            Drop(visitor, ShutdownReason.SessionNotFound, $"There is no session '{wish.Session.Name}'");
        else if (room is null && rooms.Count >= options.MaxSessions)
            Drop(visitor, ShutdownReason.ServerFull, "The server takes no more sessions");
        else if (room is null)
            Open(visitor, wish);
        else if (wish.Kind is MessageKind.Host or MessageKind.Restore)
            Drop(visitor, ShutdownReason.SessionExists, $"There is a session '{wish.Session.Name}' already");
        else if (wish.Fingerprint != room.Fingerprint)
            Drop(visitor, ShutdownReason.Incompatible, "The session is played with another version of the game");
        else if (room.IsFull)
            Drop(visitor, ShutdownReason.SessionFull, "The session is full");
        else if (!room.Info.IsOpen && wish.Kind is MessageKind.Join)
            Drop(visitor, ShutdownReason.SessionClosed, "The session is closed");
        else if (room.Info.IsOpen && !room.Info.IsLocked)
            Admit(visitor, room);
        else if (visitors.Count(v => (v.Door is not null || v.HasWrongPassword) && v.Peer.Address.Equals(visitor.Peer.Address)) >= MostAtDoorOfOne)
            Drop(visitor, ShutdownReason.ServerFull, "Too many pending join requests from this address");
        else
        {
            visitor.Door = room;
            visitor.Deadline = clock.Elapsed.TotalSeconds + PatienceAtDoor;
            if (room.Info.IsLocked)
                room.Challenge(visitor);
        }
    }

    void Readmit(Visitor visitor, Room? room, Pass pass)
    {
        if (room is { IsRestored: false })
            visitor.Door = room;
        else if (room is not null && room.Recognises(pass))
            Admit(visitor, room);
        else
            Drop(visitor, ShutdownReason.AuthenticationFailed, "The rejoin was refused or came too late");
    }

    void Open(Visitor visitor, Wish wish)
    {
        var room = new Room(this, wish);
        rooms.Add(room);
        Admit(visitor, room);
    }

    void Admit(Visitor visitor, Room room)
    {
        room.Admit(visitor);
        isListOld = true;
    }

    /// <summary>Re-evaluates the join requests waiting for a room after it has opened, changed or ended.</summary>
    internal void AskAgain(Room room)
    {
        isListOld = true;
        for (var i = visitors.Count - 1; i >= 0; i = Math.Min(i, visitors.Count) - 1)
        {
            if (visitors[i] is not { Door: { } door, Wish: { } wish } visitor || door != room)
                continue;
            if (door.IsEmpty || wish.Kind is MessageKind.Return || door.Info is { IsOpen: true, IsLocked: false })
            {
                visitor.Door = null;
                Grant(visitor, wish);
            }
        }
    }

    /// <summary>Called when the master leaves, since proofs forwarded to it will never be verified.</summary>
    void ChallengeAgain(Room room)
    {
        foreach (var visitor in visitors)
            if (visitor.Door == room && room.Info.IsLocked)
                room.Challenge(visitor);
    }

    bool ReceiveVerdict(Room room, Visitor master, ref WireReader message)
    {
        var newcomer = message.Read<int>();
        var isWelcome = message.Byte() == 1;
        if (!message.IsComplete || master != room.Master)
            return false;
        if (visitors.Find(v => v.Peer.Id == newcomer && v.Door == room) is not { } visitor)
            return true;
        if (!isWelcome)
        {
            visitor.HasWrongPassword = true;
            visitor.Door = null;
            visitor.Deadline = clock.Elapsed.TotalSeconds + PauseAfterWrongPassword;
        }
        else if (room.IsFull)
            Drop(visitor, ShutdownReason.SessionFull, "The session is full");
        else
            Admit(visitor, room);
        return true;
    }

    bool ReceiveSession(Room room, Visitor master, ref WireReader message)
    {
        var session = SessionInfo.Read(ref message);
        if (!message.IsComplete)
            return false;
        // Not an error: a master that has just been replaced may not know yet.
        if (master != room.Master)
            return true;
        room.Change(session);
        AskAgain(room);
        return true;
    }

    bool ReceiveKick(Room room, Visitor master, ref WireReader message)
    {
        var player = message.Number(Protocol.LastPlayer);
        var why = message.Text(Protocol.MostTextBytes);
        if (!message.IsComplete)
            return false;
        if (master == room.Master && room.Find(player) is { } target && target != master)
            Drop(target, ShutdownReason.Disconnected, why);
        return true;
    }

    void SendList(double now)
    {
        lastList = now;
        isListOld = false;
        list.Clear();
        var message = list.Begin(MessageKind.Sessions);
        foreach (var room in rooms)
        {
            if (list.Length > Protocol.MostListBytes)
                break;
            room.Info.Write(list);
        }
        list.End(message);
        foreach (var visitor in visitors)
            if (visitor.IsWatching)
                visitor.Outbox.Bytes(list.Written);
    }
}
