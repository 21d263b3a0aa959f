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
        DriveCommands.RegisterAction("join WORLD [PASSWORD]", static line =>
        {
            var (name, password) = (line.Word(1), line.Count > 2 ? line.Word(2) : "");
            return () => SessionLobby.JoinGame(name, password);
        });
        DriveValues.Register("master", static () => NetworkManager.Instance?.isMaster);
        NetworkDriveCommands.Register();
        VoiceDriveCommands.Register();
    }
}
