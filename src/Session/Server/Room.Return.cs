using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>A session that moved here from a server that was lost: its new master brings the objects, and the other players come back one by one.</summary>
sealed partial class Room
{
    /// <summary>Seconds in which a player of the old server can come back as the same player.</summary>
    const double PatienceForReturn = 20;

    readonly List<Pass> absent = [.. wish.Players.Skip(1)];
    double timeToReturn = PatienceForReturn;

    /// <summary>False while the master is still bringing the objects.</summary>
    public bool IsRestored { get; private set; } = wish.Kind is not MessageKind.Restore;

    public bool Recognises(Pass returning) =>
        absent.Exists(missing => missing.Player == returning.Player && CryptographicOperations.FixedTimeEquals(missing.Proof, Ticket.Seal(returning.Proof)));

    bool ReceiveComplete(Visitor sender)
    {
        if (sender != Master)
            return false;
        IsRestored = true;
        server.AskAgain(this);
        return true;
    }

    void WaitForReturn(double elapsed)
    {
        if (absent.Count == 0 || (timeToReturn -= elapsed) > 0)
            return;
        var missing = absent.ToArray();
        absent.Clear();
        foreach (var player in missing)
            Part(player.Player);
    }
}
