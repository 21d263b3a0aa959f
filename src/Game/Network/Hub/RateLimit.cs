namespace Tamberlyn.Game;

/// <summary>Counts events within windows of one second.</summary>
sealed class RateLimit
{
    float windowEnd;
    int count;

    public bool TryTake(int maxPerSecond)
    {
        if (Time.Now >= windowEnd)
            (windowEnd, count) = (Time.Now + 1, 0);
        return ++count <= maxPerSecond;
    }
}
