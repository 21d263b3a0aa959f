namespace Tamberlyn.Engine;

/// <summary>Objects that wait for the end of their last frame.</summary>
static class DestructionQueue
{
    static readonly List<(EngineObject Target, double At)> waiting = [];
    static readonly Lock locker = new();

    public static void Add(EngineObject target, float delay)
    {
        lock (locker)
            waiting.Add((target, delay > 0 ? Time.NowExact + delay : double.NegativeInfinity));
    }

    /// <summary>Releases all that is due, also what a destroy callback adds.</summary>
    public static void Run()
    {
        while (TakeDue() is { } target)
        {
            if (!target.Exists())
                continue;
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
            waiting.Clear();
    }

    static EngineObject? TakeDue()
    {
        lock (locker)
        {
            for (var i = 0; i < waiting.Count; i++)
            {
                if (waiting[i].At > Time.NowExact)
                    continue;
                var target = waiting[i].Target;
                waiting.RemoveAt(i);
                return target;
            }
            return null;
        }
    }
}
