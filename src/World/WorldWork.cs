namespace Tamberlyn.World;

/// <summary>
/// Tracks the background tasks of one world. Unloading the world waits for running tasks and skips new ones,
/// so that no task accesses a missing world or writes into the next one.
/// </summary>
public sealed class WorldWork
{
    int runningCount;
    volatile bool isCancelled;

    WorldWork() { }

    public static WorldWork Current { get; private set; } = new();

    /// <summary>The world was unloaded; results should be discarded.</summary>
    public bool IsCancelled => isCancelled;

    /// <summary>Cancels and waits for the current world's tasks, then creates a new <see cref="Current"/>. Main thread only.</summary>
    public static void CancelAndReset()
    {
        Current.CancelAndWait();
        Current = new();
    }

    /// <summary>Runs the action on a worker, unless the world is unloaded before it starts.</summary>
    public Task Run(Action action) => TaskProxy.Run(() => RunTracked(action));

    /// <summary>Runs an async operation on a worker. It must not wait for the main thread, or <see cref="CancelAndWait"/> deadlocks.</summary>
    public Task Run(Func<Task> operation) => TaskProxy.Run(async () =>
    {
        if (!TryEnter())
            return;
        try
        {
            await operation().ConfigureAwait(false);
        }
        finally
        {
            Exit();
        }
    });

    /// <summary>Cancels and spins until all running tasks have returned. Tasks that have not started yet are skipped.</summary>
    public void CancelAndWait()
    {
        isCancelled = true;
        SpinWait.SpinUntil(() => Volatile.Read(ref runningCount) == 0);
    }

    void RunTracked(Action action)
    {
        if (!TryEnter())
            return;
        try
        {
            action();
        }
        finally
        {
            Exit();
        }
    }

    /// <summary>Registers a task on the calling thread; false if cancelled. Pair each successful call with <see cref="Exit"/>.</summary>
    internal bool TryEnter()
    {
        Interlocked.Increment(ref runningCount);
        if (!isCancelled)
            return true;
        Exit();
        return false;
    }

    internal void Exit() => Interlocked.Decrement(ref runningCount);
}
