namespace Tamberlyn.Session;

/// <summary>How a runner creates or joins a session.</summary>
public enum StartMode
{
    /// <summary>Single player; no socket is opened.</summary>
    Single,

    /// <summary>Creates a session that others can join.</summary>
    Host,

    /// <summary>Joins the session with the given name.</summary>
    Join,

    /// <summary>
    /// Joins any session with the given properties, or creates one if there is none. One whose first master has left is only joined by its name,
    /// which those who were there know.
    /// </summary>
    JoinOrCreate,
}

/// <summary>The arguments of <see cref="Runner.Start"/>.</summary>
public sealed record StartOptions
{
    public StartMode Mode { get; init; }

    public string? SessionName { get; init; }

    public int MaxPlayers { get; init; } = 10;

    /// <summary>A closed session accepts no players until its master opens it.</summary>
    public bool IsOpen { get; init; } = true;

    /// <summary>Ints, bools and strings that are published in the session list.</summary>
    public IReadOnlyDictionary<string, object> Properties { get; init; } = new Dictionary<string, object>();

    /// <summary>The password to require (host) or to authenticate with (client). It is never sent over the network.</summary>
    public string Password { get; init; } = "";

    /// <summary>The local player's key pair. If null, a temporary one is generated.</summary>
    public Identity? Identity { get; init; }

    /// <summary>Pins the key of <see cref="Server"/>. If null, any key is accepted.</summary>
    public KnownServers? KnownServers { get; init; }

    /// <inheritdoc cref="ServerOptions.MaxPlayersPerAddress"/>
    /// <remarks>Only for a session that this process hosts: a dedicated server has its own limit.</remarks>
    public int MaxPlayersPerAddress { get; init; } = new ServerOptions().MaxPlayersPerAddress;

    /// <summary>Passed to the master in <see cref="AdmissionRequest.GameVersion"/>.</summary>
    public string GameVersion { get; init; } = "";

    /// <summary>The scene to load after joining; its networked objects are bound to the runner.</summary>
    public int? Scene { get; init; }

    /// <summary>A session server's address, "name" or "name:port". If null, LAN discovery is used.</summary>
    public string? Server { get; init; }

    /// <summary>The <see cref="SessionInfo.ServerId"/> of the session to join. If null, any with its name.</summary>
    public string? ServerId { get; init; }

    /// <summary>
    /// The user ids of those who were in the session to which the player returns, the likeliest host first. On a LAN, anybody can list any name, so hosts
    /// are preferred in this order, and to strangers.
    /// </summary>
    public IReadOnlyList<string> FormerPlayers { get; init; } = [];

    /// <summary>If true, the next player takes over when the host of a LAN session leaves.</summary>
    public bool AllowsHostMigration { get; init; }

    /// <summary>If true, the session ends when its master leaves: no guest becomes master, and the host does not migrate.</summary>
    public bool EndsWithMaster { get; init; }

    /// <summary>If set, a host runs its embedded server on exactly this port, without LAN discovery. <see cref="Server"/> must be null.</summary>
    public int? EmbeddedServerPort { get; init; }

    /// <summary>The first port of the range used for LAN discovery and hosting.</summary>
    internal int FirstPort { get; init; } = Protocol.FirstPort;

    /// <summary>How long LAN discovery waits for answers. If null, a default for the mode is used.</summary>
    internal double? SearchSeconds { get; init; }

    /// <summary>Returns an error message if the options are invalid, otherwise null.</summary>
    internal string? Validate()
    {
        if (Mode is StartMode.Host or StartMode.Join && string.IsNullOrEmpty(SessionName))
            return "The session needs a name";
        if (GameVersion.Length > Protocol.MaxNameLength)
            return $"The game version is longer than {Protocol.MaxNameLength} characters";
        if (MaxPlayers is < 1 or > Protocol.MaxPlayers)
            return $"MaxPlayers is {MaxPlayers}; it must be 1 to {Protocol.MaxPlayers}";
        return new SessionInfo { Name = SessionName ?? "", Properties = Properties }.Validate();
    }
}
