/*
 * Splits a multicast delegate into its single handlers and calls them one after another on the
 * calling thread, each inside its own try block. The overloads of Raise differ only in argument
 * count and share InvokeGuarded, so no handler's exception reaches the code that raises the event.
 */
namespace Tamberlyn.Engine;

/// <summary>Raises an event so that a subscriber's exception is logged and the remaining subscribers still run.</summary>
public static class SafeEvent
{
    public static void Raise(Action? handlers)
    {
        // A null delegate, as in an event without subscribers, enumerates as empty, so callers
        // need no null check.
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeGuarded(static call => call(), handler);
    }

    public static void Raise<T>(Action<T>? handlers, T argument)
    {
        // The tuple carries handler and argument into a static lambda, which captures nothing and
        // so needs no closure per call.
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeGuarded(static call => call.handler(call.argument), (handler, argument));
    }

    public static void Raise<T1, T2>(Action<T1, T2>? handlers, T1 first, T2 second)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeGuarded(static call => call.handler(call.first, call.second), (handler, first, second));
    }

    public static void Raise<T1, T2, T3>(Action<T1, T2, T3>? handlers, T1 first, T2 second, T3 third)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            InvokeGuarded(static call => call.handler(call.first, call.second, call.third), (handler, first, second, third));
    }

    static void InvokeGuarded<T>(Action<T> call, T value)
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
