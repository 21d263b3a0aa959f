using System.Net;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>LAN discovery time when joining. <see cref="HostSearchSeconds"/> is the check for an existing session before hosting.</summary>
    const double SearchForSession = 3;
    const double SearchForNone = 0.5;

    StartOptions options = new();
    ServerLink? link;
    SessionServer? ownServer;
    SessionBrowser? browser;
    SessionBrowser? search;
    TaskCompletionSource<StartResult>? entry;
    Action<WireWriter>? request;
    bool isStarting;
    bool hasEnded;

    /// <summary>Creates or joins a session. After a failure, the runner can be started again.</summary>
    public async Task<StartResult> Start(StartOptions wanted)
    {
        if (IsRunning || isStarting || hasEnded)
            return new StartResult(ShutdownReason.AlreadyRunning, "The runner is already in use");
        if (wanted.Check() is { } fault)
            return new StartResult(ShutdownReason.InvalidArguments, fault);
        options = wanted;
        isStarting = true;
        StartResult result;
        try
        {
            result = options.Mode is StartMode.Single ? EnterAlone() : await EnterOnline();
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
            Notify(static (listener, runner, why) => listener.OnConnectFailed(runner, why), result.Reason);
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
                ? new SessionBrowser(firstPort, TellSessions)
                : new SessionBrowser(await ServerAddress.Resolve(server), TellSessions);
            return await browser.Ready;
        }
        catch (Exception error)
        {
            return new StartResult(ShutdownReason.ConnectionTimeout, error.Message);
        }
    }

    void TellSessions(IReadOnlyList<SessionInfo> sessions) =>
        Notify(static (listener, runner, list) => listener.OnSessionList(runner, list), sessions);

    StartResult EnterAlone()
    {
        var alone = new PlayerRef(1);
        Enter(alone, alone, [alone], new SessionInfo { Name = options.SessionName ?? "", IsOpen = options.IsOpen, PlayerCount = 1, Properties = options.Properties });
        return new StartResult(ShutdownReason.Ok);
    }

    async Task<StartResult> EnterOnline()
    {
        if (options.Mode is StartMode.Host && options.Password.Length > 0)
            passwordKey = await Password.Key(options.Password, salt = Password.NewSalt());
        var address = options.Server is { } server
            ? await ServerAddress.Resolve(server)
            : await Search(options.Mode is StartMode.Meet ? IsSameWorld : IsNamed, options.Mode is StartMode.Join ? SearchForSession : SearchForNone);
        if (hasEnded)
            return Interrupted;
        if (options.Server is null && options.Mode is StartMode.Host && address is not null)
            return new StartResult(ShutdownReason.SessionExists, $"There is a session '{options.SessionName}' already");
        if (address is null && options.Mode is StartMode.Join)
            return new StartResult(ShutdownReason.SessionNotFound, $"There is no session '{options.SessionName}'");
        return await Connect(address ?? ServeHere(), WriteWish);

        bool IsNamed(SessionInfo session) => session.Name == options.SessionName;
        bool IsSameWorld(SessionInfo session) => session.IsMeeting && session.HasProperties(options.Properties);
    }

    async Task<IPEndPoint?> Search(Func<SessionInfo, bool> isWanted, double patience)
    {
        using var own = search = new SessionBrowser(options.FirstPort);
        var found = await own.Find(isWanted, patience);
        search = null;
        return found;
    }

    IPEndPoint ServeHere()
    {
        ownServer = SessionServer.StartEmbedded(options.FirstPort);
        return new IPEndPoint(IPAddress.Loopback, ownServer.Port);
    }

    /// <summary>Connects and sends a join request. Completes when the server accepts or rejects it.</summary>
    Task<StartResult> Connect(IPEndPoint address, Action<WireWriter> ask)
    {
        heldChunks.Clear();
        entry = new TaskCompletionSource<StartResult>(TaskCreationOptions.RunContinuationsAsynchronously);
        request = ask;
        link = new ServerLink(this);
        link.Connect(address);
        return entry.Task;
    }

    void ILinkOwner.LinkOpened()
    {
        request!(link!.Outbox);
        if (!IsRunning)
            Notify(static (listener, runner, _) => listener.OnConnected(runner), 0);
    }

    void WriteWish(WireWriter outbox)
    {
        var message = outbox.Begin(options.Mode switch
        {
            StartMode.Host => MessageKind.Host,
            StartMode.Join => MessageKind.Join,
            _ => MessageKind.Meet,
        });
        WriteSession(outbox, new SessionInfo
        {
            Name = options.SessionName ?? "",
            IsOpen = options.IsOpen,
            IsLocked = passwordKey.Length > 0,
            OutlivesHost = options.OutlivesHost && options.Server is null,
            MaxPlayers = options.MaxPlayers,
            Properties = options.Properties,
        });
        outbox.End(message);
    }

    void WriteSession(WireWriter outbox, SessionInfo session)
    {
        outbox.Write(RemoteCalls.Fingerprint);
        session.Write(outbox);
        outbox.Number(salt.Length);
        outbox.Bytes(salt);
    }

    void ReceiveEntry(ref WireReader message)
    {
        var local = new PlayerRef(message.Number(Protocol.LastPlayer));
        var master = new PlayerRef(message.Number(Protocol.LastPlayer));
        ticket = message.Take(Ticket.Size).ToArray();
        var session = SessionInfo.Read(ref message);
        var present = new List<PlayerRef>();
        for (var left = message.Number(Protocol.MostPlayers); left > 0; left--)
            present.Add(ReadPlayer(ref message));
        if (message.Failed || entry is not { } ended)
            return;
        entry = null;
        if (IsRunning)
            Return(master, present, session);
        else
            Enter(local, master, present, session);
        ended.SetResult(new StartResult(ShutdownReason.Ok));
        ReceiveHeldChunks();
    }

    void Enter(PlayerRef local, PlayerRef master, List<PlayerRef> present, SessionInfo session)
    {
        LocalPlayer = local;
        MasterPlayer = master;
        Session = session;
        players.AddRange(present);
        IsRunning = true;
        if (options.Scene is { } scene)
            LoadScene(scene);
        Notify(static (listener, runner, player) => listener.OnPlayerJoined(runner, player), local);
    }
}
