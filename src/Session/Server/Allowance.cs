namespace Tamberlyn.Session;

/// <summary>How much work a connection may cause. Bursts are normal, as when a world starts; going on like that is not.</summary>
sealed class Allowance
{
    const double PerSecond = 6 * 1024 * 1024;
    const double Most = 32 * 1024 * 1024;

    /// <summary>However small it is, a message is work for this server and for those who get it.</summary>
    const int PerMessage = 1024;

    double left = Most;

    public bool IsSpent => left <= 0;

    public bool Take(int bytes)
    {
        left -= bytes;
        return !IsSpent;
    }

    public bool TakeMessage() => Take(PerMessage);

    public void Refill(double seconds) => left = Math.Min(left + seconds * PerSecond, Most);
}
