using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>The message of <see cref="IRunnerListener.OnDisconnected"/> when the session ends with its host.</summary>
    public const string HostEndedMessage = "The host ended the session";

    /// <summary>The same, when a dedicated server is stopped.</summary>
    public const string ServerStoppedMessage = "The server has shut down";

    /// <summary>The same, when the player's identity has joined the session with a second connection.</summary>
    public const string ReplacedMessage = "You joined this session from another game";

    /// <summary>The same, when the player can't receive the session's data in time.</summary>
    public const string TooSlowMessage = "The connection is too slow";

    /// <summary>The same, when the host has removed the player or its avatar without closing the connection.</summary>
    const string RemovedMessage = "The host removed this player";

    /// <summary>The message of a <see cref="StartResult"/> when others with the player's address have taken all places that one address can have.</summary>
    public const string AddressFullMessage = "There are too many players with your internet address";

    /// <summary>The same, when too many wrong passwords have come from the player's address. This one was not checked.</summary>
    public const string TooManyGuessesMessage = "Too many wrong passwords were tried from your internet address";

    static readonly StartResult Interrupted = new(ShutdownReason.Disconnected, "The runner was shut down before it joined");

    /// <summary>How long a shutdown waits for outgoing data to be delivered.</summary>
    const double FlushTimeoutSeconds = 5;

    Task? shutdown;

    /// <summary>Already true while the objects of an ending session are despawned.</summary>
    public bool HasEnded => hasEnded;

    bool IsDelivered => connection is not { IsDelivered: false } && uploads.IsComplete;

    /// <summary>Flushes outgoing data, leaves the session and destroys the runner's scene object.</summary>
    public Task Shutdown(ShutdownReason reason = ShutdownReason.Ok) => shutdown ??= ShutdownCore(reason);

    async Task ShutdownCore(ShutdownReason reason)
    {
        SendChanges();
        for (var end = Time.RealTimeSeconds + FlushTimeoutSeconds; !IsDelivered && Time.RealTimeSeconds < end;)
            await Task.Delay(5);
        // Stop the embedded server first, so that clients get the reason and no new master is chosen for a session that is ending.
        if (embeddedServer is { } server)
            await server.Stop(Session.AllowsHostMigration);
        EndSession(reason);
        if (this.Exists())
            DestroyNow(SceneObject);
    }

    void IConnectionListener.OnConnectionClosed(ShutdownReason reason, string text)
    {
        if (shutdown is not null)
            return;
        if (pendingJoin is { } waiting)
        {
            pendingJoin = null;
            waiting.SetResult(new StartResult(reason, text));
            return;
        }
        if (CanMigrateHost(reason))
        {
            MigrateHost().Forget();
            return;
        }
        HandleDisconnect(reason, text);
    }

    void HandleDisconnect(ShutdownReason reason, string text)
    {
        Log.Info($"The session '{Session.Name}' ended: {text}");
        Notify(static (listener, runner, end) => listener.OnDisconnected(runner, end.reason, end.text), (reason, text));
        EndSession(reason);
        Destroy(SceneObject);
    }

    /// <summary>Common cleanup for a shutdown, a disconnect and the destruction of the runner.</summary>
    void EndSession(ShutdownReason reason)
    {
        hasEnded = true;
        browser?.Dispose();
        searchBrowser?.Dispose();
        browser = searchBrowser = null;
        Disconnect();
        pendingJoin?.TrySetResult(Interrupted);
        Scenes.SceneLoaded -= OnSceneLoaded;
        if (!IsRunning)
            return;
        foreach (var target in orderedObjects.ToArray())
            if (target is not null)
                ReleaseOnShutdown(target);
        orderedObjects.Clear();
        objects.Clear();
        IsRunning = false;
        players.Clear();
        Notify(static (listener, runner, shutdownReason) => listener.OnShutdown(runner, shutdownReason), reason);
    }

    /// <summary>Destroys a spawned object. Scene objects are only unbound.</summary>
    static void ReleaseOnShutdown(NetworkObject target)
    {
        var isSceneObject = target.TemplatePath.Length == 0;
        target.Unbind();
        if (!isSceneObject && target.Exists())
            Destroy(target.SceneObject);
    }

    void Disconnect()
    {
        connection?.Dispose();
        connection = null;
        embeddedServer?.Stop().Forget();
        embeddedServer = null;
    }
}
