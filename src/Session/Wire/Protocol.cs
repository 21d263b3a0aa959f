namespace Tamberlyn.Session;

/// <summary>What both ends of a connection agree on. Raise <see cref="Version"/> with every change to a message.</summary>
static class Protocol
{
    public const uint Magic = 0x4C424D54;
    public const ushort Version = 2;

    /// <summary>The first server port; further servers on one machine take the next ones, and searches ask them all.</summary>
    public const int FirstPort = 27640;
    public const int PortCount = 8;

    /// <summary>A packet that was not confirmed after so many round trips is sent again.</summary>
    public const float ResendAfterTrips = 1.4f;

    /// <summary>What a search sends; as long as the answer, so that nobody can be flooded with answers to forged questions.</summary>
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

    /// <summary>The master makes what belongs to the world; the others have little more than themselves.</summary>
    public const int MostObjectsOfOne = 100;

    /// <summary>Every newcomer gets the fields of all objects at once.</summary>
    public const int MostObjectBytes = 8 * 1024;

    /// <summary>Player ids fill 12 bits of an object's id, so they wrap here.</summary>
    public const int LastPlayer = 4095;
    public const int PlayerBits = 12;

    /// <summary>Reliable messages use channel 0; blocks are spread over the others, each of which has a send window of its own.</summary>
    public const byte Channels = 17;

    public const int ChunkSize = 960;
    public const int ChunksInFlight = 4096;
}
