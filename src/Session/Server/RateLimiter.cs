namespace Tamberlyn.Session;

/// <summary>Token buckets that limit a connection's incoming traffic. They allow bursts, as when a world starts, but not a sustained flood.</summary>
sealed class RateLimiter
{
    const double BytesPerSecond = 6 * 1024 * 1024;
    const double BurstBytes = 32 * 1024 * 1024;

    /// <summary>Every peer has to instantiate what is spawned.</summary>
    const double SpawnsPerSecond = 16;
    const double SpawnBurst = 192;

    /// <summary>Fixed cost per message in bytes, since even a tiny message takes processing time.</summary>
    const int MessageCost = 1024;

    double tokens = BurstBytes;
    double spawns = SpawnBurst;

    /// <summary>Nothing more should be handled until the next <see cref="Refill"/>. A master is slowed down, others are disconnected.</summary>
    public bool IsInDebt => tokens <= 0;

    public bool TryConsume(int bytes)
    {
        tokens -= bytes;
        return !IsInDebt;
    }

    public bool TryConsumeMessage() => TryConsume(MessageCost);

    public bool TrySpawn()
    {
        if (spawns < 1)
            return false;
        spawns--;
        return true;
    }

    public void Refill(double seconds)
    {
        tokens = Math.Min(tokens + seconds * BytesPerSecond, BurstBytes);
        spawns = Math.Min(spawns + seconds * SpawnsPerSecond, SpawnBurst);
    }
}
