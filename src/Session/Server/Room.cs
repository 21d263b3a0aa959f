using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>One session on the server: its players, its master, and the objects they share.</summary>
sealed partial class Room(SessionServer server, Wish wish)
{
    readonly List<Visitor> players = [];
    int lastPlayer;

    /// <summary>With the present number of players.</summary>
    public SessionInfo Info { get; private set; } = wish.Kind is MessageKind.Meet ? wish.Session with { Name = Guid.NewGuid().ToString("N") } : wish.Session;

    public uint Fingerprint => wish.Fingerprint;

    public Visitor? Master { get; private set; }

    public bool IsEmpty => players.Count == 0;

    public bool IsFull => players.Count >= Info.MaxPlayers;

    public Visitor? Find(int player) => players.Find(p => p.Player == player);

    /// <summary>Those who want to meet look for the properties they have in common, everybody else for a name.</summary>
    public bool Fits(Wish wanted) => wanted.Kind is MessageKind.Meet
        ? wish.Kind is MessageKind.Meet && wanted.Fingerprint == Fingerprint && !IsFull && Info.HasProperties(wanted.Session.Properties)
        : wanted.Session.Name == Info.Name;

    public void Change(SessionInfo changed)
    {
        // The name, the lock and the size of a session are settled when it opens.
        Info = Info with { IsOpen = changed.IsOpen, Properties = changed.Properties };
        SendInfo(except: Master);
    }

    /// <summary>Asks a newcomer for the password, when there is one.</summary>
    public void Challenge(Visitor newcomer)
    {
        newcomer.Challenge = RandomNumberGenerator.GetBytes(Password.ChallengeSize);
        var message = newcomer.Outbox.Begin(MessageKind.Challenge);
        newcomer.Outbox.Bytes(wish.Salt);
        newcomer.Outbox.Bytes(newcomer.Challenge);
        newcomer.Outbox.End(message);
    }

    /// <summary>Only the master can judge a proof, because the password never left it.</summary>
    public bool ReceiveProof(Visitor newcomer, ref WireReader message)
    {
        var proof = message.Take(Password.ProofSize);
        if (!message.IsComplete || newcomer.Challenge.Length == 0 || Master is null)
            return false;
        var question = Master.Outbox.Begin(MessageKind.Answer);
        Master.Outbox.Write(newcomer.Peer.Id);
        Master.Outbox.Bytes(newcomer.Challenge);
        Master.Outbox.Bytes(proof);
        Master.Outbox.End(question);
        newcomer.Challenge = [];
        return true;
    }

    public void Admit(Visitor newcomer)
    {
        do
            lastPlayer = lastPlayer % Protocol.LastPlayer + 1;
        while (Find(lastPlayer) is not null);
        newcomer.Player = lastPlayer;
        newcomer.Room = this;
        newcomer.Door = null;
        Master ??= newcomer;
        Info = Info with { PlayerCount = players.Count + 1 };

        var outbox = newcomer.Outbox;
        var entry = outbox.Begin(MessageKind.Entered);
        outbox.Number(newcomer.Player);
        outbox.Number(Master.Player);
        Info.Write(outbox);
        outbox.Number(players.Count);
        foreach (var player in players)
            outbox.Number(player.Player);
        outbox.End(entry);
        SendObjects(newcomer);

        foreach (var player in players)
        {
            var message = player.Outbox.Begin(MessageKind.PlayerJoined);
            player.Outbox.Number(newcomer.Player);
            player.Outbox.End(message);
        }
        players.Add(newcomer);
        SendInfo(except: newcomer);
    }

    public void Remove(Visitor leaver)
    {
        players.Remove(leaver);
        leaver.Room = null;
        Info = Info with { PlayerCount = players.Count };
        if (Master == leaver)
            Master = players.FirstOrDefault();
        if (Master is null)
            return;
        PassOn(leaver.Player, Master.Player);
        foreach (var player in players)
        {
            var message = player.Outbox.Begin(MessageKind.PlayerLeft);
            player.Outbox.Number(leaver.Player);
            player.Outbox.Number(Master.Player);
            player.Outbox.End(message);
        }
        SendInfo(except: null);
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
