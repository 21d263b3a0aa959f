namespace Tamberlyn.Session;

/// <summary>Why a session ended or didn't start.</summary>
public enum ShutdownReason
{
    /// <summary>Somebody asked for it.</summary>
    Ok = 0,
    Error = 1,

    /// <summary>The other side runs another version or plays in another mode.</summary>
    Incompatible = 2,
    ServerAlreadyPresent = 3,

    /// <summary>Kicked, or dropped by the server's rules.</summary>
    Disconnected = 4,
    SessionClosed = 5,
    SessionNotFound = 6,

    /// <summary>The server takes no more players.</summary>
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

    /// <summary>The session moves to another player's machine.</summary>
    HostMigration = 17,
}
