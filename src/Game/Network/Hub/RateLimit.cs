namespace Tamberlyn.Game;

/// <summary>Counts events within windows of one second, or of another length.</summary>
sealed class RateLimit(float windowSeconds = 1)
{
    float windowEnd;
    int count;

    /// <summary>Counts the events also if they exceed the limit.</summary>
    public bool TryTake(int maxPerWindow, int events = 1)
    {
        if (Time.Now >= windowEnd)
            (windowEnd, count) = (Time.Now + windowSeconds, 0);
        count += events;
        return count <= maxPerWindow;
    }
}
