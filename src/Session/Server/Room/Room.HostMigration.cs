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

    public bool CanRejoin(PlayerCredential credential) => awaitingRejoin.Contains(credential);

    /// <summary>Frees the slot kept for a user who joins as a new player instead.</summary>
    public void CancelRejoin(string userId) => CancelRejoin(awaitingRejoin.Find(missing => missing.UserId == userId).PlayerId);

    public void CancelRejoin(int player)
    {
        if (awaitingRejoin.RemoveAll(missing => missing.PlayerId == player) > 0)
            BroadcastPlayerLeft(player);
    }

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
