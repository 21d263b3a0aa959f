namespace Tamberlyn.Session;

/// <summary>How a runner comes into a session.</summary>
public enum StartMode
{
    /// <summary>Alone, without a network.</summary>
    Single,

    /// <summary>Opens a session for others.</summary>
    Host,

    /// <summary>Enters the session of the given name.</summary>
    Join,

    /// <summary>Enters any session with the given properties, or opens it when there is none. It has no name of its own.</summary>
    Meet,
}

/// <summary>What a <see cref="Runner"/> is to do.</summary>
public sealed record StartOptions
{
    public StartMode Mode { get; init; }

    public string? SessionName { get; init; }

    public int MaxPlayers { get; init; } = 10;

    /// <summary>A closed session takes nobody until its master opens it.</summary>
    public bool IsOpen { get; init; } = true;

    /// <summary>Integers, booleans and texts that the session list shows.</summary>
    public IReadOnlyDictionary<string, object> Properties { get; init; } = new Dictionary<string, object>();

    /// <summary>What the host asks newcomers for, or what a newcomer answers. It never travels.</summary>
    public string Password { get; init; } = "";

    /// <summary>The scene to load once the session is entered; its networked objects are bound to the runner.</summary>
    public int? Scene { get; init; }

    /// <summary>A session server's address, "name" or "name:port". Without one, players on the local network find each other.</summary>
    public string? Server { get; init; }

    /// <summary>When the host of a session on the local network leaves, the next player's machine carries it on.</summary>
    public bool OutlivesHost { get; init; }

    /// <summary>The first of the ports on which the local network is searched and served.</summary>
    internal int FirstPort { get; init; } = Protocol.FirstPort;

    /// <summary>What is wrong with the options, or null.</summary>
    internal string? Check()
    {
        if (Mode is StartMode.Host or StartMode.Join && string.IsNullOrEmpty(SessionName))
            return "The session needs a name";
        if (SessionName?.Length > Protocol.MostNameLength)
            return $"The session's name is longer than {Protocol.MostNameLength} characters";
        if (MaxPlayers is < 1 or > Protocol.MostPlayers)
            return $"{MaxPlayers} players are not possible; a session takes 1 to {Protocol.MostPlayers}";
        return new SessionInfo { Properties = Properties }.Check();
    }
}
