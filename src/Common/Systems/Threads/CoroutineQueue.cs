using System.Collections;

namespace Tamberlyn.Common;

/// <summary>Runs queued routines one after another on the main thread, at most one start per frame.</summary>
public sealed class CoroutineQueue
{
    public static bool isDebug;

    /// <summary>Set while chunk streaming redraws the chunks around the player. No queued routine starts during that time.</summary>
    public static volatile bool QueueInWork;

    readonly Queue<IEnumerator> _queue = new();
    Component? _owner;
    Routine? processing;

    CoroutineQueue() { }

    public static CoroutineQueue Instance { get; } = new();

    /// <summary>Runs the queue as a routine of the owner. Routines still queued from a previous owner run on the new one.</summary>
    public void Init(Component? owner)
    {
        processing?.Stop();
        _owner = owner;
        processing = owner.OrNull()?.StartRoutine(ProcessQueue());
    }

    /// <summary>Stops the queue and drops the routines that have not started.</summary>
    public void Clear()
    {
        Init(null);
        _queue.Clear();
        QueueInWork = false;
    }

    public void Add(IEnumerator routine)
    {
        Log.D(isDebug, "Add enumerator");
        _queue.Enqueue(routine);
    }

    IEnumerator ProcessQueue()
    {
        Log.D(isDebug, "ProcessQueue");
        while (true)
        {
            if (!QueueInWork && _queue.TryDequeue(out var next))
                yield return Start(next);
            yield return null;
        }
    }

    /// <summary>A routine that throws before its first yield must not stop the queue.</summary>
    Routine? Start(IEnumerator next)
    {
        try
        {
            return _owner!.StartRoutine(next);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return null;
        }
    }
}
