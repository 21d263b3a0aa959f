namespace Tamberlyn.Session;

/// <summary>The port and limits of a session server.</summary>
public sealed record ServerOptions
{
    public int Port { get; init; } = Protocol.FirstPort;

    public int MaxSessions { get; init; } = 200;

    /// <summary>Limits the objects and the blocks in transit of all sessions together.</summary>
    public long MaxMemoryBytes { get; init; } = 1024 * 1024 * 1024;

    /// <summary>Includes connections that only subscribe to the session list.</summary>
    public int MaxConnections { get; init; } = 2000;

    public int MaxConnectionsPerAddress { get; init; } = 200;
}
