namespace Tamberlyn.Session;

/// <summary>How a session server runs.</summary>
public sealed record ServerOptions
{
    public int Port { get; init; } = Protocol.FirstPort;

    public int MaxSessions { get; init; } = 200;

    /// <summary>Connections of all kinds, also of those who only look at the list.</summary>
    public int MaxConnections { get; init; } = 2000;

    public int MaxConnectionsPerAddress { get; init; } = 200;
}
