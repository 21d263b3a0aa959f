namespace Tamberlyn.Game;

/// <summary>Runs callbacks on workers, one at a time, in the order they were added.</summary>
public sealed class TaskSequence
{
    readonly Queue<Action?> actions = new();
    bool isRunned;

    /// <summary>Callbacks that wait for their turn.</summary>
    public int ActionsCount
    {
        get
        {
            lock (actions)
                return actions.Count;
        }
    }

    public void AddWork(Action? callback, bool isAlsoStart)
    {
        lock (actions)
            actions.Enqueue(callback);
        if (isAlsoStart)
            Start().Forget();
    }

    /// <summary>Begins a run; one in progress takes the new callbacks. The task ends with the run it began.</summary>
    public async Task Start()
    {
        lock (actions)
        {
            if (isRunned)
                return;
            isRunned = true;
        }
        while (TryTake(out var action))
        {
            try
            {
                await TaskProxy.Run(action);
            }
            catch (Exception error)
            {
                // The callbacks behind a failed one are other people's work and still have to run.
                Log.Exception(error);
                CrashReporter.SendException(error);
            }
        }
    }

    bool TryTake(out Action? action)
    {
        lock (actions)
            return isRunned = actions.TryDequeue(out action);
    }
}
