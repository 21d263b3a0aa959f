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
    public static M Deserialize<M>(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes, writable: false);
        return GetBinaryFormatter().Deserialize<M>(stream);
    }

    /// <summary>Reads a collection without the entries that can't be read. Throws like <see cref="Deserialize{M}(byte[])"/> if none of it can.</summary>
    public static M Deserialize<M>(byte[] bytes, out int skippedCount)
    {
        using var stream = new MemoryStream(bytes, writable: false);
        return GetBinaryFormatter().Deserialize<M>(stream, out skippedCount);
    }
}
