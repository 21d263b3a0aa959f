namespace Tamberlyn.Session;

/// <summary>Why a session ended or didn't start.</summary>
public enum ShutdownReason
{
    /// <summary>Success, or a requested shutdown.</summary>
    Ok = 0,
    Error = 1,

    /// <summary>The other side runs another version or plays in another mode.</summary>
    Incompatible = 2,
    ServerAlreadyPresent = 3,

    /// <summary>Kicked, or disconnected by the server.</summary>
    Disconnected = 4,
    SessionClosed = 5,
    SessionNotFound = 6,

    /// <summary>The server has reached its connection or session limit.</summary>
    ServerFull = 7,
    RegionUnavailable = 8,
    SessionExists = 9,
    SessionFull = 10,
    InvalidAuthentication = 11,

    /// <summary>The password is wrong.</summary>
    AuthenticationFailed = 12,
    TicketExpired = 13,
    ConnectionTimeout = 14,
    AlreadyRunning = 15,
    InvalidArguments = 16,

    /// <summary>The host left and another player takes over.</summary>
    HostMigration = 17,

    /// <summary>The master refused the player, for example because of a ban.</summary>
    Refused = 18,

    /// <summary>The server's key is not the one pinned in <see cref="KnownServers"/>.</summary>
    ServerKeyChanged = 19,
}
