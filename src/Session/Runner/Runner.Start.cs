using System.Net;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>
    /// LAN discovery time when joining. The player has usually seen the session in the list, so a slow machine only needs more time to find it again.
    /// <see cref="HostSearchSeconds"/> is the check for an existing session before hosting.
    /// </summary>
    const double JoinSearchSeconds = 10;
    const double HostSearchSeconds = 0.5;

    /// <summary>The same for a player who returns. The search asks once a second, and an answer can be lost or late.</summary>
    const double ReturnSearchSeconds = 3;

    /// <summary>A little longer than a server lets a join request wait. One that never answers would keep the player waiting for ever.</summary>
    const double MaxJoinSeconds = 100;

    StartOptions options = new();
    ServerConnection? connection;
    SessionServer? embeddedServer;
    SessionBrowser? browser;
    SessionBrowser? searchBrowser;
    TaskCompletionSource<StartResult>? pendingJoin;
    Action<WireWriter>? writeJoinRequest;

    /// <summary>The session that the player has found again on the local network.</summary>
    string? returnsTo;

    /// <summary>More servers have answered the last search than it could ask.</summary>
    bool hasIgnoredServers;

    bool isStarting;
    bool hasEnded;

    /// <summary>The port of the server that this runner hosts its session on, or null if it uses another server.</summary>
    public int? HostedPort => embeddedServer?.Port;

    /// <summary>Creates or joins a session. After a failure, the runner can be started again.</summary>
    public async Task<StartResult> Start(StartOptions startOptions)
    {
        if (IsRunning || isStarting || hasEnded)
            return new StartResult(ShutdownReason.AlreadyRunning, "The runner is already in use");
        if (startOptions.Validate() is { } validationError)
            return new StartResult(ShutdownReason.InvalidArguments, validationError);
        options = startOptions;
        identity = options.Identity ?? Identity.Generate();
        salt = passwordKey = [];
        isStarting = true;
        StartResult result;
        try
        {
            result = options.Mode is StartMode.Single ? StartSinglePlayer() : await StartOnline();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            result = new StartResult(ShutdownReason.Error, error.Message);
        }
        isStarting = false;
        if (!result.IsOk)
        {
            Disconnect();
            Notify(static (listener, runner, reason) => listener.OnConnectFailed(runner, reason), result.Reason);
        }
        return result;
    }

    /// <summary>Subscribes to the session list of a server or the LAN. Listeners receive updates until the runner shuts down.</summary>
    public async Task<StartResult> WatchSessions(string? server = null, int firstPort = Protocol.FirstPort)
    {
        browser?.Dispose();
        browser = null;
        try
        {
            browser = server is null
                ? new SessionBrowser(firstPort, NotifySessionList)
                : new SessionBrowser(server, await ServerAddress.Resolve(server), NotifySessionList);
            return await browser.Ready;
        }
        catch (Exception error)
        {
            return new StartResult(ShutdownReason.ConnectionTimeout, error.Message);
        }
    }

    void NotifySessionList(IReadOnlyList<SessionInfo> sessions) =>
        Notify(static (listener, runner, list) => listener.OnSessionList(runner, list), sessions);

    StartResult StartSinglePlayer()
    {
        var player = new PlayerRef(1);
        userIds[player] = identity.Id;
        BeginSession(player, player, [player], new SessionInfo { Name = options.SessionName ?? "", IsOpen = options.IsOpen, PlayerCount = 1, Properties = options.Properties });
        return new StartResult(ShutdownReason.Ok);
    }

    async Task<StartResult> StartOnline()
    {
        if (options.Mode is StartMode.Host && options.Password.Length > 0)
            passwordKey = await PasswordAuth.DeriveKey(options.Password, salt = PasswordAuth.NewSalt());
        if (options.Server is { } server)
        {
            var address = await ServerAddress.Resolve(server);
            return hasEnded ? Interrupted : await Connect(address, WriteJoinRequest, VerifyPinnedKey);
        }
        var searchSeconds = options.SearchSeconds ?? options.Mode switch
        {
            StartMode.Host => HostSearchSeconds,
            StartMode.Join => JoinSearchSeconds,
            // Friends who begin together would otherwise stop searching together, and create a session each.
            _ => JoinSearchSeconds * (0.2 + 0.8 * Random.Shared.NextDouble()),
        };
        // Anybody on the local network can list any name. Only the player's own other game keeps a host from using one.
        var serverId = options.Mode is StartMode.Host ? identity.Id : options.ServerId;
        // A player who returns looks for the old session first: there may be a newer one, too.
        var isReturning = options is { Mode: StartMode.JoinOrCreate, SessionName.Length: > 0 };
        var found = isReturning ? await FindLanServer(MatchesName, ReturnSearchSeconds, GetRank) : null;
        returnsTo = found is null ? null : options.SessionName;
        // Forged answers can hide the old session, and the player would return to the new one from then on.
        if (isReturning && found is null && hasIgnoredServers)
            return new StartResult(ShutdownReason.ConnectionTimeout, "Too many servers answer on the local network");
        if (found is null && !hasEnded && options.EmbeddedServerPort is null)
            found = await FindLanServer(options.Mode is StartMode.JoinOrCreate ? MatchesProperties : MatchesName, searchSeconds);
        if (hasEnded)
            return Interrupted;
        if (options.Mode is StartMode.Host && found is not null)
            return new StartResult(ShutdownReason.SessionExists, $"There is a session '{options.SessionName}' already");
        if (found is null && options.Mode is StartMode.Join)
            return new StartResult(ShutdownReason.SessionNotFound, $"There is no session '{options.SessionName}'");
        return await Connect(found?.Address ?? StartEmbeddedServer(), WriteJoinRequest, VerifyId(found?.Id ?? identity.Id));

        bool MatchesName(SessionInfo session) => session.Name == options.SessionName && (serverId is null || session.ServerId == serverId);
        bool MatchesProperties(SessionInfo session) => session.IsMatchmade && session.HasProperties(options.Properties);
        int GetRank(SessionInfo session) =>
            options.FormerPlayers.TakeWhile(id => id != session.ServerId).Count() + (session.HasProperties(options.Properties) ? 0 : options.FormerPlayers.Count + 1);
    }

    /// <summary>Whoever was found may have another behind its address by now.</summary>
    static ServerVerifier VerifyId(string expectedId) =>
        serverId => serverId == expectedId ? null : new StartResult(ShutdownReason.InvalidAuthentication, "Another server answers at this address");

    StartResult? VerifyPinnedKey(string serverId)
    {
        if (options.ServerId is { } chosen && VerifyId(chosen)(serverId) is { } refusal)
            return refusal;
        try
        {
            return options.KnownServers?.Verify(options.Server!, serverId) is { } warning
                ? new StartResult(ShutdownReason.ServerKeyChanged, warning)
                : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return new StartResult(ShutdownReason.Error, $"The server's key can't be checked: {error.Message}");
        }
    }

    async Task<(IPEndPoint Address, string Id)?> FindLanServer(Func<SessionInfo, bool> predicate, double timeoutSeconds, Func<SessionInfo, int>? getRank = null)
    {
        using var lanBrowser = searchBrowser = new SessionBrowser(options.FirstPort);
        var found = await lanBrowser.FindServer(predicate, timeoutSeconds, getRank);
        searchBrowser = null;
        hasIgnoredServers = lanBrowser.HasIgnoredServers;
        return found;
    }

    IPEndPoint StartEmbeddedServer()
    {
        embeddedServer = options.EmbeddedServerPort is { } port
            ? SessionServer.StartEmbedded(port, identity, options.MaxPlayersPerAddress, portCount: 1)
            : SessionServer.StartEmbedded(options.FirstPort, identity, options.MaxPlayersPerAddress);
        return new IPEndPoint(IPAddress.Loopback, embeddedServer.Port);
    }

    /// <summary>Connects and sends a join request. Completes when the server accepts or rejects it.</summary>
    async Task<StartResult> Connect(IPEndPoint address, Action<WireWriter> writeRequest, ServerVerifier verifyServer)
    {
        ResetTransfers();
        pendingJoin = new TaskCompletionSource<StartResult>(TaskCreationOptions.RunContinuationsAsynchronously);
        writeJoinRequest = writeRequest;
        connection = new ServerConnection(this);
        connection.Connect(address, identity, verifyServer);
        try
        {
            return await pendingJoin.Task.WaitAsync(TimeSpan.FromSeconds(MaxJoinSeconds));
        }
        catch (TimeoutException)
        {
            pendingJoin = null;
            return new StartResult(ShutdownReason.ConnectionTimeout, "The server doesn't answer");
        }
    }

    void IConnectionListener.OnConnectionOpened()
    {
        writeJoinRequest!(connection!.Outbox);
        if (!IsRunning)
            Notify(static (listener, runner, _) => listener.OnConnected(runner), 0);
    }

    void WriteJoinRequest(WireWriter outbox)
    {
        var message = outbox.BeginMessage(options.Mode switch
        {
            StartMode.Host => MessageKind.Host,
            StartMode.Join => MessageKind.Join,
            _ => MessageKind.JoinOrCreate,
        });
        WriteSession(outbox, new SessionInfo
        {
            Name = options.SessionName ?? "",
            IsOpen = options.IsOpen,
            HasPassword = passwordKey.Length > 0,
            AllowsHostMigration = options.AllowsHostMigration && !options.EndsWithMaster && options.Server is null,
            EndsWithMaster = options.EndsWithMaster,
            MaxPlayers = options.MaxPlayers,
            Properties = options.Properties,
        }, includeVerifier: options.Mode is StartMode.Host);
        outbox.EndMessage(message);
    }

    /// <param name="includeVerifier">Only for a session that this peer creates: the verifier would let a fake host guess the password offline.</param>
    void WriteSession(WireWriter outbox, SessionInfo session, bool includeVerifier)
    {
        outbox.Write(RemoteCalls.Fingerprint);
        session.Write(outbox);
        if (includeVerifier && session.HasPassword)
        {
            outbox.WriteVarInt(salt.Length);
            outbox.WriteBytes(salt);
            outbox.WriteBytes(PasswordAuth.ComputeVerifier(passwordKey, salt));
        }
        else
            outbox.WriteVarInt(0);
        outbox.WriteCompactString(options.GameVersion);
    }

    void ReceiveJoinAccepted(ref WireReader message)
    {
        var local = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var master = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var session = SessionInfo.Read(ref message);
        var currentPlayers = new List<PlayerRef>();
        for (var left = message.ReadVarInt(Protocol.MaxPlayers); left > 0; left--)
            currentPlayers.Add(ReadPlayer(ref message));
        if (message.Failed || pendingJoin is not { } completion)
            return;
        pendingJoin = null;
        connection!.MaxSilenceMilliseconds = session.AllowsHostMigration ? Protocol.MaxSilenceBeforeMigrationMilliseconds : Protocol.MaxSilenceMilliseconds;
        // Such a session is gone with its last player.
        connection.BelievesRefusals = options.Server is null || session.EndsWithMaster;
        if (!IsRunning && returnsTo is not null && returnsTo != session.Name)
        {
            completion.SetResult(new StartResult(ShutdownReason.InvalidAuthentication, "Another session answers under this name"));
            return;
        }
        if (IsRunning)
            CompleteRejoin(master, currentPlayers, session);
        else
            BeginSession(local, master, currentPlayers, session);
        completion.SetResult(new StartResult(ShutdownReason.Ok));
    }

    void BeginSession(PlayerRef local, PlayerRef master, List<PlayerRef> currentPlayers, SessionInfo session)
    {
        LocalPlayer = local;
        MasterPlayer = master;
        Session = session;
        players.AddRange(currentPlayers);
        IsRunning = true;
        if (options.Scene is { } scene)
            LoadScene(scene);
        Notify(static (listener, runner, player) => listener.OnPlayerJoined(runner, player), local);
    }
}
