namespace Tamberlyn.Game;

/// <summary>
/// Shows the land beyond the loaded chunks as a coarse model in the haze, so that players see from a hill where they could go.
/// The last of the loaded chunks dissolve into it.
/// </summary>
sealed class DistantLand : Component
{
    /// <summary>How far the player moves, in blocks, before the tiles are selected again.</summary>
    const float MinMove = 4;

    /// <summary>Tiles are needed from this fraction of the draw distance on. The shaders dissolve the chunks behind it.</summary>
    const float Start = 0.75f;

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
        tiles.ForEach(static tile => Destroy(tile.Mesh));
    }

    protected override void OnLateFrame()
    {
        if (!IsReady || Camera.Main.OrNull()?.Transform.Position is not { } eye)
            return;
        var isShown = IsInSight && SettingsManager.IsFogEnabled;
        ShaderGlobals.SetFloat(DrawDistanceProperty, isShown ? WorldEntity.DrawDistance : 0);
        var range = isShown ? RenderSettings.FogEnd : 0;
        if (Vector3.DistanceSquared(eye, selectedFrom) < MinMove * MinMove && MathF.Abs(range - selectedRange) < 1)
            return;
        (selectedFrom, selectedRange) = (eye, range);
        foreach (var tile in tiles)
            tile.Renderer.Enabled = isShown && tile.IsBetween(new(eye.X, eye.Z), WorldEntity.DrawDistance * Start - MinMove, range + MinMove);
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
        Mesh[]? meshes = null;
        await WorldWork.Current.Run(() => meshes = new DistantLandMesher(world).CreateTiles());
        if (!this.Exists() || meshes is null)
            return;
        material = new Material(Shader.Find("DistantLand"));
        foreach (var mesh in meshes)
            AddTile(mesh);
        IsReady = true;
    }

    void AddTile(Mesh mesh)
    {
        var renderer = new SceneObject(nameof(DistantLand), Transform).Add<MeshRenderer>();
        renderer.SceneObject.Add<MeshFilter>().SharedMesh = mesh;
        (renderer.SharedMaterial, renderer.CastShadows, renderer.ReceiveShadows, renderer.Enabled) = (material, false, false, false);
        tiles.Add(new(renderer, mesh));
    }

    sealed record Tile(MeshRenderer Renderer, Mesh Mesh)
    {
        readonly Vector2 min = new(Mesh.Bounds.Min.X, Mesh.Bounds.Min.Z), max = new(Mesh.Bounds.Max.X, Mesh.Bounds.Max.Z);

        /// <summary>Whether a part of the tile is at this distance from a point.</summary>
        public bool IsBetween(Vector2 point, float minDistance, float maxDistance) =>
            Vector2.Distance(point, Vector2.Clamp(point, min, max)) < maxDistance && Vector2.Max(Vector2.Abs(point - min), Vector2.Abs(point - max)).Length() > minDistance;
    }
}
