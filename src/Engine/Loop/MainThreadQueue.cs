using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>Runs actions posted from any thread on the main thread, early in the next frame. Actions posted by those actions run in the same frame.</summary>
public static class MainThreadQueue
{
    static readonly ConcurrentQueue<Action> actions = new();

    public static void Post(Action action) => actions.Enqueue(action);

    internal static void RunAll()
    {
        while (actions.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    internal static void Clear() => actions.Clear();
}
