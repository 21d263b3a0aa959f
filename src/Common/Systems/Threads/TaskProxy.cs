namespace Tamberlyn.Common;

/// <summary>
/// Starts all background work. For debugging, two flags make that work run inline or skip it.
/// </summary>
public static partial class TaskProxy
{
    /// <summary>If set, no work runs; callers get completed tasks with default results.</summary>
    public static bool IsSkipAllThreads;

    /// <summary>If set, work runs synchronously on the calling thread.</summary>
    public static bool IsMainThreadOnly;

    // World tasks block pool threads while they wait for each other on semaphores, and the pool only adds one or two threads
    // per second. Raising the minimum avoids that starvation. It is cheap: blocked threads use no CPU, and the pool doesn't
    // grow to the minimum for purely CPU-bound work.
    static TaskProxy()
    {
        ThreadPool.GetMinThreads(out var workers, out var ports);
        ThreadPool.SetMinThreads(Math.Max(workers, 256), ports);
    }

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
}
