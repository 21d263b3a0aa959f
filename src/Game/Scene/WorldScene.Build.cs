using Tamberlyn.Session;

namespace Tamberlyn.Game;

public sealed partial class WorldScene
{
    /// <summary>Creates the scene's objects. The world only starts if a session loaded the scene.</summary>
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
