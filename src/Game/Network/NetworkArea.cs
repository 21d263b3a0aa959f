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
}
