namespace Tamberlyn.Engine;

public static class TaskExtensions
{
    /// <summary>Fire and forget: logs the task's exception, which would otherwise be lost. Cancellation is ignored.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    static async Task Watch(Task task)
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
