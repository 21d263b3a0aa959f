namespace Tamberlyn.World;

public static class TickSystemProvider
{
    /// <summary>The scheduler of the current world. Read from any thread.</summary>
    public static ITickSystem? TickSystem { get; internal set; }

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => TickSystem = null;
}
