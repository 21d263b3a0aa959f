namespace Tamberlyn.Game;

public sealed partial class LobbyScene
{
    public static void Build()
    {
        var canvas = Ui.Canvas("Canvas", CanvasOrder.Lobby);
        new SceneObject("AudioListener").Add<AudioListener>();
        var menu = BuildManager.Instance.isSingleBuild ? BuildSingleWorldMenu(canvas.Transform) : BuildMenu(canvas.Transform, static options => options.Open()).SceneObject;
        LookPanel.Build(canvas.Transform);
        var scene = new SceneObject(nameof(LobbyScene)).Add<LobbyScene>();
        scene.canvas = canvas;
        scene.mainMenu = menu;
        scene.tutorialTransform = Ui.Rect(canvas.Transform, "Tutorial");
    }

    internal static WorldMenu BuildMenu(Transform canvas, Action<WorldOptions> onCreateWorld)
    {
        AddBackground(canvas);
        return WorldMenu.Build(canvas, onCreateWorld, () => OpenSessionList(canvas));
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

    static SceneObject BuildSingleWorldMenu(Transform canvas)
    {
        AddBackground(canvas);
        var window = GameUi.Window(canvas, static _ => BuildManager.Instance.worldSaveName, 620);
        GameUi.Button(window.Content.Transform, "Play", static texts => texts.play, BuildManager.Instance.Play, ButtonKind.Primary);
        return window.Panel.SceneObject;
    }

    static void AddBackground(Transform canvas)
    {
        Ui.Image(canvas, Assets.Load<Sprite>("Textures/Loading/tip1"), name: "Background").SceneObject.Add<CoverParent>();
        GameLogo.Add(canvas);
    }
}
