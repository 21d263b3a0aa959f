using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    static readonly StartResult Interrupted = new(ShutdownReason.Disconnected, "The runner was shut down before it joined");

    /// <summary>How long a shutdown waits for outgoing data to be delivered.</summary>
    const double PatienceForDelivery = 5;

    Task? shutdown;

    bool IsDelivered => link is not { IsDelivered: false } && blockSenders.Values.All(static sender => sender.IsDelivered);

    /// <summary>Flushes outgoing data, leaves the session and destroys the runner's scene object.</summary>
    public Task Shutdown(ShutdownReason reason = ShutdownReason.Ok) => shutdown ??= ShutDown(reason);

    async Task ShutDown(ShutdownReason reason)
    {
        SendChanges();
        for (var end = Time.SinceStart + PatienceForDelivery; !IsDelivered && Time.SinceStart < end;)
            await Task.Delay(5);
        // Stop the embedded server first, so that clients get the reason and no new master is chosen for a session that is ending.
        if (ownServer is { } server)
            await server.Stop(Session.OutlivesHost);
        End(reason);
        if (this.Exists())
            DestroyNow(SceneObject);
    }

    void ILinkOwner.LinkClosed(ShutdownReason reason, string text)
    {
        if (shutdown is not null)
            return;
        if (entry is { } waiting)
        {
            entry = null;
            waiting.SetResult(new StartResult(reason, text));
            return;
        }
        if (MayMoveOn(reason))
        {
            MoveOn().Forget();
            return;
        }
        Lose(reason, text);
    }

    void Lose(ShutdownReason reason, string text)
    {
        Log.Info($"The session '{Session.Name}' ended: {text}");
        Notify(static (listener, runner, end) => listener.OnDisconnected(runner, end.reason, end.text), (reason, text));
        End(reason);
        Destroy(SceneObject);
    }

    /// <summary>Common cleanup for a shutdown, a disconnect and the destruction of the runner.</summary>
    void End(ShutdownReason reason)
    {
        hasEnded = true;
        browser?.Dispose();
        search?.Dispose();
        browser = search = null;
        Disconnect();
        entry?.TrySetResult(Interrupted);
        Scenes.SceneLoaded -= OnSceneLoaded;
        if (!IsRunning)
            return;
        foreach (var target in order.ToArray())
            if (target is not null)
                EndObject(target);
        order.Clear();
        objects.Clear();
        IsRunning = false;
        players.Clear();
        Notify(static (listener, runner, why) => listener.OnShutdown(runner, why), reason);
    }

    /// <summary>Destroys a spawned object. Scene objects are only unbound.</summary>
    static void EndObject(NetworkObject target)
    {
        var isOfScene = target.Source.Length == 0;
        target.Unbind();
        if (!isOfScene && target.Exists())
            Destroy(target.SceneObject);
    }

    void Disconnect()
    {
        link?.Dispose();
        link = null;
        ownServer?.Stop().Forget();
        ownServer = null;
    }
}
