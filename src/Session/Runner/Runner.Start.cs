using System.Net;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>LAN discovery time when joining. <see cref="HostSearchSeconds"/> is the check for an existing session before hosting.</summary>
    const double JoinSearchSeconds = 3;
    const double HostSearchSeconds = 0.5;

    StartOptions options = new();
    ServerConnection? connection;
    SessionServer? embeddedServer;
    SessionBrowser? browser;
    SessionBrowser? searchBrowser;
    TaskCompletionSource<StartResult>? pendingJoin;
    Action<WireWriter>? writeJoinRequest;
    bool isStarting;
    bool hasEnded;

    /// <summary>Creates or joins a session. After a failure, the runner can be started again.</summary>
    public async Task<StartResult> Start(StartOptions startOptions)
    {
        if (IsRunning || isStarting || hasEnded)
            return new StartResult(ShutdownReason.AlreadyRunning, "The runner is already in use");
        if (startOptions.Validate() is { } validationError)
            return new StartResult(ShutdownReason.InvalidArguments, validationError);
        options = startOptions;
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
                : new SessionBrowser(await ServerAddress.Resolve(server), NotifySessionList);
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
        BeginSession(player, player, [player], new SessionInfo { Name = options.SessionName ?? "", IsOpen = options.IsOpen, PlayerCount = 1, Properties = options.Properties });
        return new StartResult(ShutdownReason.Ok);
    }

    async Task<StartResult> StartOnline()
    {
        if (options.Mode is StartMode.Host && options.Password.Length > 0)
            passwordKey = await PasswordAuth.DeriveKey(options.Password, salt = PasswordAuth.NewSalt());
        var address = options.Server is { } server
            ? await ServerAddress.Resolve(server)
            : await FindLanServer(options.Mode is StartMode.JoinOrCreate ? MatchesProperties : MatchesName, options.Mode is StartMode.Join ? JoinSearchSeconds : HostSearchSeconds);
        if (hasEnded)
            return Interrupted;
        if (options.Server is null && options.Mode is StartMode.Host && address is not null)
            return new StartResult(ShutdownReason.SessionExists, $"There is a session '{options.SessionName}' already");
        if (address is null && options.Mode is StartMode.Join)
            return new StartResult(ShutdownReason.SessionNotFound, $"There is no session '{options.SessionName}'");
        return await Connect(address ?? StartEmbeddedServer(), WriteJoinRequest);

        bool MatchesName(SessionInfo session) => session.Name == options.SessionName;
        bool MatchesProperties(SessionInfo session) => session.IsMatchmade && session.HasProperties(options.Properties);
    }

    async Task<IPEndPoint?> FindLanServer(Func<SessionInfo, bool> predicate, double timeoutSeconds)
    {
        using var lanBrowser = searchBrowser = new SessionBrowser(options.FirstPort);
        var found = await lanBrowser.FindServer(predicate, timeoutSeconds);
        searchBrowser = null;
        return found;
    }

    IPEndPoint StartEmbeddedServer()
    {
        embeddedServer = SessionServer.StartEmbedded(options.FirstPort);
        return new IPEndPoint(IPAddress.Loopback, embeddedServer.Port);
    }

    /// <summary>Connects and sends a join request. Completes when the server accepts or rejects it.</summary>
    Task<StartResult> Connect(IPEndPoint address, Action<WireWriter> writeRequest)
    {
        ResetTransfers();
        pendingJoin = new TaskCompletionSource<StartResult>(TaskCreationOptions.RunContinuationsAsynchronously);
        writeJoinRequest = writeRequest;
        connection = new ServerConnection(this);
        connection.Connect(address);
        return pendingJoin.Task;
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
        });
        outbox.EndMessage(message);
    }

    void WriteSession(WireWriter outbox, SessionInfo session)
    {
        outbox.Write(RemoteCalls.Fingerprint);
        session.Write(outbox);
        outbox.WriteVarInt(salt.Length);
        outbox.WriteBytes(salt);
    }

    void ReceiveJoinAccepted(ref WireReader message)
    {
        var local = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var master = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        rejoinToken = message.ReadBytes(RejoinToken.Size).ToArray();
        var session = SessionInfo.Read(ref message);
        var currentPlayers = new List<PlayerRef>();
        for (var left = message.ReadVarInt(Protocol.MaxPlayers); left > 0; left--)
            currentPlayers.Add(ReadPlayer(ref message));
        if (message.Failed || pendingJoin is not { } completion)
            return;
        pendingJoin = null;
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
