namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    public static void Build()
    {
        var canvas = Ui.Canvas("Canvas", CanvasOrder.Lobby);
        new SceneObject("AudioListener").Add<AudioListener>();
        var menu = BuildMenu(canvas.Transform, static options => options.Open());
        var scene = new SceneObject(nameof(LobbyScene)).Add<LobbyScene>();
        scene.canvas = canvas;
        scene.mainMenu = menu.SceneObject;
        scene.tutorialTransform = Ui.Rect(canvas.Transform, "Tutorial");
    }

    internal static WorldMenu BuildMenu(Transform canvas, Action<WorldOptions> onCreateWorld)
    {
        Ui.Image(canvas, Assets.Load<Sprite>("Textures/Loading/tip1"), name: "Background").SceneObject.Add<CoverParent>();
        GameLogo.Add(canvas);
        return WorldMenu.Build(canvas, onCreateWorld);
    }
}
