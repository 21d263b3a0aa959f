namespace Tamberlyn.Engine;

/// <summary>For flows that nobody awaits.</summary>
public static class TaskExtensions
{
    /// <summary>Lets the task run on its own; its error goes to the log instead of being lost.</summary>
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
