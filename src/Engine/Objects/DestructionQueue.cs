namespace Tamberlyn.Engine;

/// <summary>Objects to be destroyed at the end of the frame or after a delay.</summary>
static class DestructionQueue
{
    static readonly Queue<EngineObject> due = [];
    static readonly List<(EngineObject Target, double At)> delayed = [];
    static readonly Lock locker = new();

    public static void Add(EngineObject target, float delay)
    {
        lock (locker)
        {
            if (delay > 0)
                delayed.Add((target, Time.NowExact + delay));
            else
                due.Enqueue(target);
        }
    }

    /// <summary>Destroys all objects that are due, including those queued by OnDestroy callbacks.</summary>
    public static void Run()
    {
        lock (locker)
            delayed.RemoveAll(QueueIfDue);
        while (Take() is { } target)
        {
            try
            {
                target.Finish();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    public static void Clear()
    {
        lock (locker)
        {
            due.Clear();
            delayed.Clear();
        }
    }

    static bool QueueIfDue((EngineObject Target, double At) entry)
    {
        if (entry.At > Time.NowExact)
            return false;
        due.Enqueue(entry.Target);
        return true;
    }

    static EngineObject? Take()
    {
        lock (locker)
            return due.TryDequeue(out var target) ? target : null;
    }
}
