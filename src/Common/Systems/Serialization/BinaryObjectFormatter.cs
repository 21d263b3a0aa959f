using System.Runtime.Serialization;

namespace Tamberlyn.Common;

/// <summary>
/// Reads and writes one object graph in the .NET remoting binary format. Records are classes marked <c>[Serializable]</c>;
/// their fields, in the order of their declaration, are the stored members.
/// </summary>
public sealed class BinaryObjectFormatter
{
    /// <exception cref="NotSupportedException">The graph holds something that could not be read back.</exception>
    public void Serialize(Stream stream, object graph)
    {
        var writer = new ObjectWriter(graph);
        if (writer.MayExceedLimits)
            CheckReadable(writer, graph.GetType());
        writer.WriteTo(stream);
    }

    /// <summary>Reads up to the graph's end marker and leaves the rest of the stream unread.</summary>
    /// <exception cref="SerializationException">The data is malformed in any way, or holds another type.</exception>
    public M Deserialize<M>(Stream stream)
    {
        var start = stream.Position;
        var data = new byte[stream.Length - start];
        stream.ReadExactly(data);
        var result = (M)Deserialize(data, typeof(M), skipsUnreadable: false, out var reader);
        stream.Position = start + reader.Length;
        return result;
    }

    /// <summary>The same for data in memory. The reader tells how much of it has been read.</summary>
    internal static object Deserialize(ReadOnlyMemory<byte> data, Type type, bool skipsUnreadable, out ObjectReader reader)
    {
        try
        {
            reader = new ObjectReader(data, skipsUnreadable);
            return reader.ReadRoot(type);
        }
        catch (Exception error) when (error is not (SerializationException or OutOfMemoryException))
        {
            throw new SerializationException($"Can't deserialize a {type.Name}: {error.Message}", error);
        }
    }

    static void CheckReadable(ObjectWriter writer, Type type)
    {
        using var copy = new MemoryStream();
        writer.WriteTo(copy);
        try
        {
            Deserialize(copy.GetBuffer().AsMemory(0, (int)copy.Length), type, skipsUnreadable: false, out _);
        }
        catch (SerializationException error)
        {
            throw new NotSupportedException($"The serialized {type.Name} could not be read back: {error.Message}", error);
        }
    }
}
