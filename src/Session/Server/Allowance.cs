namespace Tamberlyn.Session;

/// <summary>How much work a connection may cause. Bursts are normal, as when a world starts; going on like that is not.</summary>
sealed class Allowance
{
    const double PerSecond = 6 * 1024 * 1024;
    const double Most = 32 * 1024 * 1024;

    /// <summary>What goes to other players at once, whether or not their lines can take it, has to fit into a slow one.</summary>
    const double ForOthersPerSecond = 256 * 1024;
    const double MostForOthers = 6 * 1024 * 1024;

    /// <summary>However small it is, a message is work for this server and for those who get it.</summary>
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
