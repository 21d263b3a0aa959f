namespace Tamberlyn.Session;

/// <summary>Token buckets that limit a connection's incoming traffic. They allow bursts, as when a world starts, but not a sustained flood.</summary>
sealed class RateLimiter
{
    const double BytesPerSecond = 6 * 1024 * 1024;
    const double BurstBytes = 32 * 1024 * 1024;

    /// <summary>Relayed messages are forwarded regardless of the receiver's bandwidth, so this rate must fit a slow connection.</summary>
    const double RelayBytesPerSecond = 256 * 1024;
    const double RelayBurstBytes = 6 * 1024 * 1024;

    /// <summary>Fixed cost per message in bytes, since even a tiny message takes processing time.</summary>
    const int MessageCost = 1024;

    /// <summary>The same for the master, who answers all guests: what they ask for together must not delay everything else that it tells them.</summary>
    const int MasterMessageCost = 32;
    const int RelayMessageCost = 256;

    double tokens = BurstBytes;
    double relayTokens = RelayBurstBytes;

    /// <summary>The client is the master of its session: it is slowed down, not disconnected.</summary>
    public bool IsMaster { get; set; }

    public bool IsExceeded => !IsMaster && IsInDebt;

    /// <summary>Nothing more should be handled until the next <see cref="Refill"/>.</summary>
    public bool IsInDebt => tokens <= 0 || relayTokens <= 0;

    public bool TryConsume(int bytes)
    {
        tokens -= bytes;
        return !IsExceeded;
    }

    public bool TryConsumeMessage() => TryConsume(IsMaster ? MasterMessageCost : MessageCost);

    public bool TryConsumeRelay(int bytes)
    {
        relayTokens -= bytes + RelayMessageCost;
        return !IsExceeded;
    }

    /// <summary>True if the bytes can be relayed with half of the burst to spare, for messages that can be refused.</summary>
    public bool CanSpareRelay(int bytes) => relayTokens - bytes > RelayBurstBytes / 2;

    public void Refill(double seconds)
    {
        tokens = Math.Min(tokens + seconds * BytesPerSecond, BurstBytes);
        relayTokens = Math.Min(relayTokens + seconds * RelayBytesPerSecond, RelayBurstBytes);
    }
}
