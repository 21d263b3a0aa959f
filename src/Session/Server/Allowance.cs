namespace Tamberlyn.Session;

/// <summary>How much work a connection may cause. Bursts are normal, as when a world starts; going on like that is not.</summary>
sealed class Allowance
{
    const double PerSecond = 6 * 1024 * 1024;
    const double Most = 32 * 1024 * 1024;

    /// <summary>A packet costs more than its bytes.</summary>
    const int PerPacket = 256;

    double left = Most;

    public bool Take(int bytes)
    {
        left -= bytes + PerPacket;
        return left > 0;
    }

    public void Refill(double seconds) => left = Math.Min(left + seconds * PerSecond, Most);
}
