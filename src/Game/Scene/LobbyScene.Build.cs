namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    public static void Build()
    {
        var canvas = Ui.Canvas("Canvas");
        new SceneObject("AudioListener").Add<AudioListener>();
        Ui.Image(canvas.Transform, Assets.Load<Sprite>("Textures/Loading/tip1"), name: "Background").SceneObject.Add<CoverParent>();
        GameLogo.Add(canvas.Transform);
        var scene = new SceneObject(nameof(LobbyScene)).Add<LobbyScene>();
        scene.canvas = canvas;
        scene.mainMenu = WorldMenu.Build(canvas.Transform).SceneObject;
        scene.tutorialTransform = Ui.Rect(canvas.Transform, "Tutorial");
    }
}
