using Tamberlyn.Session;

namespace Tamberlyn.Game;

public static partial class SessionLobby
{
    /// <summary>How many players from one address can be in the world that this process hosts.</summary>
    public static int MaxPlayersPerAddress => ServerScene.IsServerUsed ? ServerScene.Settings.maxPlayersPerAddress : NetworkSettings.Instance.maxPlayersPerAddress;

    /// <summary>The options that every session of this installation starts from: who the player is and which server to trust.</summary>
    public static StartOptions DefaultStartOptions => new()
    {
        Identity = PlayerSaveUtil.LoadIdentity(),
        GameVersion = LoadingScene.Version,
        Server = NetworkSettings.Instance.Server,
        KnownServers = new KnownServers(Path.Combine(App.PersistentPath, "known-servers.txt")),
    };
}
