using System.Formats.Nrbf;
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
    public M Deserialize<M>(Stream stream) => (M)Deserialize(stream, typeof(M), skipsUnreadable: false, out _);

    /// <summary>Like <see cref="Deserialize{M}(Stream)"/>, but leaves out the entries of the root, a collection, that can't be read.</summary>
    public M Deserialize<M>(Stream stream, out int skippedCount) => (M)Deserialize(stream, typeof(M), skipsUnreadable: true, out skippedCount);

    static void CheckReadable(ObjectWriter writer, Type type)
    {
        using var copy = new MemoryStream();
        writer.WriteTo(copy);
        copy.Position = 0;
        try
        {
            Deserialize(copy, type, skipsUnreadable: false, out _);
        }
        catch (SerializationException error)
        {
            throw new NotSupportedException($"The serialized {type.Name} could not be read back: {error.Message}", error);
        }
    }

    static object Deserialize(Stream stream, Type type, bool skipsUnreadable, out int skippedCount)
    {
        try
        {
            var start = stream.Position;
            var root = NrbfDecoder.Decode(stream, leaveOpen: true);
            var reader = new ObjectReader(stream.Position - start, skipsUnreadable);
            var result = reader.Read(root, type)!;
            skippedCount = reader.SkippedCount;
            return result;
        }
        catch (Exception error) when (error is not (SerializationException or OutOfMemoryException))
        {
            throw new SerializationException($"Can't deserialize a {type.Name}: {error.Message}", error);
        }
    }
}
