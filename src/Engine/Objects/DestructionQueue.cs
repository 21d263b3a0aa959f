/*
 * Collects objects to destroy and destroys them when DestroyDue is called. Add puts a target in
 * the due queue, or in the delayed list with its due time; DestroyDue first moves expired entries
 * to the queue, then empties it. The lock guards both collections but is not held while an object
 * is destroyed.
 */
namespace Tamberlyn.Engine;

/// <summary>Objects to be destroyed at the end of the frame or after a delay.</summary>
static class DestructionQueue
{
    static readonly Queue<EngineObject> due = [];
    static readonly List<(EngineObject Target, double DueTime)> delayed = [];
    static readonly Lock locker = new();

    public static void Add(EngineObject target, float delaySeconds)
    {
        lock (locker)
        {
            if (delaySeconds > 0)
                delayed.Add((target, Time.NowExact + delaySeconds));
            else
                due.Enqueue(target);
        }
    }

    /// <summary>Destroys all objects that are due, including those queued by OnDestroy callbacks.</summary>
    public static void DestroyDue()
    {
        lock (locker)
            delayed.RemoveAll(QueueIfDue);
        // Takes one target at a time, so those queued by a callback are still handled in this
        // call.
        while (Dequeue() is { } target)
        {
            try
            {
                target.CompleteDestruction();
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

    static bool QueueIfDue((EngineObject Target, double DueTime) entry)
    {
        // With a delay of 2 added at time 10, the entry stays at 11.9 and is queued from 12 on.
        if (entry.DueTime > Time.NowExact)
            return false;
        due.Enqueue(entry.Target);
        return true;
    }

    static EngineObject? Dequeue()
    {
        lock (locker)
            return due.TryDequeue(out var target) ? target : null;
    }
}
