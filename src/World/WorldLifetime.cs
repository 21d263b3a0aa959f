namespace Tamberlyn.World;

/// <summary>
/// The single point at which a world begins and ends. Every class with static state that belongs to a world resets it in a handler of
/// <see cref="Ended"/>, subscribed next to the fields:
/// <code>
/// [ModuleInitializer]
/// internal static void ResetFogOnWorldEnd() => WorldLifetime.Ended += static () => fogMultiplier = 1;
/// </code>
/// </summary>
public static class WorldLifetime
{
    /// <summary>
    /// Raised on the main thread after the world's worker tasks have stopped. Handlers run in no defined order, so each resets only its own
    /// state, and must cope with a world that never finished loading.
    /// </summary>
    public static event Action? Ended;

    public static bool IsRunning { get; private set; }

    /// <summary>Ends the previous world first if it is still running.</summary>
    public static void Begin()
    {
        End();
        IsRunning = true;
    }

    /// <summary>Does nothing when no world is running.</summary>
    public static void End()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        WorldWork.CancelAndReset();
        SafeEvent.Raise(Ended);
    }
}
