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
    public void Serialize(Stream stream, object graph) => new ObjectWriter().Write(stream, graph);

    /// <summary>Reads up to the graph's end marker and leaves the rest of the stream unread.</summary>
    /// <exception cref="SerializationException">The data is malformed in any way, or holds another type.</exception>
    public M Deserialize<M>(Stream stream)
    {
        try
        {
            var start = stream.Position;
            var root = NrbfDecoder.Decode(stream, leaveOpen: true);
            return (M)new ObjectReader(stream.Position - start).Read(root, typeof(M))!;
        }
        catch (Exception error) when (error is not (SerializationException or OutOfMemoryException))
        {
            throw new SerializationException($"Can't deserialize a {typeof(M).Name}: {error.Message}", error);
        }
    }
}
