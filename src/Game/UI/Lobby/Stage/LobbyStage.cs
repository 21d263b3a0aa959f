/*
 * Builds the scene behind the lobby and keeps it moving. Build sets up the camera, the anchors and
 * the character at once, then starts AddLandscape, which awaits the landscape mesh before it adds
 * the renderer and the clouds. OnFrame sways the camera and moves the clouds, whose list is empty
 * until then. The mesh task is static and shared by successive stages, while the objects that show
 * it belong to one stage.
 */
namespace Tamberlyn.Game;

/// <summary>The 3D scene behind the lobby's menus: a landscape with drifting clouds, and the player's character in front of it.</summary>
public sealed class LobbyStage : Component
{
    const int CloudCount = 22;
    const float CloudSpeed = 1.2f;
    const float CloudRange = 260;

    /// <summary>Built once per process, on a worker.</summary>
    static Task<DioramaMesh>? landscape;

    readonly List<Transform> clouds = [];
    LobbyStageData data = null!;
    Transform camera = null!;

    /// <summary>The landscape is still being built behind the loading screen.</summary>
    public bool IsLoading { get; private set; }

    public PlayerEntityPreview Character { get; private set; } = null!;

    // Points on the ground. Their forward direction is towards the camera.
    public Transform CharacterAnchor { get; private set; } = null!;

    public Transform ChestAnchor { get; private set; } = null!;

    /// <summary>Free ground in the middle distance, for showing a structure.</summary>
    public Transform ShowcaseAnchor { get; private set; } = null!;

    public static LobbyStage Build()
    {
        var stage = new SceneObject(nameof(LobbyStage)).Add<LobbyStage>();
        var data = stage.data = LobbyStageData.Load();
        var camera = new SceneObject("Camera", stage.Transform).Add<Camera>();
        (camera.IsMain, camera.FieldOfView, camera.FarPlane, camera.CullingMask) = (true, data.fieldOfView, 500, RenderLayers.ThirdPersonMask);
        stage.camera = camera.Transform;
        // Needs the data and the camera, which are both assigned above.
        stage.MoveCamera();
        stage.CharacterAnchor = stage.AddAnchor("Character", data.characterPosition);
        stage.ChestAnchor = stage.AddAnchor("ChestAnchor", data.chestPosition);
        stage.ShowcaseAnchor = stage.AddAnchor("Showcase", data.showcasePosition);
        stage.Character = PlayerEntityPreview.BuildInScene(stage.CharacterAnchor);
        GroundShadow.BuildSpot(stage.CharacterAnchor, new(1.5f));
        // A headless run gets the camera, the anchors and the character, but neither landscape nor
        // showcase, and IsLoading stays false.
        if (App.IsHeadless)
            return stage;
        stage.AddLandscape().Forget();
        var showcase = new SceneObject("Structure", stage.ShowcaseAnchor).Add<StructureToChunk>();
        (showcase.structureDatas, showcase.lightData) = (data.showcase, data.showcaseLight);
        (showcase.Transform.LocalPosition, showcase.Transform.LocalEuler) = (Vector3.UnitY / 2, new(0, data.showcaseYaw, 0));
        return stage;
    }

    /// <summary>In OnStart, because the end of the previous world resets the environment.</summary>
    protected override void OnStart() => data.ApplyLighting();

    protected override void OnFrame()
    {
        MoveCamera();
        foreach (var cloud in clouds)
        {
            var x = cloud.Position.X + CloudSpeed * Time.UnscaledDelta;
            // A cloud that drifts past 260 starts again at -260.
            cloud.Position = cloud.Position with { X = x > CloudRange ? -CloudRange : x };
        }
    }

    /// <summary>Sways slowly around the character, who therefore stays in place on the screen.</summary>
    void MoveCamera()
    {
        // Swings between -2.5 and 2.5 degrees. A full cycle takes 2π / 0.15, about 42 seconds.
        var yaw = MathF.Sin(Time.UnscaledNow * 0.15f) * 2.5f;
        // Rotates the camera's offset around the character. The line below adds the same yaw to
        // the view direction, and the two have to stay equal to hold the character in place on the
        // screen.
        camera.Position = data.characterPosition + Vector3.Transform(data.cameraPosition - data.characterPosition, Angles.FromEuler(0, yaw, 0));
        camera.Euler = data.cameraRotation + new Vector3(0, yaw, 0);
    }

    Transform AddAnchor(string name, Vector3 position)
    {
        var anchor = new SceneObject(name, Transform).Transform;
        // Without the Y difference the anchor only turns about the vertical axis, so that what
        // stands on it doesn't tilt towards the camera.
        anchor.SetPositionAndRotation(position, Angles.LookRotation((data.cameraPosition - position) with { Y = 0 }, Vector3.UnitY));
        return anchor;
    }

    async Task AddLandscape()
    {
        // Released when the method ends in any way, after the finally block has already reset
        // IsLoading.
        using var waitAction = LoadingMenu.KeepOpen(nameof(LobbyStage));
        IsLoading = true;
        try
        {
            // The mesh builder looks up custom models with ChunkCustomMesh.Find, so this wait
            // comes before the worker starts.
            await ChunkCustomMesh.Ready;
            // The first stage creates the task and later ones await the same instance, so the data
            // of the first stage determines the landscape.
            var mesh = await (landscape ??= TaskProxy.Run(() => new DioramaMesh(LobbyLandscape.Generate(data), data.cameraPosition, data.sunDirection)));
            // The stage may have been destroyed during the awaits, and then there is nothing left
            // to attach objects to.
            if (!this.Exists())
                return;
            mesh.AddRenderer(new SceneObject("Landscape", Transform));
            AddClouds();
        }
        finally
        {
            IsLoading = false;
        }
    }

    void AddClouds()
    {
        // Without cloud shapes the sky stays empty. The length check also keeps the remainder
        // below from dividing by zero.
        if (WorldData.Instance is not { cloudList: { Length: > 0 } shapes })
            return;
        var random = new Random(data.seed);
        var material = CloudGeneration.CreateMaterial();
        for (var i = 0; i < CloudCount; i++)
        {
            var holder = new SceneObject("Cloud", Transform);
            // X is spread evenly: cloud 0 starts at -260, cloud 11 at 0 and cloud 21 at about 236.
            // Heights cycle through 52, 57, 62, 67 and 72, and only the depth is random.
            holder.Transform.Position = new((2f * i / CloudCount - 1) * CloudRange, 52 + i % 5 * 5, 110 + random.Next(170));
            holder.Add<MeshFilter>();
            var renderer = holder.Add<MeshRenderer>();
            (renderer.SharedMaterial, renderer.CastShadows) = (material, false);
            var cloud = holder.Add<StructureEntity>();
            cloud.data = shapes[i % shapes.Length];
            cloud.Create();
            clouds.Add(holder.Transform);
        }
    }
}
