namespace Tamberlyn.Session;

/// <summary>The port and limits of a session server.</summary>
public sealed record ServerOptions
{
    /// <summary>The max size of each of the three memory budgets. It leaves more than half of a small machine to the system and to packets in flight.</summary>
    static readonly long maxBudget = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 8;

    public int Port { get; init; } = Protocol.FirstPort;

    /// <summary>The key pair that clients pin. If null, a temporary one is generated.</summary>
    public Identity? Identity { get; init; }

    public int MaxSessions { get; init; } = 200;

    /// <summary>A session counts against the address that created it until it ends.</summary>
    public int MaxSessionsPerAddress { get; init; } = 4;

    /// <summary>How many places of a session the players from one address can take, besides its master.</summary>
    public int MaxPlayersPerAddress { get; init; } = 5;

    /// <summary>Limits the objects of all sessions together, and once more the blocks in transit.</summary>
    public long MaxMemoryBytes { get; init; } = Math.Min(1024 * 1024 * 1024, maxBudget);

    /// <summary>Limits the ordered messages that wait to be sent, for all connections together.</summary>
    public long MaxSendQueueBytes { get; init; } = Math.Min(256 * 1024 * 1024, maxBudget);

    /// <summary>Includes connections that only subscribe to the session list.</summary>
    public int MaxConnections { get; init; } = 2000;

    public int MaxConnectionsPerAddress { get; init; } = 200;

    /// <summary>The sustained rate of new connections from one address. Short bursts may exceed it.</summary>
    public int HandshakesPerSecondPerAddress { get; init; } = 10;
}
