namespace Tamberlyn.Engine;

/// <summary>
/// An event raised by a control. Listeners run in the order they were added and may remove themselves or others while running.
/// An exception in one is logged and doesn't stop the rest.
/// </summary>
public sealed class UiEvent
{
    readonly ListenerList<Action> listeners = new();

    public void AddListener(Action listener) => listeners.Add(listener);

    /// <summary>Removing one that was never added is harmless.</summary>
    public void RemoveListener(Action listener) => listeners.Remove(listener);

    public void RemoveAllListeners() => listeners.Clear();

    public void Invoke() => listeners.Run(static (listener, _) => listener(), 0);
}

/// <summary>A <see cref="UiEvent"/> with an argument.</summary>
public sealed class UiEvent<T>
{
    readonly ListenerList<Action<T>> listeners = new();

    public void AddListener(Action<T> listener) => listeners.Add(listener);

    public void Invoke(T value) => listeners.Run(static (listener, value) => listener(value), value);
}

sealed class ListenerList<TListener> where TListener : Delegate
{
    // Copy-on-write, so that an invocation in progress keeps its snapshot.
    TListener[] all = [];

    public void Add(TListener listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        all = [.. all, listener];
    }

    public void Remove(TListener listener)
    {
        var index = Array.IndexOf(all, listener);
        if (index >= 0)
            all = [.. all[..index], .. all[(index + 1)..]];
    }

    public void Clear() => all = [];

    public void Run<T>(Action<TListener, T> call, T value)
    {
        foreach (var listener in all)
        {
            try
            {
                call(listener, value);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
