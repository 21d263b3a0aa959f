namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    public static void Build()
    {
        var canvas = Ui.Canvas("Canvas");
        new SceneObject("Ears").Add<AudioListener>();
        Ui.Image(canvas.Transform, Assets.Load<Sprite>("Textures/Loading/tip1"), name: "Background").SceneObject.Add<CoverParent>();
        var logo = Ui.Icon(canvas.Transform, "logo");
        logo.Rect.Pin(new(0.5f, 1), new(0, -70), logo.Rect.SizeDelta);
        var scene = new SceneObject(nameof(LobbyScene)).Add<LobbyScene>();
        scene.canvas = canvas;
        scene.tutorialTransform = Ui.Rect(canvas.Transform, "Tutorial");
    }
}
