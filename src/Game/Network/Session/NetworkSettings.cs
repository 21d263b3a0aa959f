namespace Tamberlyn.Game;

/// <summary>Multiplayer configuration, loaded from Settings/Network.yaml.</summary>
public sealed class NetworkSettings
{
    const string JoinAddressKey = "ServerAddress";

    static readonly RetryingLazy<NetworkSettings> instance = new(Load);

    /// <summary>The address of the session server that worlds are hosted on; empty to play on the local network without one.</summary>
    public string server = "";

    /// <summary>The port to listen on when this process runs the server.</summary>
    public int port = new Session.ServerOptions().Port;

    /// <summary>How many sessions one address may create on the server that this process runs.</summary>
    public int maxSessionsPerAddress = new Session.ServerOptions().MaxSessionsPerAddress;

    /// <summary>How many players from one address can be in a world that is hosted by this process, besides its host.</summary>
    public int maxPlayersPerAddress = new Session.ServerOptions().MaxPlayersPerAddress;

    /// <summary>Null for the local network.</summary>
    public string? Server => string.IsNullOrEmpty(server) ? null : server;

    public static NetworkSettings Instance => instance.Value;

    /// <summary>A friend's or a server's address whose worlds the lobby lists too; may be empty. It is remembered, and never used for hosting.</summary>
    public static string JoinAddress
    {
        get => PlayerPrefs.GetString(JoinAddressKey);
        set => PlayerPrefs.SetString(JoinAddressKey, value);
    }

    static NetworkSettings Load()
    {
        var settings = Assets.FindFile("Settings/Network", ".yaml") is { } file ? DataReader.Read<NetworkSettings>(DataNode.Load(file)) : new NetworkSettings();
        settings.maxPlayersPerAddress = Math.Max(settings.maxPlayersPerAddress, 1);
        return settings;
    }
}
