namespace Tamberlyn.Game;

/// <summary>A scene that shows one registered screen with sample data. Page Down opens the next one.</summary>
sealed class ScreenPreview : Component
{
    static readonly Color backgroundColor = new(0.36f, 0.52f, 0.62f);

    /// <summary>The start-up steps that load what screens display.</summary>
    static readonly StartOrder[] requiredSteps = [StartOrder.GameDataBase, StartOrder.Locale, StartOrder.Inventory];

    string nextName = "";

    /// <summary>The screens of all areas.</summary>
    public static ScreenSample[] Screens => [.. GameStart.Areas.SelectMany(static area => area.Screens)];

    /// <summary>Loads the content and opens a screen. Throws <see cref="StartupException"/> if the name is unknown.</summary>
    public static void Begin(string name)
    {
        var screens = Screens;
        if (!screens.Any(screen => screen.Name == name))
            throw new StartupException($"There is no screen '{name}'; there are {string.Join(", ", screens.Select(static screen => screen.Name))}");
        var steps = GameStart.Areas.SelectMany(static area => area.StartSteps).Where(static step => requiredSteps.Contains(step.Order));
        foreach (var step in steps.OrderBy(static step => step.Order))
            step.Run();
        foreach (var (index, screen) in screens.Index())
            Scenes.Register(GetSceneName(screen.Name), () => Build(screen, screens[(index + 1) % screens.Length].Name));
        Scenes.Load(GetSceneName(name));
    }

    static string GetSceneName(string screen) => "screen-" + screen;

    static void Build(ScreenSample screen, string nextName)
    {
        new SceneObject("AudioListener").Add<AudioListener>();
        var canvas = Ui.Canvas("Canvas", CanvasOrder.Lobby);
        canvas.SceneObject.Add<ScreenPreview>().nextName = nextName;
        Ui.Image(canvas.Transform, null, backgroundColor, "Background");
        screen.Open(canvas.Transform);
    }

    protected override void OnFrame()
    {
        if (!Input.KeyDown(Key.PageDown))
            return;
        // Persistent canvases, such as the loading screen's, would survive the scene change.
        foreach (var canvas in Canvas.All.ToArray())
            Destroy(canvas.SceneObject);
        Scenes.Load(GetSceneName(nextName));
    }
}
