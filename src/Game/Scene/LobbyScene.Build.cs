/*
 * Builds the lobby's canvas, audio listener and controller, then gives the controller the menu,
 * character preview and tutorial parent that its start and reset code work on.
 */
namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    public static void Build()
    {
        var canvas = Ui.Canvas("Canvas", CanvasOrder.Lobby);
        new SceneObject("AudioListener").Add<AudioListener>();
        var scene = new SceneObject(nameof(LobbyScene)).Add<LobbyScene>();
        scene.canvas = canvas;
        var hub = LobbySceneUiService.Build(scene, canvas.Transform);
        scene.mainMenu = hub.MainMenu.SceneObject;
        scene.playerEntityPreview = hub.Stage.Character;
        scene.tutorialTransform = Ui.Rect(canvas.Transform, "Tutorial");
    }
}
