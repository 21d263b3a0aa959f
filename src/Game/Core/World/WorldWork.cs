namespace Tamberlyn.Game;

/// <summary>
/// Work on other threads that belongs to one world. A world that is left waits for its running pieces and starts no further ones,
/// so that none of them fails on a missing world or writes into the next.
/// </summary>
public sealed class WorldWork
{
    int running;
    volatile bool isOver;

    WorldWork() { }

    public static WorldWork Current { get; private set; } = new();

    /// <summary>The world was left: results are of no use any more.</summary>
    public bool IsOver => isOver;

    /// <summary>Ends what an earlier world left and gives the next one a fresh start. Main thread.</summary>
    public static void Renew()
    {
        Current.End();
        Current = new();
    }

    /// <summary>Runs on a worker; not at all once the world is over.</summary>
    public Task Run(Action action) => TaskProxy.Run(() => Guard(action));

    /// <summary>Runs on a worker until the flow has ended. It must not wait for the main thread.</summary>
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

    /// <summary>Returns when nothing of this world runs any more. The pieces are short; those that waited for their turn see the end and return.</summary>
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

    /// <summary>Begins a piece of work on the calling thread; false when the world is over. Each that began ends with <see cref="Leave"/>.</summary>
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
