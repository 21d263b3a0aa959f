namespace Tamberlyn.Session;

/// <summary>
/// Counts one sender's remote calls against the <see cref="Rate"/> of each. The server ignores a guest's excess, so that all peers agree on which calls
/// counted; peers check again with some <paramref name="slack"/>, since the server may belong to a hostile host.
/// </summary>
sealed class CallRateLimiter(double slack = 1)
{
    /// <summary>A sender may save up this many seconds' worth: after a lost connection, calls arrive all at once.</summary>
    public const double BurstSeconds = 10;

    readonly Dictionary<uint, (double Tokens, double Time)> buckets = [];

    /// <summary>The highest share of any burst that has been used, and the call that used it.</summary>
    public (double Share, uint Call) Peak { get; private set; }

    /// <param name="call">The call's id.</param>
    /// <param name="rate">Its limit.</param>
    /// <param name="now">In seconds.</param>
    /// <param name="delay">For how long the receiver has not processed messages, in seconds. Those of this time arrive together.</param>
    public bool TryTake(uint call, Rate rate, double now, double delay = 0)
    {
        var perSecond = (double)rate * slack;
        var capacity = perSecond * (BurstSeconds + delay);
        var tokens = buckets.TryGetValue(call, out var bucket) ? Math.Min(bucket.Tokens + (now - bucket.Time) * perSecond, capacity) : capacity;
        var isAllowed = tokens >= 1;
        buckets[call] = (isAllowed ? tokens - 1 : tokens, now);
        if (1 - (tokens - 1) / capacity is var share && share > Peak.Share)
            Peak = (share, call);
        return isAllowed;
    }
}
