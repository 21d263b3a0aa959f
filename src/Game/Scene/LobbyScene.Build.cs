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
        GameUi.Button(canvas, "FindWorlds", static texts => texts.findWorldTitle, () => OpenSessionList(canvas)).Rect.Pin(Vector2.One, new(-40, -40), new(340, 80));
        return WorldMenu.Build(canvas, onCreateWorld);
    }

    static void OpenSessionList(Transform canvas)
    {
        var view = SessionListView.Build(canvas, static (name, password) =>
        {
            LoadingMenu.Existing.OrNull()?.Show();
            SessionLobby.JoinGame(name, password);
        });
        view.Closed += SessionLobby.StopFinding;
        SessionLobby.FindWorld(sessions => view.SetSessions(sessions.Where(SessionLobby.IsListed))).Forget();
    }
}
