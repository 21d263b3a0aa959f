namespace Tamberlyn.Game;

/// <summary>Where worlds are played with others, from the file "Settings/Network".</summary>
public sealed class NetworkSettings
{
    static readonly Lazy<NetworkSettings> instance = new(Load);

    /// <summary>The address of a session server; empty where the local network does without one.</summary>
    public string server = "";

    /// <summary>The port of a server that this program runs itself.</summary>
    public int port = new Session.ServerOptions().Port;

    public static NetworkSettings Instance => instance.Value;

    static NetworkSettings Load() =>
        Assets.FindFile("Settings/Network", ".yaml") is { } file ? DataReader.Read<NetworkSettings>(DataNode.Load(file)) : new NetworkSettings();
}
