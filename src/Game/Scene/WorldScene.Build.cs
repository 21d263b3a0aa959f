namespace Tamberlyn.Game;

public sealed partial class WorldScene
{
    /// <summary>The world itself comes to life when the scene was loaded by a session.</summary>
    public static void Build()
    {
        var scene = new SceneObject(nameof(WorldScene)).Add<WorldScene>();
        scene.canvas = Ui.Canvas("Canvas");
        foreach (var area in GameStart.Areas)
            area.BuildWorldScene();
    }
}
