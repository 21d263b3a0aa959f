namespace Tamberlyn.Game;

/// <summary>
/// The one way to start background work. Two switches let a developer run all of it inline or skip it to find out what a fault depends on.
/// </summary>
public static class TaskProxy
{
    /// <summary>Set: nothing handed over here runs; callers see completed tasks with default results.</summary>
    public static bool IsSkipAllThreads;

    /// <summary>Set: work runs inside the call that hands it over.</summary>
    public static bool IsMainThreadOnly;

    // World tasks wait for each other on semaphores while they hold a worker. The pool would add workers for them only slowly,
    // one or two a second, so it gets enough of them from the start. Those that wait cost no processor time, and the pool doesn't
    // use up the number for work that only computes.
    static TaskProxy()
    {
        ThreadPool.GetMinThreads(out var workers, out var ports);
        ThreadPool.SetMinThreads(Math.Max(workers, 256), ports);
    }

    public static Task CompletedTask => Task.CompletedTask;

    public static Task Run(Action? action, CancellationToken token = default)
    {
        if (IsSkipAllThreads)
            return Task.CompletedTask;
        if (!IsMainThreadOnly)
            return Task.Run(action ?? (static () => { }), token);
        try
        {
            action?.Invoke();
            return Task.CompletedTask;
        }
        catch (Exception error)
        {
            return Task.FromException(error);
        }
    }

    public static Task Run(Func<Task> function)
    {
        if (IsSkipAllThreads)
            return Task.CompletedTask;
        if (!IsMainThreadOnly)
            return Task.Run(function);
        try
        {
            return function();
        }
        catch (Exception error)
        {
            return Task.FromException(error);
        }
    }

    public static Task<M> Run<M>(Func<M> function)
    {
        if (IsSkipAllThreads)
            return Task.FromResult(default(M)!);
        if (!IsMainThreadOnly)
            return Task.Run(function);
        try
        {
            return Task.FromResult(function());
        }
        catch (Exception error)
        {
            return Task.FromException<M>(error);
        }
    }

    public static Task<M> Run<M>(Func<Task<M>> function)
    {
        if (IsSkipAllThreads)
            return Task.FromResult(default(M)!);
        if (!IsMainThreadOnly)
            return Task.Run(function);
        try
        {
            return function();
        }
        catch (Exception error)
        {
            return Task.FromException<M>(error);
        }
    }

    public static Task WhenAll(params IEnumerable<Task?> tasks)
    {
        if (IsSkipAllThreads)
            return Task.CompletedTask;
        var present = tasks.OfType<Task>();
        if (!IsMainThreadOnly)
            return Task.WhenAll(present);
        foreach (var task in present)
        {
            if (task.Status == TaskStatus.Created)
                task.RunSynchronously();
            else
                task.GetAwaiter().GetResult();
        }
        return Task.CompletedTask;
    }

    public static Task<M> FromResult<M>(M result) => Task.FromResult(result);

    public static Task Delay(int milliseconds, CancellationToken token = default) => Task.Delay(milliseconds, token);

    /// <summary>Runs the action in the caller's context after a delay in milliseconds. Its error is logged.</summary>
    public static void RunAsync(Action? action, int delay) => _ = RunLater(action, delay);

    static async Task RunLater(Action? action, int delay)
    {
        try
        {
            await Task.Delay(delay);
            action?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
    }
}
