using System.Diagnostics;
using System.Net;

namespace Tamberlyn.Session;

/// <summary>Limits how often each address may do something, or how many bytes it may send: <paramref name="burst"/> at once, and then at a steady rate.</summary>
sealed class AddressRateLimiter(double seconds, double burst)
{
    /// <summary>When each address has its full burst again.</summary>
    readonly Dictionary<IPAddress, double> restoredTimes = [];

    /// <summary>Beyond this number, those that have their full burst again are forgotten.</summary>
    int maxAddresses = 100;

    static double Now => Stopwatch.GetElapsedTime(0).TotalSeconds;

    public bool TryTake(IPAddress address, int count = 1)
    {
        if (!CanTake(address, count))
            return false;
        Take(address, count);
        return true;
    }

    /// <summary>Takes more than there is, if need be.</summary>
    public void Take(IPAddress address, int count)
    {
        restoredTimes[address] = Math.Max(restoredTimes.GetValueOrDefault(address), Now) + seconds * count;
        if (restoredTimes.Count <= maxAddresses)
            return;
        foreach (var (other, restoredTime) in restoredTimes)
            if (restoredTime < Now)
                restoredTimes.Remove(other);
        maxAddresses = 100 + 2 * restoredTimes.Count;
    }

    /// <summary>Whether this would fit. More than the whole burst does once that is there again.</summary>
    public bool CanTake(IPAddress address, int count) => restoredTimes.GetValueOrDefault(address) - Now <= seconds * Math.Max(burst - count, 0);

    public void Refund(IPAddress address)
    {
        if (restoredTimes.TryGetValue(address, out var restoredTime))
            restoredTimes[address] = restoredTime - seconds;
    }
}
