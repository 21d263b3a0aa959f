using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>A coroutine owned by a component. Yield it to wait for it; see <see cref="Wait"/> for what else can be yielded.</summary>
public sealed class Routine
{
    static readonly List<Routine> running = [];
    readonly Stack<IEnumerator> steps = new();
    readonly Component owner;
    object? waitingFor;
    double resumeTime;
    int yieldFrame;
    bool resuming;

    Routine(Component owner, IEnumerator first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    /// <summary>True once it has completed, thrown or been stopped.</summary>
    public bool IsDone { get; private set; }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        owner.Routines?.Remove(this);
        // A routine that stops itself still finishes its current step; its finally blocks run when that step ends.
        if (!resuming)
            Dispose();
    }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        (owner.Routines ??= []).Add(routine);
        running.Add(routine);
        routine.Resume();
        return routine;
    }

    /// <summary>Resumes the routines that are due. Routines started during this call are not visited until the next frame.</summary>
    internal static void ResumeDue() => Run(endOfFrame: false);

    internal static void ResumeEndOfFrame() => Run(endOfFrame: true);

    internal static void Clear() => running.Clear();

    static void Run(bool endOfFrame)
    {
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
        {
            var routine = running[i];
            if (routine.IsDone || routine.WaitsForEndOfFrame != endOfFrame)
                continue;
            try
            {
                if (endOfFrame || routine.IsDue())
                    routine.Resume();
            }
            catch (Exception error)
            {
                Log.Exception(error);
                routine.Stop();
            }
        }
        if (endOfFrame)
            running.RemoveAll(static routine => routine.IsDone);
    }

    bool WaitsForEndOfFrame => waitingFor is Wait { IsEndOfFrame: true };

    bool IsDue() => waitingFor switch
    {
        Wait { Condition: { } condition } => condition(),
        Wait { IsUnscaled: true } => yieldFrame != Time.Frame && Time.UnscaledNowExact >= resumeTime,
        Wait => yieldFrame != Time.Frame && Time.NowExact >= resumeTime,
        Routine other => other.IsDone,
        Task task => IsFinished(task),
        SceneLoad load => load.IsDone,
        _ => yieldFrame != Time.Frame,
    };

    /// <summary>Rethrows the exception of a faulted task, as an await would.</summary>
    static bool IsFinished(Task task)
    {
        if (task.IsFaulted)
            task.GetAwaiter().GetResult();
        return task.IsCompleted;
    }

    void Resume()
    {
        resuming = true;
        try
        {
            while (!IsDone && steps.TryPeek(out var current))
            {
                if (!current.MoveNext())
                {
                    steps.Pop();
                    (current as IDisposable)?.Dispose();
                    continue;
                }
                if (current.Current is IEnumerator inner)
                {
                    steps.Push(inner);
                    continue;
                }
                WaitFor(current.Current);
                if (waitingFor is Routine or Task or SceneLoad && IsDue())
                    continue;
                return;
            }
            Stop();
        }
        catch
        {
            Stop();
            throw;
        }
        finally
        {
            resuming = false;
            if (IsDone)
                Dispose();
        }
    }

    void WaitFor(object? target)
    {
        waitingFor = target;
        yieldFrame = Time.Frame;
        if (target is Wait wait)
            resumeTime = (wait.IsUnscaled ? Time.UnscaledNowExact : Time.NowExact) + wait.DurationSeconds;
    }

    void Dispose()
    {
        while (steps.TryPop(out var step))
        {
            try
            {
                (step as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                // An exception in the routine's finally block must not reach the code that stopped it.
                Log.Exception(error);
            }
        }
    }
}
