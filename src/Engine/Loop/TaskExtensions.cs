namespace Tamberlyn.Engine;

public static class TaskExtensions
{
    /// <summary>Fire and forget: logs the task's exception, which would otherwise be lost. Cancellation is ignored.</summary>
    public static void Forget(this Task task) => _ = LogFailure(task);

    static async Task LogFailure(Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
