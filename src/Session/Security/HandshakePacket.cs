namespace Tamberlyn.Session;

/// <summary>The client repeats each request until the server answers it. The server never sends on its own.</summary>
enum HandshakeStep : byte
{
    /// <summary>Request with the first TLS flight. Answered with <see cref="Cookie"/> unless it carries a valid one.</summary>
    ClientHello = 1,
    Cookie,
    ServerHello,

    /// <summary>Request with the client's certificate and proof.</summary>
    ClientFinished,
    Accepted,

    WrongVersion,
    ServerFull,
    TooManyConnections,

    /// <summary>The server has the request, but a busy machine still works on it.</summary>
    InProgress,
}

/// <summary>A connectionless datagram that carries a TLS flight. The header's layout must stay the same in every protocol version.</summary>
/// <param name="Attempt">Chosen at random by the client, so that answers can't be forged without seeing the request.</param>
/// <param name="Cookie">Issued by the server; echoing it proves that the client receives at its source address.</param>
readonly record struct HandshakePacket(HandshakeStep Step, ulong Attempt, UInt128 Cookie, byte[] Flight, ushort Version = Protocol.Version)
{
    public static bool TryRead(ReadOnlySpan<byte> datagram, out HandshakePacket packet)
    {
        var reader = new WireReader(datagram);
        var magic = reader.Read<uint>();
        var version = reader.Read<ushort>();
        packet = new HandshakePacket((HandshakeStep)reader.ReadByte(), reader.Read<ulong>(), reader.Read<UInt128>(), reader.Remaining.ToArray(), version);
        return !reader.Failed && magic == Protocol.Magic;
    }

    /// <summary>Without a flight, an answer is never larger than its request.</summary>
    public HandshakePacket Answer(HandshakeStep step, byte[]? flight = null) => new(step, Attempt, Cookie, flight ?? []);

    public byte[] ToBytes()
    {
        var writer = new WireWriter();
        writer.Write(Protocol.Magic);
        writer.Write(Version);
        writer.WriteByte((byte)Step);
        writer.Write(Attempt);
        writer.Write(Cookie);
        writer.WriteBytes(Flight);
        return writer.Written.ToArray();
    }
}
