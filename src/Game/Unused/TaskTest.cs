/*
 * Starts two chained async methods from OnCreate on a thread-pool worker and logs their stages,
 * while isDebug decides whether the creating thread also waits for the result.
 */
#pragma warning disable RS0030 // A demonstration of waiting on workers.

namespace Tamberlyn.Game;

/// <summary>Checks that a chain of async tasks returns its result on this machine.</summary>
public sealed class TaskTest : Component
{
    public static bool isDebug;

    protected override void OnCreate()
    {
        Log.D(isDebug, "");
        var task = Task.Run(AsyncTask1);
        // When set, this blocks the calling thread for about a second, until the worker has slept
        // and returned 1000.
        if (isDebug)
            Log.D($"Result {task.GetAwaiter().GetResult()}");
    }

    static async Task<int> AsyncTask1()
    {
        Log.Info("TaskAsync1 Start");
        var result = await AsyncTask2();
        Log.Info("TaskAsync1 Complete");
        return result;
    }

    static Task<int> AsyncTask2()
    {
        Log.Info("TaskAsync2 Start");
        Thread.Sleep(1000);
        Log.Info("TaskAsync2 Complete");
        return Task.FromResult(1000);
    }
}
