/*
 * Runs asynchronous functions, waits for groups of tasks and schedules delayed actions. Run and
 * WhenAll test IsSkipAllThreads before IsMainThreadOnly, so skipping wins if both are set. Delay
 * and RunAsync ignore both flags.
 */
namespace Tamberlyn.Common;

public static partial class TaskProxy
{
    public static Task CompletedTask => Task.CompletedTask;

    public static Task<M> Run<M>(Func<Task<M>> function)
    {
        if (IsSkipAllThreads)
            return Task.FromResult(default(M)!);
        if (!IsMainThreadOnly)
            return Task.Run(function);
        try
        {
            // The catch sees only exceptions thrown before the function returns its task; later
            // failures are carried by that task.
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
        // OfType drops the null entries, which Task.WhenAll would reject.
        var present = tasks.OfType<Task>();
        if (!IsMainThreadOnly)
            return Task.WhenAll(present);
        foreach (var task in present)
        {
            // A task that was never started would make GetResult wait forever, so it is run here
            // on the calling thread.
            if (task.Status == TaskStatus.Created)
                task.RunSynchronously();
            else
                task.GetAwaiter().GetResult();
        }
        return Task.CompletedTask;
    }

    public static Task<M> FromResult<M>(M result) => Task.FromResult(result);

    public static Task Delay(int milliseconds, CancellationToken token = default) => Task.Delay(milliseconds, token);

    /// <summary>Runs the action in the caller's synchronization context after a delay in milliseconds. Exceptions are logged.</summary>
    public static void RunAsync(Action? action, int delay) => _ = RunLater(action, delay);

    static async Task RunLater(Action? action, int delay)
    {
        // RunAsync discards the task, so an exception not caught here would go unnoticed.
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
