/*
 * Keeps the player list of one session and announces each change to the players by writing
 * messages to their outboxes. A newcomer who needs a password goes through Challenge and
 * ReceiveProof, which lets the master judge the proof; Admit then makes the newcomer a player, and
 * Remove undoes that. Players expected back after a host migration wait in absent: they hold their
 * number and their seat, so head counts add both lists.
 */
using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>One session on the server: its players, its master and its replicated objects.</summary>
sealed partial class Room(SessionServer server, Wish wish)
{
    readonly List<Visitor> players = [];
    /// <summary>
    /// Starts at the highest number among the wish's passes, or 0 without passes. After passes 1
    /// and 4 the search for a new number begins at 5.
    /// </summary>
    int lastPlayer = wish.Players.Select(static pass => pass.Player).DefaultIfEmpty().Max();

    /// <summary>The session list entry, with the current player count.</summary>
    public SessionInfo Info { get; private set; } = wish.Kind is MessageKind.Meet
        ? wish.Session with { Name = Guid.NewGuid().ToString("N"), IsMeeting = true }
        : wish.Session;

    public uint Fingerprint => wish.Fingerprint;

    /// <summary>
    /// Null until the first Admit and again once the last player has left.
    /// </summary>
    public Visitor? Master { get; private set; }

    public bool IsEmpty => players.Count == 0;

    public bool IsFull => players.Count + absent.Count >= Info.MaxPlayers;

    public Visitor? Find(int player) => players.Find(p => p.Player == player);

    /// <summary>JoinOrCreate requests match by properties, all others by name.</summary>
    public bool Fits(Wish wanted) => wanted.Kind is MessageKind.Meet
        ? Info.IsMeeting && wanted.Fingerprint == Fingerprint && !IsFull && Info.HasProperties(wanted.Session.Properties)
        : wanted.Session.Name == Info.Name;

    public void Change(SessionInfo changed)
    {
        // The name, password and player limit are fixed when the session is created.
        Info = Info with { IsOpen = changed.IsOpen, Properties = changed.Properties };
        SendInfo(except: Master);
    }

    public void Challenge(Visitor newcomer)
    {
        // Kept on the newcomer because ReceiveProof must pass the same bytes to the master along
        // with the proof.
        newcomer.Challenge = RandomNumberGenerator.GetBytes(Password.ChallengeSize);
        var message = newcomer.Outbox.Begin(MessageKind.Challenge);
        newcomer.Outbox.Bytes(wish.Salt);
        newcomer.Outbox.Bytes(newcomer.Challenge);
        newcomer.Outbox.End(message);
    }

    /// <summary>Forwards the proof to the master for verification; the server doesn't know the password.</summary>
    public bool ReceiveProof(Visitor newcomer, ref WireReader message)
    {
        var proof = message.Take(Password.ProofSize);
        if (!message.IsComplete || newcomer.Challenge.Length == 0 || Master is null)
            return false;
        var question = Master.Outbox.Begin(MessageKind.Answer);
        // The newcomer gets a player number only in Admit, so the question carries the peer id.
        Master.Outbox.Write(newcomer.Peer.Id);
        Master.Outbox.Bytes(newcomer.Challenge);
        Master.Outbox.Bytes(proof);
        Master.Outbox.End(question);
        // Each challenge is good for one proof: a second one fails the length check above until
        // Challenge runs again.
        newcomer.Challenge = [];
        return true;
    }

    public void Admit(Visitor newcomer)
    {
        var passes = newcomer.Wish!.Players;
        var isBack = passes.Count > 0;
        // The first pass is the newcomer's own, even when a new master brings the passes of the
        // whole old session; the others went into absent.
        newcomer.Player = isBack ? passes[0].Player : NextNumber();
        var ticket = Ticket.New();
        // Only the newcomer receives the ticket itself. The others get its seal, against which
        // Recognises can check a returning player's ticket.
        newcomer.Seal = Ticket.Seal(ticket);
        newcomer.Room = this;
        newcomer.Door = null;
        Master ??= newcomer;
        // Must precede the count below: a master plus one returning player make 2 + 0, not 2 + 1.
        absent.RemoveAll(missing => missing.Player == newcomer.Player);
        players.Add(newcomer);
        Info = Info with { PlayerCount = players.Count + absent.Count };

        var outbox = newcomer.Outbox;
        var entry = outbox.Begin(MessageKind.Entered);
        outbox.Number(newcomer.Player);
        outbox.Number(Master.Player);
        outbox.Bytes(ticket);
        Info.Write(outbox);
        outbox.Number(players.Count + absent.Count);
        foreach (var player in players)
            WritePass(outbox, player.Player, player.Seal);
        // For absent players, Proof already holds the seal, so it is sent unchanged.
        foreach (var player in absent)
            WritePass(outbox, player.Player, player.Proof);
        outbox.End(entry);
        SendObjects(newcomer);
        if (isBack && newcomer != Master)
            outbox.End(outbox.Begin(MessageKind.Complete));

        foreach (var player in players)
        {
            if (player == newcomer)
                continue;
            var message = player.Outbox.Begin(MessageKind.PlayerJoined);
            WritePass(player.Outbox, newcomer.Player, newcomer.Seal);
            player.Outbox.End(message);
        }
        SendInfo(except: newcomer);
    }

    public void Remove(Visitor leaver)
    {
        players.Remove(leaver);
        leaver.Room = null;
        // The leaver is already off the list, so the longest-present player takes over, or nobody
        // if the room is empty.
        if (Master == leaver)
            Master = players.FirstOrDefault();
        Part(leaver.Player);
    }

    /// <summary>Transfers the leaving player's objects to the master, then notifies the remaining players.</summary>
    void Part(int leaver)
    {
        // Also runs for absent players whose time ran out; WaitForReturn clears them first, so
        // they no longer count here.
        Info = Info with { PlayerCount = players.Count + absent.Count };
        if (Master is null)
            return;
        PassOn(leaver, Master);
        foreach (var player in players)
        {
            var message = player.Outbox.Begin(MessageKind.PlayerLeft);
            player.Outbox.Number(leaver);
            player.Outbox.Number(Master.Player);
            player.Outbox.End(message);
        }
        SendInfo(except: null);
    }

    /// <summary>Ids are reused only after wrapping around, so that a late message doesn't reach a new player.</summary>
    int NextNumber()
    {
        // Yields 1 to LastPlayer: after LastPlayer the remainder is 0 and the next number is 1.
        // Numbers of absent players are skipped too, as they may still return.
        do
            lastPlayer = lastPlayer % Protocol.LastPlayer + 1;
        while (Find(lastPlayer) is not null || absent.Exists(missing => missing.Player == lastPlayer));
        return lastPlayer;
    }

    static void WritePass(WireWriter outbox, int player, byte[] seal)
    {
        outbox.Number(player);
        outbox.Bytes(seal);
    }

    void SendInfo(Visitor? except)
    {
        foreach (var player in players)
        {
            if (player == except)
                continue;
            var message = player.Outbox.Begin(MessageKind.Session);
            Info.Write(player.Outbox);
            player.Outbox.End(message);
        }
    }
}
