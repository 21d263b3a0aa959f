namespace Tamberlyn.Session;

/// <summary>Bytes received and sent, including UDP and IP headers.</summary>
readonly record struct TrafficStats(long BytesIn, long BytesOut)
{
    public const int HeaderSize = 28;

    public static TrafficStats operator -(TrafficStats a, TrafficStats b) => new(a.BytesIn - b.BytesIn, a.BytesOut - b.BytesOut);
}
