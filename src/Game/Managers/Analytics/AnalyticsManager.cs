namespace Tamberlyn.Game;

/// <summary>Analytics of the start-up and the scenes.</summary>
public static class AnalyticsManager
{
    public static bool IsInitialized { get; internal set; }
}
