using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>Admission: a joining client proves the password if there is one, and waits outside the room until the master has decided.</summary>
public sealed partial class SessionServer
{
    /// <summary>How long a join request may wait for the host to load the world and to decide.</summary>
    const double PendingJoinTimeoutSeconds = 90;

    readonly TaskFactory passwordWorker = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
    long lastAdmissionTicket;

    void BeginAdmission(ClientConnection client, Room room)
    {
        client.PendingRoom = room;
        client.PasswordCheck = room.BeginPasswordCheck(client, passwordWorker);
        client.AdmissionTicket = 0;
        client.JoinDeadline = Now + PendingJoinTimeoutSeconds;
        AskMaster(client, room);
    }

    bool ReceivePasswordProof(ClientConnection client, ref WireReader message)
    {
        var proof = message.ReadBytes(PasswordAuth.ProofSize);
        if (!message.IsFullyRead || client is not { PasswordCheck: { } check, PendingRoom: { } room })
            return false;
        if (room.Guesses.TryBegin(client.UserId, client.Address))
            return check.TryVerify(proof.ToArray());
        Disconnect(client, ShutdownReason.AuthenticationFailed, Runner.TooManyGuessesMessage);
        return true;
    }

    void UpdatePasswordCheck(ClientConnection client)
    {
        if (client is not { PasswordCheck: { } check, PendingRoom: { } room })
            return;
        check.SendChallengeWhenReady();
        if (check.IsCorrect is true)
            room.Guesses.OnCorrect(client.UserId, client.Address);
        AskMaster(client, room);
    }

    /// <summary>Forwards the request once the room is open and the proof has been checked, and again if the master changes before it answers.</summary>
    void AskMaster(ClientConnection client, Room room)
    {
        if (!room.Info.IsOpen || room.Master is not { } master || client.PasswordCheck is { IsCorrect: null })
            return;
        if (client.AdmissionTicket != 0 && client.AskedMaster == master)
            return;
        client.AskedMaster = master;
        client.AdmissionTicket = ++lastAdmissionTicket;
        var outbox = master.Outbox;
        WriteAddressId(outbox, client);
        var message = outbox.BeginMessage(MessageKind.AdmissionRequest);
        outbox.Write(client.AdmissionTicket);
        outbox.WriteUserId(client.UserId);
        outbox.WriteCompactString(client.JoinRequest!.GameVersion);
        outbox.Write(client.PasswordCheck?.IsCorrect ?? true);
        outbox.EndMessage(message);
    }

    /// <summary>Lets the master count addresses without learning them. The id stays the same as long as the server keeps its key.</summary>
    internal void WriteAddressId(WireWriter outbox, ClientConnection client)
    {
        var message = outbox.BeginMessage(MessageKind.AddressId);
        outbox.WriteBytes(HMACSHA256.HashData(identity.PrivateKey.GetEncoded(), client.Address.GetAddressBytes()).AsSpan(0, sizeof(long)));
        outbox.EndMessage(message);
    }

    bool ReceiveAdmissionResult(Room room, ClientConnection master, ref WireReader message)
    {
        var ticket = message.Read<long>();
        var reason = message.ReadEnum<ShutdownReason>();
        var reasonText = message.ReadCompactString(Protocol.MaxReasonBytes);
        if (!message.IsFullyRead || master != room.Master || ticket == 0)
            return false;
        if (clients.Find(candidate => candidate.AdmissionTicket == ticket && candidate.PendingRoom == room) is not { } client)
            return true;
        if (reason is ShutdownReason.Ok)
            Admit(client, room);
        else
            Disconnect(client, reason, reasonText);
        return true;
    }

    void Admit(ClientConnection client, Room room)
    {
        client.PendingRoom = null;
        var previous = room.FindUser(client.UserId);
        // The master has just answered, so its connection is not stale, and replacing it could end the session.
        if (previous == room.Master)
            Disconnect(client, ShutdownReason.Refused, "You are already hosting this session. A second game needs its own data folder.");
        // Others may have joined since the request began.
        else if (room.IsAddressFull(client))
            Disconnect(client, ShutdownReason.SessionFull, Runner.AddressFullMessage);
        else if (!room.Joins.TryTake(client.Address))
            Disconnect(client, ShutdownReason.ServerFull, "Players from this address have joined too often");
        else if (!room.HasSpaceFor(client.UserId) && !TryRemovePlaceholder(room))
            Disconnect(client, ShutdownReason.SessionFull, "The session is full");
        else
        {
            if (previous is not null)
                Disconnect(previous, ShutdownReason.Disconnected, Runner.ReplacedMessage);
            room.CancelRejoin(client.UserId);
            AcceptJoin(client, room);
        }
    }

    bool TryRemovePlaceholder(Room room)
    {
        if (room.FindPlaceholder() is not { } placeholder)
            return false;
        Disconnect(placeholder, ShutdownReason.SessionFull, "The session is full");
        return true;
    }

    bool ReceiveKick(Room room, ClientConnection master, ref WireReader message)
    {
        var player = message.ReadVarInt(Protocol.MaxPlayerId);
        var reasonText = message.ReadCompactString(Protocol.MaxReasonBytes);
        if (!message.IsFullyRead)
            return false;
        if (master != room.Master)
            return true;
        if (room.FindPlayer(player) is not { } target)
            room.CancelRejoin(player);
        else if (target != master)
            Disconnect(target, ShutdownReason.Disconnected, reasonText);
        return true;
    }
}
