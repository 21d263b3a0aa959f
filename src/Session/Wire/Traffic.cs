namespace Tamberlyn.Session;

/// <summary>Bytes received and sent, including UDP and IP headers.</summary>
readonly record struct Traffic(long BytesIn, long BytesOut)
{
    public const int HeaderSize = 28;

    public static Traffic operator -(Traffic a, Traffic b) => new(a.BytesIn - b.BytesIn, a.BytesOut - b.BytesOut);
}
