namespace Tamberlyn.Common.Tests;

/// <summary>Serialized records that the game itself does not write.</summary>
public static class ForgedRecord
{
    const byte Null = 10;
    const byte ManyNulls = 14;

    /// <summary>Serializes without the check that the result can be read.</summary>
    public static byte[] Create(object graph)
    {
        using var stream = new MemoryStream();
        new ObjectWriter(graph).WriteTo(stream);
        return stream.ToArray();
    }

    /// <summary>Replaces the null elements of an array by one record with their number, so that a few bytes declare any length.</summary>
    public static byte[] PackNulls(byte[] record, int count)
    {
        var start = record.AsSpan().IndexOf(Enumerable.Repeat(Null, count).ToArray());
        return [.. record[..start], ManyNulls, .. BitConverter.GetBytes(count), .. record[(start + count)..]];
    }
}
