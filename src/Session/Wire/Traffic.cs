namespace Tamberlyn.Session;

/// <summary>Bytes on the line, with the headers of UDP and IP.</summary>
readonly record struct Traffic(long BytesIn, long BytesOut)
{
    public const int HeaderSize = 28;

    public static Traffic operator -(Traffic a, Traffic b) => new(a.BytesIn - b.BytesIn, a.BytesOut - b.BytesOut);
}
