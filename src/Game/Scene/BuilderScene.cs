namespace Tamberlyn.Game;

/// <summary>The scenes of the player builder and of the developer's structure editor.</summary>
public sealed class BuilderScene : Component
{
    public const string EditorSceneName = "structure-editor";

    public static void BuildPlayerBuilder() => BuildAfterStartUp(static () =>
    {
        AnalyticsManager.LogEvent("open_builder_scene");
        BuildView<PlayerBuilderCamera>(PlayerBuilderInterface.Build(Ui.Canvas("Canvas", CanvasOrder.Hud).Transform));
    }).Forget();

    public static void BuildEditor() =>
        BuildAfterStartUp(static () => BuildView<MapBuilderCamera>(StructureEditorInterface.Build(Ui.Canvas("Canvas", CanvasOrder.Hud).Transform))).Forget();

    protected override void OnStart()
    {
        LobbyStageData.Load().ApplyLighting();
        // The camera mostly looks down, where the sky has the horizon's color.
        RenderSettings.HorizonColor = new(0.5f, 0.7f, 0.92f);
        RenderSettings.Fog = false;
        RenderSettings.SunDirection = Vector3.Normalize(BlockMeshView.SunDirection);
        RenderSettings.SunColor = new(0.9f, 0.88f, 0.82f);
    }

    /// <summary>A scene that is opened with --scene has skipped the loading scene.</summary>
    static async Task BuildAfterStartUp(Action build)
    {
        if (!GameManager.IsInitialized)
            await GameManager.Initialize();
        build();
    }

    static void BuildView<TCamera>(BuilderInterface ui) where TCamera : BuilderCamera, new()
    {
        var scene = new SceneObject(nameof(BuilderScene)).Add<BuilderScene>();
        BuilderCamera.Build<TCamera>(ui);
        MapBuilderGrid.Build(ui.Spawner.Settings);
        RaycastHighlighter.Build(ui);
        var blocks = BlockMeshView.Build("Blocks", scene.Transform);
        blocks.Transform.LocalPosition = CellPicker.ToPos(Vector3Int.Zero);
        blocks.Show(ui.Spawner.BlockDictionary);
        ui.Spawner.BlocksChanged += () => blocks.Show(ui.Spawner.BlockDictionary);
    }
}
