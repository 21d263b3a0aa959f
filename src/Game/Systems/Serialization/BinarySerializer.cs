namespace Tamberlyn.Game;

/// <summary>
/// Turns records into the bytes of save files and network payloads and back. Only the type that the caller names, with what its members
/// declare, can come out of foreign bytes.
/// </summary>
public static class BinarySerializer
{
    public static BinaryObjectFormatter GetBinaryFormatter() => new();

    public static byte[] Serialize(object graph)
    {
        using var stream = new MemoryStream();
        GetBinaryFormatter().Serialize(stream, graph);
        return stream.ToArray();
    }

    /// <summary>Bytes that are damaged or hold another type raise an error.</summary>
    public static M Deserialize<M>(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes, writable: false);
        return GetBinaryFormatter().Deserialize<M>(stream);
    }

    /// <summary>The bytes in the form in which remote calls carry them: one object each.</summary>
    public static object[] Save(object graph) => ByteArrayToObjectArray(Serialize(graph));

    /// <summary>The opposite of <see cref="Save"/>; an empty array is nothing.</summary>
    public static M? Load<M>(object[] data) => data.Length == 0 ? default : Deserialize<M>(ObjectArrayToByteArray(data));

    public static object[] ByteArrayToObjectArray(byte[] bytes) => Array.ConvertAll(bytes, static value => (object)value);

    public static byte[] ObjectArrayToByteArray(object[] objects) => Array.ConvertAll(objects, static value => (byte)value);
}
