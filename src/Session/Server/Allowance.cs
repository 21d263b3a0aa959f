namespace Tamberlyn.Session;

/// <summary>Token buckets that limit a connection's incoming traffic. They allow bursts, as when a world starts, but not a sustained flood.</summary>
sealed class Allowance
{
    const double PerSecond = 6 * 1024 * 1024;
    const double Most = 32 * 1024 * 1024;

    /// <summary>Relayed messages are forwarded regardless of the receiver's bandwidth, so this rate must fit a slow connection.</summary>
    const double ForOthersPerSecond = 256 * 1024;
    const double MostForOthers = 6 * 1024 * 1024;

    /// <summary>Fixed cost per message in bytes, since even a tiny message takes processing time.</summary>
    const int PerMessage = 1024;
    const int PerMessageForOthers = 256;

    double left = Most;
    double leftForOthers = MostForOthers;

    public bool IsSpent => left <= 0 || leftForOthers <= 0;

    public bool Take(int bytes)
    {
        left -= bytes;
        return !IsSpent;
    }

    public bool TakeMessage() => Take(PerMessage);

    public bool TakeForOthers(int bytes)
    {
        leftForOthers -= bytes + PerMessageForOthers;
        return !IsSpent;
    }

    public void Refill(double seconds)
    {
        left = Math.Min(left + seconds * PerSecond, Most);
        leftForOthers = Math.Min(leftForOthers + seconds * ForOthersPerSecond, MostForOthers);
    }
}
