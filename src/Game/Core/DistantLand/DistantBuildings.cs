using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>
/// Shows the buildings beyond the loaded chunks as they are: with their walls, roofs, windows and lamps. Workers model them tile by tile, the nearest first,
/// and again after a change. A tile has a model for each column of chunks, which takes over where that column is not loaded, and one of the whole tile for
/// greater distances.
/// </summary>
/// <param name="parent">The parent of the models.</param>
/// <param name="columns">Where there are buildings.</param>
/// <param name="onTileChanged">Receives the position of a tile that has new models after an edit.</param>
sealed class DistantBuildings(Transform parent, BuiltColumns columns, Action<int, int> onTileChanged) : IDisposable
{
    public const int TileWidth = 32;

    const int ColumnsPerTile = TileWidth / BuiltColumns.Width;

    /// <summary>Light from so many blocks around a tile is taken into account.</summary>
    const int Margin = 8;

    /// <summary>Single columns are shown up to this many blocks beyond the loaded chunks.</summary>
    const float ColumnRange = 16;

    /// <summary>A column appears this many blocks before the loaded one begins to dissolve. Until then they are alike, so nobody sees it.</summary>
    const float Overlap = 8;

    /// <summary>Models are made and kept up to this many blocks beyond the range where they are visible.</summary>
    const float BuildMargin = 32, KeepMargin = 96;

    const double SecondsBeforeRebuild = 2;

    /// <summary>The number of tiles that are modelled at the same time.</summary>
    const int BatchSize = 4;

    /// <summary>With more in all models, new ones must be smaller, or a guest could slow the frames of everybody who looks that way.</summary>
    const int MaxTotalVertices = 3_000_000;
    const int MaxVerticesInCrowd = 10_000;

    [ThreadStatic] static BuildingMesher? mesher;

    readonly List<Tile> tiles = [.. CreateTiles(columns)];
    readonly ConcurrentQueue<int> changes = [];
    readonly Dictionary<Material, Material> materials = [];
    readonly List<Material> ownMaterials = [];
    bool isBuilding, isDisposed;
    Vector2 eye;
    float reach, lowestLoaded, range;
    Func<Bounds, bool> isHidden = static _ => false;

    public void Dispose()
    {
        isDisposed = true;
        tiles.ForEach(static tile => tile.Release());
        ownMaterials.ForEach(static material => EngineObject.Destroy(material));
    }

    /// <summary>Models everything again, for new textures or graphics settings.</summary>
    public void Redraw()
    {
        materials.Clear();
        foreach (var tile in tiles)
            tile.IsStale |= tile.HasModels;
    }

    /// <summary>Any thread may call this.</summary>
    public void OnBlockChanged(int index) => changes.Enqueue(index);

    /// <summary>Shows what the camera can see.</summary>
    /// <param name="position">Of the camera.</param>
    /// <param name="loadedRange">How far the loaded chunks reach, in blocks.</param>
    /// <param name="loadedBottom">The height at which they end below the camera.</param>
    /// <param name="visibleRange">How far the land is visible; 0 shows nothing.</param>
    /// <param name="isBehindHills">Whether hills hide a box.</param>
    public void Show(Vector2 position, float loadedRange, float loadedBottom, float visibleRange, Func<Bounds, bool> isBehindHills)
    {
        (eye, reach, lowestLoaded, range, isHidden) = (position, loadedRange, loadedBottom, visibleRange, isBehindHills);
        ReadChanges();
        foreach (var tile in tiles)
            tile.Show(eye, reach, lowestLoaded, range, isHidden);
        if (!isBuilding)
            BuildTiles().Forget();
    }

    /// <summary>Completes when everything in the visible range has its models.</summary>
    public Task Prepare(Vector2 position, float loadedRange, float visibleRange)
    {
        (eye, reach, range) = (position, loadedRange, visibleRange);
        return BuildTiles();
    }

    static IEnumerable<Tile> CreateTiles(BuiltColumns columns)
    {
        for (var x = 0; x < WorldConstants.WorldBlockSizeX; x += TileWidth)
            for (var z = 0; z < WorldConstants.WorldBlockSizeZ; z += TileWidth)
                yield return new Tile(x, z) { IsStale = IsBuilt(columns, x, z) };
    }

    static bool IsBuilt(BuiltColumns columns, int x, int z)
    {
        for (var i = 0; i < ColumnsPerTile * ColumnsPerTile; i++)
            if (columns.IsBuilt(x + i / ColumnsPerTile * BuiltColumns.Width, z + i % ColumnsPerTile * BuiltColumns.Width))
                return true;
        return false;
    }

    void ReadChanges()
    {
        while (changes.TryDequeue(out var index))
        {
            var cell = BlockUtil.GetWorldPositionByIndex(index);
            if (BlockUtil.IsOutsideWorld(cell) || !columns.IsBuilt(cell.X, cell.Z))
                continue;
            var tile = tiles[cell.X / TileWidth * (WorldConstants.WorldBlockSizeZ / TileWidth) + cell.Z / TileWidth];
            (tile.IsStale, tile.BuildTime) = (true, Time.Now + SecondsBeforeRebuild);
        }
    }

    /// <summary>Models all tiles that need it, a few at a time.</summary>
    async Task BuildTiles()
    {
        isBuilding = true;
        try
        {
            while (!isDisposed && TakeNextTiles() is { Length: > 0 } batch)
            {
                var models = new List<Model>[batch.Length];
                var areNear = Array.ConvertAll(batch, tile => tile.GetDistance(eye) < reach + ColumnRange + BuildMargin);
                var maxVertices = tiles.Sum(static tile => tile.VertexCount) < MaxTotalVertices ? BuildingMesher.MaxVertices : MaxVerticesInCrowd;
                await Task.WhenAll(batch.Select((tile, i) => WorldWork.Current.Run(() => models[i] = CreateModels(tile.X, tile.Z, areNear[i], maxVertices))));
                for (var i = 0; i < batch.Length && !isDisposed; i++)
                {
                    batch[i].Replace(models[i] ?? [], areNear[i], parent, FindMaterial);
                    batch[i].Show(eye, reach, lowestLoaded, range, isHidden);
                    if (batch[i].BuildTime > 0)
                        onTileChanged(batch[i].X, batch[i].Z);
                }
            }
        }
        finally
        {
            isBuilding = false;
        }
    }

    /// <summary>Releases what is too far away, and returns the nearest tiles that need new models.</summary>
    Tile[] TakeNextTiles()
    {
        var columnRange = reach + ColumnRange;
        var hasNext = false;
        foreach (var tile in tiles)
        {
            var distance = tile.GetDistance(eye);
            if (distance > columnRange + KeepMargin)
                tile.ReleaseColumns();
            if (distance > range + KeepMargin && tile.Release())
                tile.IsStale = true;
            tile.IsStale |= distance < columnRange && tile is { HasModels: true, HasColumns: false };
            hasNext |= IsNext(tile);
        }
        if (!hasNext)
            return [];
        var next = tiles.Where(IsNext).OrderBy(tile => tile.GetDistance(eye)).Take(BatchSize).ToArray();
        foreach (var tile in next)
            tile.IsStale = false;
        return next;
    }

    bool IsNext(Tile tile) => tile.IsStale && tile.BuildTime <= Time.Now && tile.GetDistance(eye) < range + BuildMargin;

    /// <summary>The material of loaded chunks, for land that isn't loaded.</summary>
    Material FindMaterial(Material material)
    {
        if (materials.TryGetValue(material, out var found))
            return found;
        var copy = material.Copy();
        copy.SetFloat("_IsDistant", 1);
        // Without its crops, a field would look like a dark hole.
        copy.MaxDistance = float.PositiveInfinity;
        copy.SetKeyword("DISTANT_GROUND");
        ownMaterials.Add(copy);
        return materials[material] = copy;
    }

    List<Model> CreateModels(int x, int z, bool withColumns, int maxVertices)
    {
        var models = new List<Model>();
        using var cells = CreateCells(x, z);
        var ownMesher = mesher ??= new();
        for (var i = 0; i < ColumnsPerTile * ColumnsPerTile && withColumns; i++)
        {
            var offset = new Vector3Int(i / ColumnsPerTile, 0, i % ColumnsPerTile) * BuiltColumns.Width;
            if (columns.IsBuilt(x + offset.X, z + offset.Z))
                AddModel(offset, BuiltColumns.Width, isColumn: true);
        }
        AddModel(default, TileWidth, isColumn: false);
        return models;

        void AddModel(Vector3Int offset, int width, bool isColumn)
        {
            var data = new ChunkMesh();
            ownMesher.Add(cells, offset + new Vector3Int(Margin, 1, Margin), new(width, cells.Size.Y - 2, width), isColumn ? BuildingDetail.Near : BuildingDetail.Far, data);
            if (data.vertices.Count == 0 || data.vertices.Count > maxVertices)
            {
                data.ClearArrays();
                return;
            }
            var mesh = new Mesh(nameof(DistantBuildings)) { IsDrawOnly = true };
            data.CopyTo(mesh);
            models.Add(new(mesh, data, new Vector3Int(x, cells.Origin.Y + 1, z) + offset, width, isColumn));
        }
    }

    /// <summary>The cells of a tile and of a margin around it.</summary>
    public BuildingCells CreateCells(int x, int z)
    {
        var (bottom, top) = (WorldConstants.WorldBlockSizeY, 0);
        for (var i = 0; i < TileWidth * TileWidth; i++)
            if (x + i / TileWidth is var builtX && z + i % TileWidth is var builtZ && columns.IsBuilt(builtX, builtZ))
                (bottom, top) = (Math.Min(bottom, columns.GetGround(builtX, builtZ)), Math.Max(top, Math.Max((int)PerlinNoise.GetHeightMap(builtX, builtZ), columns.GetTop(builtX, builtZ))));
        bottom = Math.Max(bottom - BuildingCells.GroundLayers, 0);
        var cells = new BuildingCells(new(x - Margin, bottom, z - Margin), new(TileWidth + 2 * Margin, top + 3 - bottom, TileWidth + 2 * Margin));
        for (var i = 0; i < cells.Size.X; i++)
            for (var k = 0; k < cells.Size.Z; k++)
                cells.AddGround(i, k, columns.HasGround(cells.Origin.X + i, cells.Origin.Z + k), FindLowestGround(cells.Origin.X + i, cells.Origin.Z + k));
        if (VillageSystemStandard.Instance?.villageSystem is { } system)
            foreach (var house in system.builtHouses)
                cells.AddHouse(house, system.villageData);
        for (var i = 0; i < cells.Size.X; i++)
            for (var k = 0; k < cells.Size.Z; k++)
                if (columns.HasEdits(cells.Origin.X + i, cells.Origin.Z + k))
                    AddEdits(cells, i, k);
        cells.Complete();
        return cells;
    }

    /// <summary>Beside a hole, the ground can be seen down to this height.</summary>
    int FindLowestGround(int x, int z)
    {
        var lowest = WorldConstants.WorldBlockSizeY;
        foreach (var (stepX, stepZ) in (ReadOnlySpan<(int, int)>)[(0, 0), (-1, 0), (1, 0), (0, -1), (0, 1)])
            if (!BlockUtil.IsOutsideWorld(x + stepX, z + stepZ))
                lowest = Math.Min(lowest, columns.GetGround(x + stepX, z + stepZ));
        return lowest;
    }

    static void AddEdits(BuildingCells cells, int x, int z)
    {
        for (var y = 0; y < cells.Size.Y; y++)
            if (WorldEntity.Instance?.Edits.GetRecordedChange(cells.Origin + new Vector3Int(x, y, z)) is { } edit)
                cells.SetBlock(x, y, z, edit.Block, edit.State);
    }

    /// <param name="Mesh">The mesh, whose origin is at the position.</param>
    /// <param name="Data">The source of the mesh, which knows the materials.</param>
    /// <param name="Position">In blocks.</param>
    /// <param name="Width">In blocks.</param>
    /// <param name="IsColumn">Shows one column of chunks instead of the whole tile.</param>
    sealed record Model(Mesh Mesh, ChunkMesh Data, Vector3Int Position, int Width, bool IsColumn);

    sealed class Tile(int x, int z)
    {
        readonly List<(Model Model, MeshRenderer Renderer)> models = [];

        public int X => x;

        public int Z => z;

        public bool HasModels => models.Count > 0;

        public int VertexCount => models.Sum(static entry => entry.Model.Mesh.VertexCount);

        /// <summary>The models include those of single columns.</summary>
        public bool HasColumns { get; private set; }

        /// <summary>It has buildings whose model is missing or outdated.</summary>
        public bool IsStale { get; set; }

        /// <summary>The next model isn't made before, so that a builder's edits are taken together.</summary>
        public double BuildTime { get; set; }

        public float GetDistance(Vector2 eye) => Vector2.Distance(eye, Vector2.Clamp(eye, new(x, z), new(x + TileWidth, z + TileWidth)));

        public void Show(Vector2 eye, float reach, float lowestLoaded, float range, Func<Bounds, bool> isHidden)
        {
            var distance = models.Count > 0 ? GetDistance(eye) : 0;
            foreach (var (model, renderer) in models)
            {
                var center = new Vector2(model.Position.X, model.Position.Z) + new Vector2(model.Width - 1) / 2;
                var isLoaded = model.IsColumn && Vector2.Distance(eye, center) <= reach - Overlap && renderer.Bounds.Max.Y >= lowestLoaded;
                renderer.Enabled = distance < range && model.IsColumn == distance < reach + ColumnRange && !isLoaded && !isHidden(renderer.Bounds);
            }
        }

        public void ReleaseColumns()
        {
            if (HasColumns)
                Release(static model => model.IsColumn);
            HasColumns = false;
        }

        /// <summary>Returns false if there was nothing to release.</summary>
        public bool Release() => Release(static _ => true);

        public void Replace(List<Model> newModels, bool haveColumns, Transform parent, Func<Material, Material> findMaterial)
        {
            HasColumns = haveColumns;
            Release();
            foreach (var model in newModels)
            {
                var renderer = new SceneObject(nameof(DistantBuildings), parent).Add<MeshRenderer>();
                renderer.Transform.Position = model.Position;
                renderer.SceneObject.Add<MeshFilter>().SharedMesh = model.Mesh;
                renderer.SharedMaterials = [.. Chunk.GetMaterials(model.Data).Select(findMaterial)];
                (renderer.CastShadows, renderer.ReceiveShadows, renderer.Enabled) = (false, false, false);
                model.Data.ClearArrays();
                models.Add((model, renderer));
            }
        }

        bool Release(Predicate<Model> filter) => models.RemoveAll(entry =>
        {
            if (!filter(entry.Model))
                return false;
            if (entry.Renderer.Exists())
                EngineObject.Destroy(entry.Renderer.SceneObject);
            EngineObject.Destroy(entry.Model.Mesh);
            return true;
        }) > 0;
    }
}
