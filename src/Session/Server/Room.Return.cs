using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>Host migration on the new server: the new master uploads the objects, then the other players rejoin.</summary>
sealed partial class Room
{
    /// <summary>How long the players of the old server have to rejoin under their old ids.</summary>
    const double PatienceForReturn = 20;

    readonly List<Pass> absent = [.. wish.Players.Skip(1)];
    double timeToReturn = PatienceForReturn;

    /// <summary>False while the new master is still uploading the objects.</summary>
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
