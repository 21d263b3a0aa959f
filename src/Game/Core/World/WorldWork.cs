namespace Tamberlyn.Game;

/// <summary>
/// Tracks the background tasks of one world. Unloading the world waits for running tasks and skips new ones,
/// so that no task accesses a missing world or writes into the next one.
/// </summary>
public sealed class WorldWork
{
    int running;
    volatile bool isOver;

    WorldWork() { }

    public static WorldWork Current { get; private set; } = new();

    /// <summary>The world was unloaded; results should be discarded.</summary>
    public bool IsOver => isOver;

    /// <summary>Cancels and waits for the current world's tasks, then creates a new <see cref="Current"/>. Main thread only.</summary>
    public static void Renew()
    {
        Current.End();
        Current = new();
    }

    /// <summary>Runs the action on a worker, unless the world is unloaded before it starts.</summary>
    public Task Run(Action action) => TaskProxy.Run(() => Guard(action));

    /// <summary>Runs an async operation on a worker. It must not wait for the main thread, or <see cref="End"/> deadlocks.</summary>
    public Task Run(Func<Task> flow) => TaskProxy.Run(async () =>
    {
        if (!TryEnter())
            return;
        try
        {
            await flow().ConfigureAwait(false);
        }
        finally
        {
            Leave();
        }
    });

    /// <summary>Cancels and spins until all running tasks have returned. Tasks that have not started yet are skipped.</summary>
    public void End()
    {
        isOver = true;
        SpinWait.SpinUntil(() => Volatile.Read(ref running) == 0);
    }

    void Guard(Action action)
    {
        if (!TryEnter())
            return;
        try
        {
            action();
        }
        finally
        {
            Leave();
        }
    }

    /// <summary>Registers a task on the calling thread; false if cancelled. Pair each successful call with <see cref="Leave"/>.</summary>
    internal bool TryEnter()
    {
        Interlocked.Increment(ref running);
        if (!isOver)
            return true;
        Leave();
        return false;
    }

    internal void Leave() => Interlocked.Decrement(ref running);
}
