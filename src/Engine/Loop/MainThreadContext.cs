using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>
/// Resumes awaits that started on the main thread there, once per frame. A frame runs only the continuations that were already queued,
/// so a polling loop makes at most one iteration per frame.
/// </summary>
public sealed class MainThreadContext : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> continuations = new();
    readonly Thread thread = Thread.CurrentThread;

    internal static MainThreadContext? Instance { get; private set; }

    public static bool IsMainThread => Instance is null || Instance.thread == Thread.CurrentThread;

    /// <summary>Makes the calling thread the main thread.</summary>
    public static void Install() => SetSynchronizationContext(Instance = new MainThreadContext());

    public override void Post(SendOrPostCallback callback, object? state) => continuations.Enqueue((callback, state));

    public override void Send(SendOrPostCallback callback, object? state)
    {
        if (Thread.CurrentThread == thread)
        {
            callback(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        Post(_ =>
        {
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                failure = error;
            }
            done.Set();
        }, null);
        done.Wait();
        if (failure is not null)
            throw new InvalidOperationException("A call to the main thread failed", failure);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>
    /// Reinstalls this context on the calling thread. The test runner installs its own, which would wait for every pending await
    /// after a test's last frame.
    /// </summary>
    internal void MakeCurrent()
    {
        if (Current != this)
            SetSynchronizationContext(this);
    }

    internal void RunContinuations()
    {
        for (var remaining = continuations.Count; remaining > 0 && continuations.TryDequeue(out var next); remaining--)
        {
            try
            {
                next.Callback(next.State);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
