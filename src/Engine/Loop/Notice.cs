/*
 * Each Raise overload walks the delegate's invocation list and passes every subscriber to Guard,
 * which catches and logs what it throws. Subscribers run one after another on the calling thread.
 * A null delegate, meaning an event without subscribers, enumerates as empty, so callers need no
 * null check.
 */
namespace Tamberlyn.Engine;

/// <summary>Raises an event so that a subscriber's exception is logged and the remaining subscribers still run.</summary>
public static class Notice
{
    public static void Raise(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(static call => call(), listener);
    }

    public static void Raise<T>(Action<T>? listeners, T news)
    {
        // The listener and its argument travel as a tuple, so the static lambda captures nothing
        // and needs no closure per call.
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(static call => call.listener(call.news), (listener, news));
    }

    public static void Raise<T1, T2>(Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(static call => call.listener(call.first, call.second), (listener, first, second));
    }

    public static void Raise<T1, T2, T3>(Action<T1, T2, T3>? listeners, T1 first, T2 second, T3 third)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard(static call => call.listener(call.first, call.second, call.third), (listener, first, second, third));
    }

    static void Guard<T>(Action<T> call, T value)
    {
        try
        {
            call(value);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
