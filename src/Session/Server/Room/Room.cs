using System.Net;
using System.Runtime.InteropServices;

namespace Tamberlyn.Session;

/// <summary>One session on the server: its players, its master and its replicated objects.</summary>
sealed partial class Room(SessionServer server, JoinRequest createRequest, IPAddress creatorAddress)
{
    /// <summary>More than this many players from one address that are still loading make room for others in a full session.</summary>
    const int MaxLoadingPerAddress = 3;

    readonly List<ClientConnection> players = [];
    int lastPlayerId = createRequest.Credentials.Select(static credential => credential.PlayerId).DefaultIfEmpty().Max();
    bool isInfoChanged;

    /// <summary>The user ids of those who have left a matched session. They find it again as long as it lasts.</summary>
    readonly HashSet<string> leavers = [];

    /// <summary>The session list entry, with the current player count.</summary>
    public SessionInfo Info { get; private set; } = createRequest.Kind is MessageKind.JoinOrCreate
        // It belongs to nobody, so whoever creates it can't lock out others, or send them away when this server stays.
        ? createRequest.Session with
        {
            Name = Guid.NewGuid().ToString("N"), IsMatchmade = true, HasPassword = false, EndsWithMaster = false,
            AllowsHostMigration = server.IsEmbedded && createRequest.Session.AllowsHostMigration,
        }
        : createRequest.Session with { IsMatchmade = false };

    public IPAddress CreatorAddress => creatorAddress;

    public uint CallFingerprint => createRequest.CallFingerprint;

    public ClientConnection? Master { get; private set; }

    public ReadOnlySpan<ClientConnection> Players => CollectionsMarshal.AsSpan(players);

    public bool IsEmpty => players.Count == 0;

    /// <summary>No guest would take over from the master.</summary>
    public bool EndsWithoutMaster => Info.EndsWithMaster || players.Count == 1;

    /// <summary>A user who already has a slot takes it over, so a stale connection doesn't lock its owner out of a full room.</summary>
    public bool HasSpaceFor(string userId) =>
        players.Count + awaitingRejoin.Count < Info.MaxPlayers || FindUser(userId) is not null || awaitingRejoin.Exists(missing => missing.UserId == userId);

    /// <summary>Whether other players with the joiner's address have taken all places that one address can have. The master doesn't count: its machine hosts the session.</summary>
    public bool IsAddressFull(ClientConnection joiner) =>
        players.Count(player => player != Master && player.UserId != joiner.UserId && player.Address.Equals(joiner.Address)) >= server.MaxPlayersPerAddress;

    /// <summary>
    /// Among several connections from one address that have no avatar yet, the oldest. Somebody could fill the room with them: identities cost nothing,
    /// and whoever has no avatar is in nobody's list of players to kick.
    /// </summary>
    public ClientConnection? FindPlaceholder() => players.Where(player => player != Master && player.Member.Avatar is null)
        .GroupBy(static player => player.Address).FirstOrDefault(static group => group.Count() > MaxLoadingPerAddress)?.First();

    public ClientConnection? FindUser(string userId) => players.Find(player => player.UserId == userId);

    public ClientConnection? FindPlayer(int player) => players.Find(p => p.PlayerId == player);

    /// <summary>
    /// JoinOrCreate requests only match rooms that such a request has created: by their properties, or by the name if the user has been there.
    /// Anybody can read the names in the session list. All other requests match by name.
    /// </summary>
    public bool Matches(JoinRequest request, ClientConnection client)
    {
        var isNamed = request.Session.Name == Info.Name;
        if (request.Kind is not MessageKind.JoinOrCreate)
            return isNamed;
        // Whoever returns to a full session learns that it is full. In a new one, they would not find their home again.
        var isReturning = isNamed && HasBeenHere(client.UserId);
        return createRequest.Kind is not MessageKind.Host && request.CallFingerprint == CallFingerprint
            && (isReturning || Info.IsMatchmade && Info.HasProperties(request.Session.Properties) && HasSpaceFor(client.UserId) && !IsAddressFull(client));
    }

    /// <summary>On a local network, the next host doesn't know who has left before, so everybody who knows the session's name counts.</summary>
    bool HasBeenHere(string userId) => server.IsEmbedded || leavers.Contains(userId) || FindUser(userId) is not null;

    /// <summary>The others hear of it with the next update, since a master can send thousands of changes at once.</summary>
    public void UpdateInfo(SessionInfo changed)
    {
        // The name, password and player limit are fixed when the session is created, and so is what players of a matched session have in common.
        Info = Info with { IsOpen = changed.IsOpen, Properties = createRequest.Kind is MessageKind.JoinOrCreate ? Info.Properties : changed.Properties };
        isInfoChanged = true;
    }

    public PasswordGuesses Guesses { get; } = new();

    /// <summary>Every join costs the master a download of the world, and brings new bursts of all rates. An honest player returns once or twice.</summary>
    public AddressRateLimiter Joins { get; } = new(seconds: 30.0 / server.MaxPlayersPerAddress, burst: 4 * server.MaxPlayersPerAddress);

    public PasswordCheck? BeginPasswordCheck(ClientConnection joiner, TaskFactory worker) => Info.HasPassword ? new(joiner, this, createRequest, worker) : null;

    public void AddPlayer(ClientConnection joiner)
    {
        var credentials = joiner.JoinRequest!.Credentials;
        var isRejoin = credentials.Count > 0;
        joiner.PlayerId = isRejoin ? credentials[0].PlayerId : NextPlayerId();
        joiner.Room = this;
        joiner.Member = CreateMember();
        joiner.PendingRoom = null;
        joiner.AskedMaster = null;
        Master ??= joiner;
        awaitingRejoin.RemoveAll(missing => missing.PlayerId == joiner.PlayerId);
        players.Add(joiner);
        Info = Info with { PlayerCount = players.Count + awaitingRejoin.Count };

        var outbox = joiner.Outbox;
        var accepted = outbox.BeginMessage(MessageKind.JoinAccepted);
        outbox.WriteVarInt(joiner.PlayerId);
        outbox.WriteVarInt(Master.PlayerId);
        Info.Write(outbox);
        outbox.WriteVarInt(players.Count + awaitingRejoin.Count);
        foreach (var player in players)
            player.Credential.Write(outbox);
        foreach (var player in awaitingRejoin)
            player.Write(outbox);
        outbox.EndMessage(accepted);
        SendObjects(joiner);
        if (isRejoin && joiner != Master)
            outbox.EndMessage(outbox.BeginMessage(MessageKind.RestoreComplete));

        foreach (var player in players)
            if (player != joiner)
                SendPlayerJoined(joiner, player);
        BroadcastInfo(except: joiner);
    }

    public void RemovePlayer(ClientConnection leaver)
    {
        players.Remove(leaver);
        leaver.Room = null;
        if (createRequest.Kind is MessageKind.JoinOrCreate)
            leavers.Add(leaver.UserId);
        CancelTransfers(leaver.Member);
        if (Master == leaver && Info.EndsWithMaster)
            DisconnectPlayers();
        else if (Master == leaver)
        {
            Master = players.FirstOrDefault();
            Info = Info with { IsMatchmade = false };
            FreeMasterObjects();
            // The new master knows who they are, but not yet their addresses.
            foreach (var player in players)
                if (player != Master)
                    SendPlayerJoined(player, Master!);
        }
        BroadcastPlayerLeft(leaver.PlayerId);
        if (IsEmpty)
        {
            memory.Release(memory.Used);
            objectMemory.Release(objectMemory.Used);
        }
        else if (Master is not null)
            AdoptObjects(leaver.Member);
    }

    public void DisconnectPlayers()
    {
        Master = null;
        while (players.Count > 0)
            server.Disconnect(players[^1], ShutdownReason.Disconnected, Runner.HostEndedMessage);
    }

    /// <summary>Transfers the leaving player's objects to the master, then notifies the remaining players.</summary>
    void BroadcastPlayerLeft(int leaver)
    {
        Info = Info with { PlayerCount = players.Count + awaitingRejoin.Count };
        if (Master is null)
            return;
        TransferAuthority(leaver, Master);
        Broadcast(MessageKind.PlayerLeft, outbox =>
        {
            outbox.WriteVarInt(leaver);
            outbox.WriteVarInt(Master.PlayerId);
        });
        BroadcastInfo(except: null);
    }

    /// <summary>Ids are reused only after wrapping around, so that a late message doesn't reach a new player.</summary>
    int NextPlayerId()
    {
        do
            lastPlayerId = lastPlayerId % Protocol.MaxPlayerId + 1;
        while (FindPlayer(lastPlayerId) is not null || awaitingRejoin.Exists(missing => missing.PlayerId == lastPlayerId));
        return lastPlayerId;
    }

    void SendPlayerJoined(ClientConnection joiner, ClientConnection receiver)
    {
        if (receiver == Master)
            server.WriteAddressId(receiver.Outbox, joiner);
        var message = receiver.Outbox.BeginMessage(MessageKind.PlayerJoined);
        joiner.Credential.Write(receiver.Outbox);
        receiver.Outbox.EndMessage(message);
    }

    void BroadcastInfo(ClientConnection? except) => Broadcast(MessageKind.SessionUpdate, Info.Write, except);

    void Broadcast(MessageKind kind, Action<WireWriter> write, ClientConnection? except = null)
    {
        foreach (var player in players)
        {
            if (player == except)
                continue;
            var message = player.Outbox.BeginMessage(kind);
            write(player.Outbox);
            player.Outbox.EndMessage(message);
        }
    }
}
