using System.Net;

namespace Tamberlyn.Session;

/// <summary>Limits how often each address may do something, or how many bytes it may send: <paramref name="burst"/> at once, and then at a steady rate.</summary>
sealed class AddressRateLimiter(double seconds, double burst)
{
    /// <summary>The server time at which each address has its full burst again.</summary>
    readonly Dictionary<IPAddress, double> restoredTimes = [];

    public bool TryTake(IPAddress address, double now, int count = 1)
    {
        if (!CanTake(address, now, count))
            return false;
        Take(address, now, count);
        return true;
    }

    /// <summary>Takes more than there is, if need be.</summary>
    public void Take(IPAddress address, double now, int count) => restoredTimes[address] = Math.Max(restoredTimes.GetValueOrDefault(address), now) + seconds * count;

    /// <summary>Whether this would fit. More than the whole burst does once that is there again.</summary>
    public bool CanTake(IPAddress address, double now, int count) => Math.Max(restoredTimes.GetValueOrDefault(address), now) + seconds * Math.Min(count, burst) <= now + seconds * burst;

    public void Refund(IPAddress address)
    {
        if (restoredTimes.TryGetValue(address, out var restoredTime))
            restoredTimes[address] = restoredTime - seconds;
    }

    /// <summary>Forgets the addresses that have their full burst again.</summary>
    public void Update(double now)
    {
        foreach (var (address, restoredTime) in restoredTimes)
            if (restoredTime < now)
                restoredTimes.Remove(address);
    }
}
