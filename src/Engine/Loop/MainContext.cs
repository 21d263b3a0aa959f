using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>
/// Brings awaits that began on the main thread back to it, once a frame. Each pump runs only what was queued before it began,
/// so that loops which poll every millisecond take one turn a frame.
/// </summary>
public sealed class MainContext : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> waiting = new();
    readonly Thread thread = Thread.CurrentThread;

    internal static MainContext? Instance { get; private set; }

    public static bool IsMainThread => Instance is null || Instance.thread == Thread.CurrentThread;

    /// <summary>Makes the calling thread the main thread.</summary>
    public static void Install() => SetSynchronizationContext(Instance = new MainContext());

    public override void Post(SendOrPostCallback callback, object? state) => waiting.Enqueue((callback, state));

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
    /// Makes awaits of this thread come back here again. A test runner puts its own context in between and would wait for all of them
    /// after the test's last frame.
    /// </summary>
    internal void Enter()
    {
        if (Current != this)
            SetSynchronizationContext(this);
    }

    internal void Pump()
    {
        for (var left = waiting.Count; left > 0 && waiting.TryDequeue(out var next); left--)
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
