namespace Tamberlyn.Game;

public sealed partial class WorldScene
{
    public static void Build()
    {
        var scene = new SceneObject(nameof(WorldScene)).Add<WorldScene>();
        scene.canvas = Ui.Canvas("Canvas");
    }
}
