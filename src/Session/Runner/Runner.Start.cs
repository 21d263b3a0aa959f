using System.Net;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    ServerLink? link;
    SessionServer? ownServer;
    SessionBrowser? browser;
    StartOptions options = new();
    TaskCompletionSource<StartResult>? starting;
    Task? shutdown;
    byte[] salt = [];
    byte[] passwordKey = [];

    /// <summary>Enters a session. Completes when that worked or failed; a runner that failed may try again.</summary>
    public async Task<StartResult> Start(StartOptions wanted)
    {
        if (IsRunning || starting is not null || shutdown is not null)
            return new StartResult(ShutdownReason.AlreadyRunning, "The runner is already in use");
        if (wanted.Check() is { } fault)
            return new StartResult(ShutdownReason.InvalidArguments, fault);
        options = wanted;
        if (options.Mode is StartMode.Single)
        {
            Enter(new PlayerRef(1), new PlayerRef(1), new SessionInfo
            {
                Name = options.SessionName ?? "",
                IsOpen = options.IsOpen,
                PlayerCount = 1,
                Properties = options.Properties,
            });
            return new StartResult(ShutdownReason.Ok);
        }
        // The task stays in reach of the link, whose notices complete it.
        var ended = starting = new TaskCompletionSource<StartResult>();
        try
        {
            if (options.Password.Length > 0 && options.Mode is StartMode.Host)
                passwordKey = await Password.Key(options.Password, salt = Password.NewSalt());
            if (await FindServer() is { } address)
                Connect(address);
            else
                Fail(ShutdownReason.SessionNotFound, $"There is no session '{options.SessionName}'");
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Fail(ShutdownReason.Error, error.Message);
        }
        return await ended.Task;
    }

    /// <summary>Keeps the listeners informed of the sessions there are, until the runner shuts down.</summary>
    public async Task<StartResult> WatchSessions(string? server = null, int firstPort = Protocol.FirstPort)
    {
        browser?.Dispose();
        browser = null;
        if (server is null)
        {
            browser = new SessionBrowser(firstPort, TellSessions);
            return new StartResult(ShutdownReason.Ok);
        }
        try
        {
            browser = new SessionBrowser(await ServerAddress.Resolve(server), TellSessions);
            return await browser.Connected;
        }
        catch (Exception error)
        {
            return new StartResult(ShutdownReason.ConnectionTimeout, error.Message);
        }
    }

    /// <summary>Leaves the session and destroys the runner's object. What was sent before still arrives.</summary>
    public Task Shutdown(ShutdownReason reason = ShutdownReason.Ok) => shutdown ??= ShutDown(reason);

    async Task ShutDown(ShutdownReason reason)
    {
        if (IsOnline)
        {
            SendChanges();
            for (var patience = Time.SinceStart + 2; link is { IsDelivered: false } && Time.SinceStart < patience;)
                await Task.Delay(5);
        }
        var server = ownServer;
        ownServer = null;
        End(reason);
        if (server is not null)
            await server.Stop();
        if (this.Exists())
            DestroyNow(SceneObject);
    }

    /// <summary>The one way out, whoever wants it: shutdown, the server, or the destruction of the object.</summary>
    void End(ShutdownReason reason)
    {
        browser?.Dispose();
        browser = null;
        link?.Dispose();
        link = null;
        ownServer?.Stop().Forget();
        ownServer = null;
        Scenes.SceneLoaded -= OnSceneLoaded;
        isLoadingScene = false;
        starting?.TrySetResult(new StartResult(reason, "The runner was shut down"));
        starting = null;
        if (!IsRunning)
            return;
        for (var i = 0; i < order.Count; i++)
            if (order[i] is { } target)
                EndObject(target);
        order.Clear();
        objects.Clear();
        changed.Clear();
        held.Clear();
        IsRunning = false;
        players.Clear();
        Notify(static (listener, runner, why) => listener.OnShutdown(runner, why), reason);
    }

    void EndObject(NetworkObject target)
    {
        var isOfScene = target.Source.Length == 0;
        target.Unbind();
        if (!isOfScene && target.Exists())
            Destroy(target.SceneObject);
    }

    /// <summary>The address of the server that has the session or is to have it; null when nobody on the local network has it.</summary>
    async Task<IPEndPoint?> FindServer()
    {
        if (options.Server is { } server)
            return await ServerAddress.Resolve(server);
        using var search = new SessionBrowser(options.FirstPort);
        browser = search;
        var found = await search.Find(IsWanted, patience: options.Mode is StartMode.Join ? 3 : 0.5);
        browser = null;
        if (starting is null)
            return null;
        if (options.Mode is StartMode.Join || options.Mode is StartMode.Meet && found is not null)
            return found;
        if (found is not null)
        {
            Fail(ShutdownReason.SessionExists, $"There is a session '{options.SessionName}' already");
            return found;
        }
        ownServer = SessionServer.StartEmbedded(options.FirstPort);
        return new IPEndPoint(IPAddress.Loopback, ownServer.Port);
    }

    bool IsWanted(SessionInfo session) => options.Mode is StartMode.Meet
        ? session.HasProperties(options.Properties)
        : session.Name == options.SessionName;

    void Connect(IPEndPoint address)
    {
        if (starting is null)
            return;
        link = new ServerLink(this);
        link.Connect(address);
    }

    void ILinkOwner.LinkOpened()
    {
        Notify(static (listener, runner, _) => listener.OnConnected(runner), 0);
        var kind = options.Mode switch
        {
            StartMode.Host => MessageKind.Host,
            StartMode.Join => MessageKind.Join,
            _ => MessageKind.Meet,
        };
        var outbox = link!.Outbox;
        var message = outbox.Begin(kind);
        outbox.Write(RemoteCalls.Fingerprint);
        new SessionInfo
        {
            Name = options.SessionName ?? "",
            IsOpen = options.IsOpen,
            IsLocked = passwordKey.Length > 0,
            MaxPlayers = options.MaxPlayers,
            Properties = options.Properties,
        }.Write(outbox);
        outbox.Number(salt.Length);
        outbox.Bytes(salt);
        outbox.End(message);
    }

    void ILinkOwner.LinkClosed(ShutdownReason reason, string text)
    {
        if (starting is not null)
        {
            Fail(reason, text);
            return;
        }
        Log.Info($"The session '{Session.Name}' ended: {text}");
        Notify(static (listener, runner, why) => listener.OnDisconnected(runner, why), reason);
        End(reason);
        Destroy(SceneObject);
    }

    void TellSessions(IReadOnlyList<SessionInfo> sessions) =>
        Notify(static (listener, runner, list) => listener.OnSessionList(runner, list), sessions);

    void ReceiveChallenge(ref WireReader message)
    {
        var theirSalt = message.Take(Password.SaltSize).ToArray();
        var challenge = message.Take(Password.ChallengeSize).ToArray();
        if (!message.Failed && starting is not null)
            Prove(theirSalt, challenge).Forget();
    }

    async Task Prove(byte[] theirSalt, byte[] challenge)
    {
        var key = await Password.Key(options.Password, theirSalt);
        if (link is null)
            return;
        // Whoever becomes master later checks newcomers with it.
        (salt, passwordKey) = (theirSalt, key);
        var message = link.Outbox.Begin(MessageKind.Answer);
        link.Outbox.Bytes(Password.Prove(key, challenge));
        link.Outbox.End(message);
    }

    /// <summary>A newcomer's proof, which the server passes to the master.</summary>
    void ReceiveAnswer(ref WireReader message)
    {
        var newcomer = message.Read<int>();
        var challenge = message.Take(Password.ChallengeSize);
        var proof = message.Take(Password.ProofSize);
        if (message.Failed)
            return;
        var verdict = link!.Outbox.Begin(MessageKind.Verdict);
        link.Outbox.Write(newcomer);
        link.Outbox.Byte((byte)(Password.IsProof(passwordKey, challenge, proof) ? 1 : 0));
        link.Outbox.End(verdict);
    }

    void ReceiveEntry(ref WireReader message)
    {
        var local = new PlayerRef(message.Number(Protocol.LastPlayer));
        var master = new PlayerRef(message.Number(Protocol.LastPlayer));
        var session = SessionInfo.Read(ref message);
        var others = new List<PlayerRef>();
        for (var left = message.Number(Protocol.MostPlayers); left > 0; left--)
            others.Add(new PlayerRef(message.Number(Protocol.LastPlayer)));
        if (message.Failed || starting is not { } ended)
        {
            Fail(ShutdownReason.Error, "The server's answer can't be read");
            return;
        }
        starting = null;
        players.AddRange(others);
        Enter(local, master, session);
        ended.SetResult(new StartResult(ShutdownReason.Ok));
    }

    void Enter(PlayerRef local, PlayerRef master, SessionInfo session)
    {
        LocalPlayer = local;
        MasterPlayer = master;
        Session = session;
        IsRunning = true;
        players.Add(local);
        if (options.Scene is { } scene)
            LoadScene(scene);
        Notify(static (listener, runner, player) => listener.OnPlayerJoined(runner, player), local);
    }

    void Fail(ShutdownReason reason, string text)
    {
        if (starting is not { } ended)
            return;
        starting = null;
        link?.Dispose();
        link = null;
        ownServer?.Stop().Forget();
        ownServer = null;
        Notify(static (listener, runner, why) => listener.OnConnectFailed(runner, why), reason);
        ended.SetResult(new StartResult(reason, text));
    }
}
