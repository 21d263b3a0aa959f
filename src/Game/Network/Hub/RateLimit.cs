namespace Tamberlyn.Game;

/// <summary>Counts events within windows of one second, or of another length.</summary>
sealed class RateLimit(float windowSeconds = 1)
{
    float windowEnd;

    /// <summary>All events of the current window, also those that exceeded the limit.</summary>
    public int Count { get; private set; }

    /// <summary>Whether the next event begins a new window.</summary>
    public bool IsWindowOver => Time.Now >= windowEnd;

    public bool TryTake(int maxPerWindow, int events = 1)
    {
        if (IsWindowOver)
            (windowEnd, Count) = (Time.Now + windowSeconds, 0);
        Count += events;
        return Count <= maxPerWindow;
    }
}
