namespace Tamberlyn.Game;

/// <summary>
/// Shows the land beyond the loaded chunks as a coarse model in the haze, so that players see from a hill where they could go.
/// The last of the loaded chunks dissolve into it. Neither is drawn where nearer hills hide it.
/// </summary>
sealed class DistantLand : Component
{
    /// <summary>Tiles are needed from this many blocks before the draw distance on. The shaders dissolve the chunks behind it.</summary>
    const float EdgeWidth = 24;

    /// <summary>From these distances on, tiles show their second and third model.</summary>
    const float SecondModelDistance = 144, ThirdModelDistance = 320;

    /// <summary>Buildings are modelled up to this multiple of the draw distance before the land appears.</summary>
    const float PreparedRange = 3;

    /// <summary>Columns of chunks have dissolved completely this many blocks before the draw distance, or a little earlier.</summary>
    const float TransitionEnd = 3;

    /// <summary>
    /// Loaded chunks are always shown up to this distance, so that players on a high tower see what they build. With a longer one, the ground below
    /// would have a hole.
    /// </summary>
    const float MinReach = 20;

    /// <summary>A camera that moves farther than this in one frame comes to land that isn't loaded yet. In blocks.</summary>
    const float JumpDistance = 32;

    /// <summary>Until it is loaded, the distant land begins there, and fills the gaps between the chunks. In blocks.</summary>
    const float LoadingReach = 54;

    /// <summary>The time in which the loading of chunks begins after a jump.</summary>
    const float MinLoadingSeconds = 1;

    const string DrawDistanceProperty = "_DrawDistance", GroundDistanceProperty = "_GroundDistance", EdgeSharpnessProperty = "_EdgeSharpness";

    /// <summary>The range of the edge's sharpness, per block, and how fast it grows when the player stops, per second.</summary>
    const float MinEdgeSharpness = 0.5f, MaxEdgeSharpness = 100, EdgeSharpening = 6;

    /// <summary>In blocks per second. The camera of a player who stands may move a little.</summary>
    const float MinEyeSpeed = 0.3f;

    static LandHorizon? horizon;

    static readonly Func<Bounds, bool> isHidden = static bounds => horizon?.IsHidden(bounds) == true;

    static readonly Func<Bounds, bool> isChunkHidden = static bounds => Vector2.Distance(new(bounds.Center.X, bounds.Center.Z), edgeCenter) > edgeDistance || isHidden(bounds);

    /// <summary>Loaded chunks whose middle is farther away than this have dissolved completely. In blocks.</summary>
    static float edgeDistance;
    static Vector2 edgeCenter;

    static DistantBuildings? buildings;
    static BuiltColumns? builtColumns;
    static bool isOutdated;

    readonly List<Tile> tiles = [];
    DistantLandMesher? mesher;
    Material? material;
    float selectedRange, selectedGroundReach;
    float? jumpTime;
    float edgeSharpness = MinEdgeSharpness;
    Vector3 lastEye;

    /// <summary>The model exists, so the fog may end beyond the loaded chunks.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>False in caves and under water, where the land could show through chunks that aren't loaded.</summary>
    public static bool IsInSight { get; set; } = true;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += Reset;

    /// <summary>Called on any thread for all recorded changes.</summary>
    /// <param name="index">The world block index of the cell.</param>
    /// <param name="block">The new block.</param>
    /// <param name="isNew">False while a loaded chunk applies an earlier change.</param>
    public static void OnBlockChanged(int index, ushort block, bool isNew)
    {
        horizon?.OnBlockChanged(BlockUtil.GetWorldPositionByIndex(index));
        if (!isNew)
            return;
        builtColumns?.OnBlockChanged(index, block);
        buildings?.OnBlockChanged(index);
    }

    /// <summary>Takes over new colours and graphics settings.</summary>
    public static void Redraw() => isOutdated = IsReady;

    protected override void OnEnable()
    {
        WorldEntity.OnGameReadyEvent += Build;
        BlockTextureManager.TexturesApplied += Redraw;
    }

    protected override void OnDisable()
    {
        WorldEntity.OnGameReadyEvent -= Build;
        BlockTextureManager.TexturesApplied -= Redraw;
    }

    protected override void OnDestroy()
    {
        Reset();
        Destroy(material);
        tiles.ForEach(static tile => tile.Release());
    }

    protected override void OnLateFrame()
    {
        if (!IsReady || horizon is null || Camera.Main.OrNull()?.Transform.Position is not { } eye)
            return;
        if (isOutdated)
            Repaint();
        var reach = GetReach(eye);
        var groundReach = IsLoadingAround(eye) ? Math.Min(reach, LoadingReach) : reach;
        SharpenEdge(eye);
        ShaderGlobals.SetFloat(DrawDistanceProperty, IsInSight ? reach : 0);
        ShaderGlobals.SetFloat(GroundDistanceProperty, groundReach);
        var range = IsInSight ? RenderSettings.FogEnd : 0;
        if (!horizon.Update(eye, reach) && MathF.Abs(range - selectedRange) < 1 && MathF.Abs(groundReach - selectedGroundReach) < 1 && reach - TransitionEnd <= edgeDistance)
            return;
        (selectedRange, selectedGroundReach) = (range, groundReach);
        // Until the next update, the eye may come nearer, or sink, which makes the reach longer. Beside a cliff it can grow even more, which the check above notices.
        (edgeCenter, edgeDistance) = (new(eye.X, eye.Z), IsInSight ? GetReach(eye - 2 * LandHorizon.MaxMove * Vector3.UnitY) - TransitionEnd + LandHorizon.MaxMove : float.PositiveInfinity);
        ChunkEntityPool.HideOccluded(isChunkHidden);
        buildings?.Show(new(eye.X, eye.Z), reach, eye.Y - WorldEntity.DrawDistance, range > 0 ? range + LandHorizon.MaxMove : 0, isHidden);
        foreach (var tile in tiles)
            tile.Show(IsInSight, new(eye.X, eye.Z), groundReach - EdgeWidth - LandHorizon.MaxMove, range + LandHorizon.MaxMove);
    }

    /// <summary>Whether chunks are still missing after the player has come into the world or to another part of it.</summary>
    bool IsLoadingAround(Vector3 eye)
    {
        if (Vector3.Distance(eye, lastEye) > JumpDistance)
            jumpTime = Time.Now;
        else if (Time.Now > jumpTime + MinLoadingSeconds && WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork && !WorldGeneration.HasMesherBacklog)
            jumpTime = null;
        return jumpTime is not null;
    }

    /// <summary>Chunks at the edge are half dissolved while the player moves past them, but not for longer.</summary>
    void SharpenEdge(Vector3 eye)
    {
        var isMoving = Vector3.Distance(eye, lastEye) > MinEyeSpeed * Time.Delta;
        lastEye = eye;
        edgeSharpness = Math.Clamp(edgeSharpness * MathF.Exp((isMoving ? -EdgeSharpening : EdgeSharpening) * Time.Delta), MinEdgeSharpness, MaxEdgeSharpness);
        ShaderGlobals.SetFloat(EdgeSharpnessProperty, edgeSharpness);
    }

    /// <summary>How far the loaded chunks reach along the ground, in blocks. They fill a sphere around the player, who may be high above it.</summary>
    static float GetReach(Vector3 eye)
    {
        var (x, _, z) = Vector3Int.CellOf(eye);
        var ground = BlockUtil.IsOutsideWorld(x, z) ? PerlinNoise.WaterLevel : Math.Max(PerlinNoise.GetHeightMap(x, z), PerlinNoise.WaterLevel);
        var height = Math.Max(eye.Y - ground, 0);
        return MathF.Sqrt(Math.Max(WorldEntity.DrawDistance * WorldEntity.DrawDistance - height * height, MinReach * MinReach));
    }

    static void Reset()
    {
        buildings?.Dispose();
        (IsReady, IsInSight, isOutdated, horizon, buildings, builtColumns) = (false, true, false, null, null, null);
        (edgeCenter, edgeDistance) = (default, 0);
        ShaderGlobals.SetFloat(DrawDistanceProperty, 0);
    }

    async void Build()
    {
        if (ServerScene.IsHeadLessServer || WorldEntity.Instance is not { type: not WorldType.Empty } world)
            return;
        var (tileMeshes, ownHorizon, columns, ownMesher) = (Array.Empty<Mesh[]>(), (LandHorizon?)null, (BuiltColumns?)null, (DistantLandMesher?)null);
        await WorldWork.Current.Run(() =>
        {
            ownHorizon = new LandHorizon(WorldConstants.WorldBlockSizeX, PerlinNoise.GetHeightMap, IsSurfaceShown);
            WorldHost.Edits.ForEachEdit((index, _) => ownHorizon.OnBlockChanged(BlockUtil.GetWorldPositionByIndex(index)));
            columns = new();
            ownMesher = new(world, columns);
            tileMeshes = ownMesher.CreateTiles();
        });
        if (!this.Exists() || ownHorizon is null || columns is null)
            return;
        var ownBuildings = new DistantBuildings(Transform, columns, RecreateTile);
        (horizon, builtColumns, buildings, mesher) = (ownHorizon, columns, ownBuildings, ownMesher);
        // The land has room for the buildings, so it appears together with them.
        if (LocalPlayer.Instance?.Entity.Transform.Position is { } eye)
            await ownBuildings.Prepare(new(eye.X, eye.Z), WorldEntity.DrawDistance, WorldEntity.DrawDistance * PreparedRange);
        if (!this.Exists() || buildings != ownBuildings)
            return;
        material = new Material(Shader.Find("DistantLand"));
        foreach (var meshes in tileMeshes)
            AddTile(meshes);
        IsReady = true;
    }

    /// <summary>Models the land again in the current colours. The old models stay until the new ones are ready.</summary>
    async void Repaint()
    {
        isOutdated = false;
        var (tileMeshes, newMesher) = (Array.Empty<Mesh[]>(), new DistantLandMesher(WorldEntity.Instance!, builtColumns!));
        await WorldWork.Current.Run(() =>
        {
            tileMeshes = newMesher.CreateTiles();
        });
        if (!this.Exists() || !IsReady || tileMeshes.Length == 0)
            return;
        mesher = newMesher;
        tiles.ForEach(static tile => tile.Release());
        tiles.Clear();
        foreach (var meshes in tileMeshes)
            AddTile(meshes);
        selectedRange = float.NaN;
        buildings?.Redraw();
    }

    /// <summary>A building may have its own ground now, or stand in a pit.</summary>
    void RecreateTile(int x, int z)
    {
        const int Width = DistantLandMesher.TileWidth;
        if (mesher is not null && tiles.ElementAtOrDefault(x / Width * (WorldConstants.WorldBlockSizeZ / Width) + z / Width) is { } tile)
            tile.Replace(mesher.RecreateTile(x / Width, z / Width));
    }

    /// <summary>While chunks are loading, the land behind them shows through the gaps.</summary>
    static bool IsSurfaceShown(int x, int z)
    {
        if (BlockUtil.IsOutsideWorld(x, z))
            return false;
        int ground = PerlinNoise.GetHeightMap(x, z);
        // The chunk above draws the top of a chunk's highest cells.
        return ChunkProvider.SafeGet(x, ground, z) is { entity: not null } && ChunkProvider.SafeGet(x, ground + 1, z) is { entity: not null }
            && IsSlopeShown(x, ground - 16, z) && IsSlopeShown(x, ground - 32, z);
    }

    /// <summary>Chunks inside a hill have no mesh, but those at its steep sides do.</summary>
    static bool IsSlopeShown(int x, int y, int z) =>
        y < 0 || ChunkProvider.SafeGet(x, y, z) is { isSpawned: true } chunk && (chunk.entity is not null || !chunk.isAddedToMesherList);

    void AddTile(Mesh[] meshes)
    {
        var renderer = new SceneObject(nameof(DistantLand), Transform).Add<MeshRenderer>();
        var filter = renderer.SceneObject.Add<MeshFilter>();
        // The position of a block is its center.
        renderer.Transform.Position = new(-0.5f, 0, -0.5f);
        (renderer.SharedMaterial, renderer.CastShadows, renderer.ReceiveShadows, renderer.Enabled) = (material, false, false, false);
        tiles.Add(new(renderer, filter, meshes));
    }

    sealed class Tile(MeshRenderer renderer, MeshFilter filter, Mesh[] meshes)
    {
        readonly Vector2 min = new(meshes[0].Bounds.Min.X, meshes[0].Bounds.Min.Z), max = new(meshes[0].Bounds.Max.X, meshes[0].Bounds.Max.Z);

        public void Release()
        {
            if (renderer.Exists())
                Destroy(renderer.SceneObject);
            Array.ForEach(meshes, static mesh => Destroy(mesh));
        }

        public void Replace(Mesh[] newMeshes)
        {
            filter.SharedMesh = newMeshes[Math.Max(Array.IndexOf(meshes, filter.SharedMesh), 0)];
            Array.ForEach(meshes, static mesh => Destroy(mesh));
            meshes = newMeshes;
        }

        /// <summary>Shows the tile if a part of it is at this distance from a point and no hill hides it.</summary>
        public void Show(bool isShown, Vector2 point, float minDistance, float maxDistance)
        {
            var distance = Vector2.Distance(point, Vector2.Clamp(point, min, max));
            var isInRange = isShown && distance < maxDistance && Vector2.Max(Vector2.Abs(point - min), Vector2.Abs(point - max)).Length() > minDistance;
            if (isInRange)
                filter.SharedMesh = meshes[distance < SecondModelDistance ? 0 : distance < ThirdModelDistance ? 1 : 2];
            renderer.Enabled = isInRange && horizon?.IsHidden(meshes[0].Bounds) == false;
        }
    }
}
