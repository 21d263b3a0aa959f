using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    static readonly StartResult Interrupted = new(ShutdownReason.Disconnected, "The runner was shut down before it was in");

    /// <summary>Seconds that a leaver stays for what it sent.</summary>
    const double PatienceForDelivery = 5;

    Task? shutdown;

    bool IsDelivered => link is not { IsDelivered: false } && blockSenders.Values.All(static sender => sender.IsDelivered);

    /// <summary>Leaves the session and destroys the runner's object. What was sent before still arrives.</summary>
    public Task Shutdown(ShutdownReason reason = ShutdownReason.Ok) => shutdown ??= ShutDown(reason);

    async Task ShutDown(ShutdownReason reason)
    {
        SendChanges();
        for (var end = Time.SinceStart + PatienceForDelivery; !IsDelivered && Time.SinceStart < end;)
            await Task.Delay(5);
        // The server goes first: it tells the others why, and nobody becomes master of a session that ends.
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

    /// <summary>The one way out, whoever wants it: a shutdown, the server, or the destruction of the object.</summary>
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

    /// <summary>Objects of the scene stay in it as plain ones.</summary>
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
