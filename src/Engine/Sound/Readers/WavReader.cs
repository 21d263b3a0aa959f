/*
 * Loads a whole WAV file and turns it into a MemoryReader of 16-bit samples. Open walks through
 * the chunks, remembers the format from "fmt " and stops at the first "data" chunk, which Convert
 * translates. Other chunks are skipped.
 */
using System.Buffers.Binary;

namespace Tamberlyn.Engine;

/// <summary>Reads uncompressed WAV files: 8- to 32-bit integer PCM, or 32-bit float.</summary>
static class WavReader
{
    const int PcmFormat = 1, FloatFormat = 3, ExtensibleFormat = 0xFFFE;

    public static SampleReader Open(string file)
    {
        ReadOnlySpan<byte> bytes = File.ReadAllBytes(file);
        if (bytes.Length < 12 || !bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("not a WAV file");
        int format = 0, channels = 0, sampleRate = 0, bits = 0;
        for (var rest = bytes[12..]; rest.Length >= 8;)
        {
            var name = rest[..4];
            // In a truncated file, the chunk length points past the end.
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), (uint)rest.Length - 8);
            var body = rest.Slice(8, length);
            if (name.SequenceEqual("fmt "u8) && length >= 16)
            {
                format = BinaryPrimitives.ReadUInt16LittleEndian(body);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
                sampleRate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
                // The extensible format keeps the actual format code in the two bytes at offset
                // 24, hence the minimum length of 26.
                if (format == ExtensibleFormat && length >= 26)
                    format = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                // This also catches a data chunk that comes before the format, as channels is
                // still 0 then.
                if (channels is < 1 or > 2 || sampleRate <= 0)
                    throw new InvalidDataException($"{channels} channels at {sampleRate} Hz can't be played");
                return new MemoryReader(Convert(body, format, bits), channels, sampleRate);
            }
            // Chunks are padded to an even length: one of 5 bytes takes up 8 + 5 + 1 = 14. The
            // limit covers a last chunk without its padding.
            rest = rest[Math.Min(8 + length + (length & 1), rest.Length)..];
        }
        throw new InvalidDataException("the file has no samples");
    }

    static short[] Convert(ReadOnlySpan<byte> body, int format, int bits)
    {
        var size = bits / 8;
        // Must pass before the division below, because fewer than 8 bits would give a size of 0.
        if (!((format == PcmFormat && bits is 8 or 16 or 24 or 32) || (format == FloatFormat && bits == 32)))
            throw new InvalidDataException($"unsupported sample format {format} with {bits} bits");
        // Rounds down, so an incomplete sample at the end is dropped.
        var samples = new short[body.Length / size];
        for (var i = 0; i < samples.Length; i++)
        {
            var sample = body.Slice(i * size, size);
            // 8-bit samples are unsigned around 128, so 0 becomes -32768 and 255 becomes 32512.
            // Wider integers keep their two highest bytes, which come last: 24-bit 0x123456
            // becomes 0x1234.
            samples[i] = format == FloatFormat
                ? (short)Math.Clamp(BinaryPrimitives.ReadSingleLittleEndian(sample) * 32767, short.MinValue, short.MaxValue)
                : size == 1 ? (short)((sample[0] - 128) << 8)
                : BinaryPrimitives.ReadInt16LittleEndian(sample[^2..]);
        }
        return samples;
    }
}
