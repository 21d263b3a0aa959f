namespace Tamberlyn.Common;

/// <summary>
/// Serializes records for save files and network payloads. Safe for untrusted data: deserializing only creates the type that the caller
/// requests, the declared types of its members, and their serializable subclasses.
/// </summary>
public static partial class BinarySerializer
{
    public static BinaryObjectFormatter GetBinaryFormatter() => new();

    public static byte[] Serialize(object graph)
    {
        using var stream = new MemoryStream();
        GetBinaryFormatter().Serialize(stream, graph);
        return stream.ToArray();
    }

    /// <summary>Throws <see cref="System.Runtime.Serialization.SerializationException"/> if the data is corrupt or holds another type.</summary>
    public static M Deserialize<M>(byte[] bytes) => (M)BinaryObjectFormatter.Deserialize(bytes, typeof(M), skipsUnreadable: false, out _);

    /// <summary>Reads a collection without the entries that can't be read. Throws like <see cref="Deserialize{M}(byte[])"/> if none of it can.</summary>
    public static M Deserialize<M>(byte[] bytes, out int skippedCount)
    {
        var result = (M)BinaryObjectFormatter.Deserialize(bytes, typeof(M), skipsUnreadable: true, out var reader);
        skippedCount = reader.SkippedCount;
        return result;
    }
}
