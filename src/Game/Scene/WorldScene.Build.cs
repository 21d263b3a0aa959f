using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class WorldScene
{
    /// <summary>The world itself comes to life when the scene was loaded by a session.</summary>
    public static void Build()
    {
        var scene = new SceneObject(nameof(WorldScene)).Add<WorldScene>();
        scene.canvas = Ui.Canvas("Canvas");
        var network = new SceneObject(nameof(NetworkManager));
        network.Add<NetworkManager>();
        network.Add<NetworkObject>();
        new SceneObject("Sky", new SceneObject(nameof(WorldEntity)).Add<WorldEntity>().Transform).Add<SkyBoxEntity>();
        new SceneObject(nameof(LightDayNight)).Add<LightDayNight>();
    }
}
