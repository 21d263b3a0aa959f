namespace Tamberlyn.Game;

/// <summary>
/// Shows the land beyond the loaded chunks as a coarse model in the haze, so that players see from a hill where they could go.
/// The last of the loaded chunks dissolve into it.
/// </summary>
sealed class DistantLand : Component
{
    /// <summary>How far the player moves, in blocks, before the tiles are selected again.</summary>
    const float MinMove = 4;

    /// <summary>Tiles are needed from this many blocks before the draw distance on. The shaders dissolve the chunks behind it.</summary>
    const float EdgeWidth = 24;

    /// <summary>From these distances on, tiles show their second and third model.</summary>
    const float SecondModelDistance = 144, ThirdModelDistance = 320;

    const string DrawDistanceProperty = "_DrawDistance";

    readonly List<Tile> tiles = [];
    Material? material;
    Vector3 selectedFrom;
    float selectedRange;

    /// <summary>The model exists, so the fog may end beyond the loaded chunks.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>False in caves and under water, where the land could show through chunks that aren't loaded.</summary>
    public static bool IsInSight { get; set; } = true;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += Reset;

    protected override void OnEnable() => WorldEntity.OnGameReadyEvent += Build;

    protected override void OnDisable() => WorldEntity.OnGameReadyEvent -= Build;

    protected override void OnDestroy()
    {
        Reset();
        Destroy(material);
        tiles.ForEach(static tile => Array.ForEach(tile.Meshes, static mesh => Destroy(mesh)));
    }

    protected override void OnLateFrame()
    {
        if (!IsReady || Camera.Main.OrNull()?.Transform.Position is not { } eye)
            return;
        var isShown = IsInSight && SettingsManager.IsFogEnabled;
        var reach = GetReach(eye.Y);
        ShaderGlobals.SetFloat(DrawDistanceProperty, isShown ? reach : 0);
        var range = isShown ? RenderSettings.FogEnd : 0;
        if (Vector3.DistanceSquared(eye, selectedFrom) < MinMove * MinMove && MathF.Abs(range - selectedRange) < 1)
            return;
        (selectedFrom, selectedRange) = (eye, range);
        foreach (var tile in tiles)
            tile.Show(isShown, new(eye.X, eye.Z), reach - EdgeWidth - MinMove, range + MinMove);
    }

    /// <summary>How far the loaded chunks reach along the ground, in blocks. They fill a sphere around the player, who may be high above it.</summary>
    static float GetReach(float eyeLevel)
    {
        var height = Math.Max(eyeLevel - PerlinNoise.WaterLevel, 0);
        return MathF.Sqrt(Math.Max(WorldEntity.DrawDistance * WorldEntity.DrawDistance - height * height, 1));
    }

    static void Reset()
    {
        (IsReady, IsInSight) = (false, true);
        ShaderGlobals.SetFloat(DrawDistanceProperty, 0);
    }

    async void Build()
    {
        if (ServerScene.IsHeadLessServer || WorldEntity.Instance is not { type: not WorldType.Empty } world)
            return;
        Mesh[][]? tileMeshes = null;
        await WorldWork.Current.Run(() => tileMeshes = new DistantLandMesher(world).CreateTiles());
        if (!this.Exists() || tileMeshes is null)
            return;
        material = new Material(Shader.Find("DistantLand"));
        foreach (var meshes in tileMeshes)
            AddTile(meshes);
        IsReady = true;
    }

    void AddTile(Mesh[] meshes)
    {
        var renderer = new SceneObject(nameof(DistantLand), Transform).Add<MeshRenderer>();
        var filter = renderer.SceneObject.Add<MeshFilter>();
        (renderer.SharedMaterial, renderer.CastShadows, renderer.ReceiveShadows, renderer.Enabled) = (material, false, false, false);
        tiles.Add(new(renderer, filter, meshes));
    }

    sealed record Tile(MeshRenderer Renderer, MeshFilter Filter, Mesh[] Meshes)
    {
        readonly Vector2 min = new(Meshes[0].Bounds.Min.X, Meshes[0].Bounds.Min.Z), max = new(Meshes[0].Bounds.Max.X, Meshes[0].Bounds.Max.Z);

        /// <summary>Shows the tile if a part of it is at this distance from a point.</summary>
        public void Show(bool isShown, Vector2 point, float minDistance, float maxDistance)
        {
            var distance = Vector2.Distance(point, Vector2.Clamp(point, min, max));
            Renderer.Enabled = isShown && distance < maxDistance && Vector2.Max(Vector2.Abs(point - min), Vector2.Abs(point - max)).Length() > minDistance;
            if (Renderer.Enabled)
                Filter.SharedMesh = Meshes[distance < SecondModelDistance ? 0 : distance < ThirdModelDistance ? 1 : 2];
        }
    }
}
