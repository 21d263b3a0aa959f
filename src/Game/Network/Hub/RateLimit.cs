namespace Tamberlyn.Game;

/// <summary>Counts events within windows of one second, or of another length.</summary>
sealed class RateLimit(float windowSeconds = 1)
{
    float windowEnd;
    int count;

    public bool TryTake(int maxPerWindow)
    {
        if (Time.Now >= windowEnd)
            (windowEnd, count) = (Time.Now + windowSeconds, 0);
        return ++count <= maxPerWindow;
    }
}
