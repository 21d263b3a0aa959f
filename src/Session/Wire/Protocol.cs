namespace Tamberlyn.Session;

/// <summary>Constants and limits shared by client and server. Increment <see cref="Version"/> whenever a message format changes.</summary>
static class Protocol
{
    public const uint Magic = 0x4C424D54;
    public const ushort Version = 6;

    /// <summary>The default server port. Further servers on one machine use the following ports, and LAN discovery queries them all.</summary>
    public const int FirstPort = 27640;
    public const int PortCount = 8;

    /// <summary>
    /// How long a connection may be silent before it ends: a laptop's short sleep and a change of network must not cost anyone the session.
    /// A session that can go on under a new host doesn't wait as long.
    /// </summary>
    public const int MaxSilenceMilliseconds = 30_000;
    public const int MaxSilenceBeforeMigrationMilliseconds = 5_000;

    /// <summary>From then on the other players are told. The transport sends a ping every second.</summary>
    public const int UnresponsiveMilliseconds = 3_500;

    /// <summary>From then on a client checks whether the server is still there (<see cref="PortProbe"/>).</summary>
    public const int ProbeMilliseconds = 2_000;

    /// <summary>An unacknowledged packet is resent after this many round-trip times, plus <see cref="ResendDelayMilliseconds"/>.</summary>
    public const float ResendRttMultiplier = 1.4f;

    /// <summary>Must exceed the server's update interval, which delays acknowledgements; otherwise whole send windows are resent for nothing.</summary>
    public const float ResendDelayMilliseconds = 120;

    /// <summary>The LAN discovery packet. It is as long as the response, to prevent amplification attacks.</summary>
    public static ReadOnlySpan<byte> DiscoveryRequest => "Tamberlyn???"u8;

    public const int LengthPrefixSize = 3;

    public const int MaxCallBytes = 512;
    public const int MaxStringBytes = 512;
    public const int MaxNameLength = 100;
    public const int MaxReasonLength = 300;
    public const int MaxReasonBytes = MaxReasonLength * 3;
    public const int MaxProperties = 32;
    public const int MaxSessionBytes = 16 * 1024;
    public const int MaxListBytes = 200 * 1024;
    public const int MaxBehaviours = 32;
    public const int MaxFields = 64;
    public const int MaxFieldWords = 255;

    /// <summary>A hundred people and a server that hosts their session as one of its players.</summary>
    public const int MaxPlayers = 101;

    /// <summary>Counts the objects that a guest has spawned. Does not apply to the master, which spawns the world's objects.</summary>
    public const int MaxObjectsPerPlayer = 100;

    /// <summary>
    /// A player leaves a session with more objects, before they fill its memory: the master's are not limited. Twice what a hundred guests can spawn.
    /// </summary>
    public const int MaxObjects = 20_000;

    /// <summary>Limited because a joining player receives the fields of all objects at once.</summary>
    public const int MaxObjectBytes = 8 * 1024;

    /// <summary>Player ids occupy the low 12 bits of an object id, so they wrap around here.</summary>
    public const int MaxPlayerId = 4095;
    public const int PlayerIdBits = 12;

    /// <summary>Reliable messages use channel 0. Fragments are spread over the others, each of which has its own send window.</summary>
    public const byte ChannelCount = 17;

    public const int FragmentSize = 960;
    public const int MaxFragmentsInFlight = 2048;

    /// <summary>A block up to this size travels in the ordered channel instead of as fragments.</summary>
    public const int MaxInlineBlockBytes = 4096;
    public const int MaxBlockBytes = 64 * 1024 * 1024;
    public const int MaxGuestBlockBytes = 4 * 1024 * 1024;
}
