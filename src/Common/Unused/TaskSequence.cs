namespace Tamberlyn.Common;

/// <summary>Runs callbacks on worker threads, one at a time, in the order they were added.</summary>
public sealed class TaskSequence
{
    readonly Queue<Action?> actions = new();
    bool isRunned;

    public void AddWork(Action? callback, bool isAlsoStart)
    {
        lock (actions)
            actions.Enqueue(callback);
        if (isAlsoStart)
            Start().Forget();
    }

    /// <summary>Processes the queue until it is empty. Completes immediately if the queue is already being processed.</summary>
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
                // The remaining callbacks are unrelated to the failed one and must still run.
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
