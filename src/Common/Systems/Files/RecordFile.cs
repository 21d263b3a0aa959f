using System.Runtime.Serialization;
using System.Security.Cryptography;

namespace Tamberlyn.Common;

/// <summary>
/// The file form of a record: its serialized stream, then a checksum and a marker. Other readers of the format stop at the stream's
/// end record and never see them. A file that ends with the stream is accepted too.
/// </summary>
public static class RecordFile
{
    /// <summary>Far above any real world; keeps a hostile file from exhausting memory.</summary>
    public const int MaxBytes = 512 << 20;

    const int ChecksumLength = 16;

    static ReadOnlySpan<byte> Marker => "TSUM"u8;

    static int TrailerLength => ChecksumLength + Marker.Length;

    public static byte[] Encode(object record)
    {
        using var stream = new MemoryStream();
        BinarySerializer.GetBinaryFormatter().Serialize(stream, record);
        stream.Write(ComputeChecksum(stream.GetBuffer().AsSpan(0, (int)stream.Length)));
        stream.Write(Marker);
        return stream.Length <= MaxBytes ? stream.ToArray() : throw new IOException("The record is too large for a file");
    }

    /// <exception cref="SerializationException">The content is damaged or holds another type.</exception>
    public static T Decode<T>(byte[] content)
    {
        var hasChecksum = content.AsSpan().EndsWith(Marker);
        if (hasChecksum && !HasValidChecksum(content))
            throw new SerializationException("The checksum does not match");
        var data = content.AsMemory(0, content.Length - (hasChecksum ? TrailerLength : 0));
        var record = (T)BinaryObjectFormatter.Deserialize(data, typeof(T), skipsUnreadable: false, out var reader);
        // Leftover bytes are a damaged or truncated trailer, so nothing vouches for the record.
        return reader.Length == data.Length ? record : throw new SerializationException("Unexpected data follows the record");
    }

    /// <inheritdoc cref="Decode"/>
    /// <param name="path">The file's path.</param>
    /// <param name="maxBytes">A larger file is refused. A world takes some four times as much memory, and a crafted file ten times as much.</param>
    public static T Read<T>(string path, int maxBytes = MaxBytes) =>
        Decode<T>(IsRegular(path, maxBytes) ? File.ReadAllBytes(path) : throw new SerializationException("This is no file of a permitted size"));

    /// <summary>False for links, pipes and devices, which an unpacked archive can hold. The last two have no length, and never end.</summary>
    public static bool IsRegular(string path, int maxBytes) => new FileInfo(path) is { LinkTarget: null, Length: > 0 } file && file.Length <= maxBytes;

    static bool HasValidChecksum(ReadOnlySpan<byte> content) =>
        content.Length >= TrailerLength && content.EndsWith(Marker)
        && content[^TrailerLength..^Marker.Length].SequenceEqual(ComputeChecksum(content[..^TrailerLength]));

    static ReadOnlySpan<byte> ComputeChecksum(ReadOnlySpan<byte> stream) => SHA256.HashData(stream).AsSpan(0, ChecksumLength);
}
