namespace Tamberlyn.Game;

/// <summary>The developer's buttons in a world. It keeps its object and children active in test builds only.</summary>
public sealed class DebugInterface : Component
{
    /// <summary>A button that shows and hides the log, and one that suspends and resumes all background work.</summary>
    public static void Build()
    {
        var canvas = Ui.Canvas(nameof(DebugInterface), CanvasOrder.WorldDialogs);
        canvas.SceneObject.Add<DebugInterface>();
        var log = Ui.Label(canvas.Transform, size: 30, color: Color.White, alignment: TextAnchor.LowerLeft).Named("Log");
        log.Rect.Fill(230, 150, 24, 24);
        log.SceneObject.Add<LogManager>();
        log.SceneObject.SetActive(false);
        var buttons = Ui.Column(canvas.Transform, spacing: 8, name: "DeveloperButtons");
        buttons.Rect.Pin(new(0, 0.5f), new(24, 0), new(180, 136));
        Ui.Button(buttons.Transform, "Log").Named("ShowLog").SceneObject.Add<GameObjectActivatorButton>()._targetGameObject = log.SceneObject;
        Ui.Button(buttons.Transform, "Threads").Named("SuspendThreads").SceneObject.Add<TaskProxyButton>();
    }

    protected override void OnCreate() => SceneObject.SetActive(Config.TestBuild);
}
