using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>Host migration on the new server: the new master uploads the objects, then the other players rejoin.</summary>
sealed partial class Room
{
    /// <summary>How long the players of the old server have to rejoin under their old ids.</summary>
    const double RejoinTimeoutSeconds = 20;

    readonly List<PlayerCredential> awaitingRejoin = [.. createRequest.Credentials.Skip(1)];
    double rejoinTimeLeft = RejoinTimeoutSeconds;

    /// <summary>False while the new master is still uploading the objects.</summary>
    public bool IsRestored { get; private set; } = createRequest.Kind is not MessageKind.Restore;

    public bool CanRejoin(PlayerCredential credential) =>
        awaitingRejoin.Exists(missing => missing.PlayerId == credential.PlayerId && CryptographicOperations.FixedTimeEquals(missing.TokenOrHash, RejoinToken.Hash(credential.TokenOrHash)));

    bool ReceiveRestoreComplete(ClientConnection sender)
    {
        if (sender != Master)
            return false;
        IsRestored = true;
        server.RetryPendingJoins(this);
        return true;
    }

    void UpdateRejoinTimeout(double elapsed)
    {
        if (awaitingRejoin.Count == 0 || (rejoinTimeLeft -= elapsed) > 0)
            return;
        var missing = awaitingRejoin.ToArray();
        awaitingRejoin.Clear();
        foreach (var player in missing)
            BroadcastPlayerLeft(player.PlayerId);
    }
}
