using Tamberlyn.Session;

namespace Tamberlyn.Game;

sealed class NetworkArea : GameArea
{
    public override void RegisterContent() => CustomPropertiesNetwork.Register();

    public override void BuildWorldScene()
    {
        var hub = new SceneObject(nameof(NetworkManager));
        hub.Add<NetworkManager>();
        hub.Add<NetworkObject>();
    }

    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("join WORLD", static line =>
        {
            var name = line.Word(1);
            return () => SessionLobby.JoinGame(name);
        });
        DriveValues.Register("master", static () => NetworkManager.Instance?.isMaster);
        NetworkDriveCommands.Register();
    }
}
