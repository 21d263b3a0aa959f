namespace Tamberlyn.Game;

public sealed partial class WorldScene
{
    /// <summary>Creates the scene's objects. The world only starts if a session loaded the scene.</summary>
    public static void Build()
    {
        var scene = new SceneObject(nameof(WorldScene)).Add<WorldScene>();
        scene.canvas = Ui.Canvas("Canvas", CanvasOrder.WorldDialogs);
        new SceneObject("AudioListener").Add<AudioListener>().SceneObject.Add<AudioListenerMute>();
        foreach (var area in GameStart.Areas)
            area.BuildWorldScene();
    }
}
