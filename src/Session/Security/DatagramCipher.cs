using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>
/// Seals one connection's datagrams with AES-GCM, using a key per direction. A sealed datagram is a marker byte,
/// a 56-bit counter, the ciphertext and the tag; the marker and the counter are the nonce. The counter starts at a number that both ends derive
/// from the key, so that its upper bits tell which connection a datagram belongs to. Thread-safe.
/// </summary>
sealed class DatagramCipher(byte[] sendKey, byte[] receiveKey)
{
    public const int KeySize = 32;
    public const int Overhead = HeaderSize + TagSize;

    /// <summary>Not a packet type of the transport, so sealed and plain datagrams can be told apart.</summary>
    public const byte Marker = 0xFF;

    /// <summary>A datagram that was overtaken by this many others is dropped.</summary>
    public const int ReplayWindow = 1024;

    /// <summary>The bits of the counter below the connection id. If they ever overflow, the connection only stops being recognized at a new address.</summary>
    const int SequenceBits = 32;
    const int ConnectionIdSize = 3;

    const int HeaderSize = 8;
    const int TagSize = 16;
    const int NonceSize = 12;

    readonly AesGcm sender = new(sendKey, TagSize);
    readonly AesGcm receiver = new(receiveKey, TagSize);

    /// <summary>The highest counter accepted for each remainder modulo the window size.</summary>
    readonly ulong[] accepted = new ulong[ReplayWindow];

    long lastAcceptedTime = Environment.TickCount64;
    ulong lastSent = (ulong)DeriveConnectionId(sendKey) << SequenceBits;
    ulong highestAccepted;

    /// <summary>What <see cref="ReadConnectionId"/> returns for the datagrams that this cipher opens.</summary>
    public uint ConnectionId { get; } = DeriveConnectionId(receiveKey);

    /// <summary>Set when this end has closed the connection. It then accepts only the confirmation, which frees the other end's port for its next connection.</summary>
    public bool IsClosed { get; set; }

    /// <summary>How long ago the last valid datagram arrived.</summary>
    public long SilentMilliseconds => Environment.TickCount64 - Volatile.Read(ref lastAcceptedTime);

    public static uint ReadConnectionId(ReadOnlySpan<byte> datagram) => datagram.Length > Overhead ? (uint)(ReadCounter(datagram) >> SequenceBits) : 0;

    /// <summary>Seals in place. The buffer holds the plaintext followed by <see cref="Overhead"/> spare bytes.</summary>
    public void Seal(Span<byte> buffer)
    {
        var body = buffer[HeaderSize..^TagSize];
        buffer[..body.Length].CopyTo(body);
        Span<byte> nonce = stackalloc byte[NonceSize];
        lock (sender)
        {
            BinaryPrimitives.WriteUInt64LittleEndian(nonce, ++lastSent << 8 | Marker);
            sender.Encrypt(nonce, body, body, buffer[^TagSize..]);
        }
        nonce[..HeaderSize].CopyTo(buffer);
    }

    /// <summary>Moves the plaintext to the start of the buffer and returns its length, or returns 0 for a forged or replayed datagram.</summary>
    public int Open(Span<byte> datagram)
    {
        if (datagram.Length <= Overhead)
            return 0;
        var counter = ReadCounter(datagram);
        var body = datagram[HeaderSize..^TagSize];
        Span<byte> nonce = stackalloc byte[NonceSize];
        datagram[..HeaderSize].CopyTo(nonce);
        lock (receiver)
        {
            ref var slot = ref accepted[counter % ReplayWindow];
            if (counter <= slot || counter + ReplayWindow <= highestAccepted)
                return 0;
            try
            {
                receiver.Decrypt(nonce, body, datagram[^TagSize..], body);
            }
            catch (CryptographicException)
            {
                return 0;
            }
            slot = counter;
            Volatile.Write(ref lastAcceptedTime, Environment.TickCount64);
            highestAccepted = Math.Max(highestAccepted, counter);
        }
        body.CopyTo(datagram);
        return IsClosed && !TransportFilter.ConfirmsEnd(datagram) ? 0 : body.Length;
    }

    static ulong ReadCounter(ReadOnlySpan<byte> datagram) => BinaryPrimitives.ReadUInt64LittleEndian(datagram) >> 8;

    static uint DeriveConnectionId(byte[] key) => BinaryPrimitives.ReadUInt32BigEndian([0, .. SHA256.HashData(key).AsSpan(0, ConnectionIdSize)]);
}
