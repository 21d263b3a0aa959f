namespace Tamberlyn.Session;

/// <summary>Constants and limits shared by client and server. Increment <see cref="Version"/> whenever a message format changes.</summary>
static class Protocol
{
    public const uint Magic = 0x4C424D54;
    public const ushort Version = 2;

    /// <summary>The default server port. Further servers on one machine use the following ports, and LAN discovery queries them all.</summary>
    public const int FirstPort = 27640;
    public const int PortCount = 8;

    /// <summary>An unacknowledged packet is resent after this many round-trip times.</summary>
    public const float ResendAfterTrips = 1.4f;

    /// <summary>The LAN discovery packet. It is as long as the response, to prevent amplification attacks.</summary>
    public static ReadOnlySpan<byte> Call => "Tamberlyn???"u8;

    public const int LengthSize = 3;

    public const int MostCallBytes = 512;
    public const int MostTextBytes = 512;
    public const int MostNameLength = 100;
    public const int MostProperties = 32;
    public const int MostSessionBytes = 16 * 1024;
    public const int MostListBytes = 200 * 1024;
    public const int MostBehaviours = 32;
    public const int MostFields = 64;
    public const int MostFieldWords = 255;
    public const int MostPlayers = 100;
    public const int MostObjects = 50_000;

    /// <summary>Does not apply to the master, which spawns the world's objects.</summary>
    public const int MostObjectsOfOne = 100;

    /// <summary>Limited because a joining player receives the fields of all objects at once.</summary>
    public const int MostObjectBytes = 8 * 1024;

    /// <summary>Player ids occupy the low 12 bits of an object id, so they wrap around here.</summary>
    public const int LastPlayer = 4095;
    public const int PlayerBits = 12;

    /// <summary>Reliable messages use channel 0. Fragments are spread over the others, each of which has its own send window.</summary>
    public const byte Channels = 17;

    public const int ChunkSize = 960;
    public const int ChunksInFlight = 4096;
}
