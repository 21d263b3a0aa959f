namespace Tamberlyn.Game;

/// <summary>
/// Models the land as a grid of columns with trees on them.
/// </summary>
sealed class DistantLandMesher(WorldEntity world, BuiltColumns builtColumns)
{
    /// <summary>Models of each tile. All but the first have columns of twice the width; wider ones would spoil the outline of mountains. Each has simpler trees than the one before.</summary>
    const int Levels = 3;

    /// <summary>Blocks per side of a column in the finest model.</summary>
    const int FineCellSize = 4;

    const int FineCellsPerTile = 8;

    /// <summary>In blocks.</summary>
    public const int TileWidth = FineCellSize * FineCellsPerTile;

    /// <summary>Columns are lowered by this much, so that they stay under the blocks of a loaded chunk.</summary>
    const float Sink = 0.6f;

    const float SideShade = 0.8f;

    /// <summary>More trees than this would not make a forest look denser.</summary>
    const int MaxTreesPerChunk = 5;

    /// <summary>That of a common tree, in blocks. It decides how close to a village it may stand.</summary>
    const int TreeWidth = 5;

    /// <summary>Closer to the edge of the world, fog hides the ground, and trees would stand in the sky. In blocks.</summary>
    const float MinEdgeDistance = 7;

    // The alpha of a vertex colour tells the shader what it is made of.
    const float Solid = 1;
    const float Water = 0;
    const float Lava = 0.5f;

    static readonly int[] boxIndices = [0, 5, 4, 0, 1, 5, 1, 6, 5, 1, 2, 6, 2, 7, 6, 2, 3, 7, 3, 4, 7, 3, 0, 4, 4, 6, 7, 4, 5, 6, 0, 2, 1, 0, 3, 2];
    static readonly Vector2[] corners = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];

    readonly DistantTree[] trees = world.isGenerateTrees ? [.. world.biome.trees.Select(DistantTree.From)] : [];
    readonly List<Vector3> vertices = [];
    readonly List<Vector3> normals = [];
    readonly List<Color> colors = [];

    /// <summary>For trees, the way from the vertex to the root. The shader shows each box as a whole.</summary>
    readonly List<Vector2> uvs = [];
    readonly List<int> indices = [];
    Column[,] fineColumns = new Column[0, 0], wideColumns = new Column[0, 0];
    int level;

    Column[,] Columns => level == 0 ? fineColumns : wideColumns;

    int CellSize => level == 0 ? FineCellSize : FineCellSize * 2;

    int CellsPerTile => level == 0 ? FineCellsPerTile : FineCellsPerTile / 2;

    /// <summary>The models of each tile, from fine to coarse.</summary>
    public Mesh[][] CreateTiles()
    {
        var size = WorldConstants.WorldBlockSizeX / FineCellSize;
        (fineColumns, wideColumns) = (new Column[size, size], new Column[size / 2, size / 2]);
        SampleColumns(0, 0, size);
        var tiles = Enumerable.Range(0, size / FineCellsPerTile).ToArray();
        return [.. from x in tiles from z in tiles select CreateModels(x, z)];
    }

    /// <summary>The same for a single tile whose ground has changed since.</summary>
    public Mesh[] RecreateTile(int tileX, int tileZ)
    {
        SampleColumns(tileX * FineCellsPerTile, tileZ * FineCellsPerTile, FineCellsPerTile);
        return CreateModels(tileX, tileZ);
    }

    /// <summary>The height of the natural ground in the middle of a column of the finest model, which stands for the blocks around it.</summary>
    public static int SampleHeight(int x, int z) =>
        PerlinNoise.GetHeightMap(x / FineCellSize * FineCellSize + FineCellSize / 2, z / FineCellSize * FineCellSize + FineCellSize / 2);

    void SampleColumns(int startX, int startZ, int size)
    {
        for (var x = startX; x < startX + size; x++)
            for (var z = startZ; z < startZ + size; z++)
                fineColumns[x, z] = Sample(x * FineCellSize + FineCellSize / 2, z * FineCellSize + FineCellSize / 2);
        // A column of middle height stands for four, so that neither hills nor rivers shrink much.
        for (var x = startX / 2; x < (startX + size) / 2; x++)
            for (var z = startZ / 2; z < (startZ + size) / 2; z++)
                wideColumns[x, z] = GetFineColumns(x, z)[2];
    }

    Mesh[] CreateModels(int tileX, int tileZ) => [.. Enumerable.Range(0, Levels).Select(level => CreateTile(level, tileX, tileZ))];

    /// <summary>The four columns in the place of a wide one, from low to high.</summary>
    Column[] GetFineColumns(int x, int z)
    {
        Column[] columns = [fineColumns[2 * x, 2 * z], fineColumns[2 * x + 1, 2 * z], fineColumns[2 * x, 2 * z + 1], fineColumns[2 * x + 1, 2 * z + 1]];
        Array.Sort(columns, static (a, b) => a.Height.CompareTo(b.Height));
        return columns;
    }

    Column Sample(int x, int z)
    {
        int height = PerlinNoise.GetHeightMap(x, z);
        if (height < PerlinNoise.WaterLevel && world.isGenerateWater && world.biome.waterBlock is { } liquid)
            return new(PerlinNoise.WaterLevel - 0.1f, Color.White.WithAlpha(liquid.id == BlockDataBase.LavaID ? Lava : Water));
        var block = BlockProvider.GetGenerated(x, height, z);
        var alpha = block == BlockDataBase.WaterID ? Water : block == BlockDataBase.LavaID ? Lava : Solid;
        if (builtColumns.HasGround(x, z))
            height = GetLowestGround(x, z) - 1;
        return new(height + 1 - Sink, DistantTree.GetBlockColor(block).WithAlpha(alpha));
    }

    /// <summary>Under buildings, whose models have their own ground.</summary>
    int GetLowestGround(int centerX, int centerZ)
    {
        int lowest = byte.MaxValue;
        for (var x = centerX - FineCellSize / 2; x <= centerX + FineCellSize / 2; x++)
            for (var z = centerZ - FineCellSize / 2; z <= centerZ + FineCellSize / 2; z++)
                if (!BlockUtil.IsOutsideWorld(x, z))
                    lowest = Math.Min(lowest, builtColumns.GetGround(x, z));
        return lowest;
    }

    Mesh CreateTile(int level, int tileX, int tileZ)
    {
        this.level = level;
        vertices.Clear();
        normals.Clear();
        colors.Clear();
        uvs.Clear();
        indices.Clear();
        var (startX, startZ) = (tileX * CellsPerTile, tileZ * CellsPerTile);
        for (var x = startX; x < startX + CellsPerTile; x++)
            for (var z = startZ; z < startZ + CellsPerTile;)
                z += AddColumns(x, z, startZ + CellsPerTile);
        // All models of a tile have the same trees.
        (startX, startZ) = (tileX * FineCellsPerTile, tileZ * FineCellsPerTile);
        var random = new Random(world.seed + startX * fineColumns.GetLength(0) + startZ);
        for (var x = startX; x < startX + FineCellsPerTile; x++)
            for (var z = startZ; z < startZ + FineCellsPerTile; z++)
                AddTree(x, z, random);
        var mesh = new Mesh(nameof(DistantLand)) { IsDrawOnly = true };
        mesh.SetVertices([.. vertices]);
        mesh.SetNormals([.. normals]);
        mesh.SetColors([.. colors]);
        mesh.SetUvs([.. uvs]);
        mesh.SetIndices([.. indices]);
        return mesh;
    }

    /// <summary>Adds a row of equal columns along z, and returns their number.</summary>
    int AddColumns(int x, int z, int endZ)
    {
        var column = Columns[x, z];
        var length = 1;
        while (z + length < endZ && Columns[x, z + length] == column)
            length++;
        var (min, max) = (new Vector3(x * CellSize, column.Height, z * CellSize), new Vector3((x + 1) * CellSize, column.Height, (z + length) * CellSize));
        AddQuad(min, min with { Z = max.Z }, max, max with { Z = min.Z }, Vector3.UnitY, column.Color);
        for (var i = z; i < z + length; i++)
        {
            AddSide(x, i, -1, 0);
            AddSide(x, i, 1, 0);
        }
        AddSide(x, z, 0, -1);
        AddSide(x, z + length - 1, 0, 1);
        return length;
    }

    /// <summary>Adds the side of a column that rises above its neighbor.</summary>
    void AddSide(int x, int z, int stepX, int stepZ)
    {
        var (top, color) = Columns[x, z];
        var (neighborX, neighborZ) = (x + stepX, z + stepZ);
        if ((uint)neighborX >= Columns.GetLength(0) || (uint)neighborZ >= Columns.GetLength(1))
            return;
        var bottom = Columns[neighborX, neighborZ].Height;
        // The next tile may show the finest model, whose columns can be lower.
        if (level == 1 && (neighborX / CellsPerTile != x / CellsPerTile || neighborZ / CellsPerTile != z / CellsPerTile))
            bottom = Math.Min(bottom, GetFineColumns(neighborX, neighborZ)[0].Height);
        if (bottom >= top)
            return;
        var normal = new Vector3(stepX, 0, stepZ);
        var middle = new Vector3(x + 0.5f, 0, z + 0.5f) * CellSize + normal * (CellSize / 2f);
        var along = new Vector3(-stepZ, 0, stepX) * (CellSize / 2f);
        AddQuad((middle - along) with { Y = bottom }, (middle - along) with { Y = top }, (middle + along) with { Y = top }, (middle + along) with { Y = bottom }, normal, DistantTree.Shade(color, SideShade));
    }

    void AddTree(int x, int z, Random random)
    {
        const int ChunkArea = 16 * 16;
        var biome = world.biome;
        var treesPerChunk = Math.Min(biome.treeDensity * ChunkArea, Math.Min(biome.treeChunkLimit, MaxTreesPerChunk));
        if (random.NextSingle() * ChunkArea >= treesPerChunk * FineCellSize * FineCellSize || fineColumns[x, z] is not { Color.A: Solid } ground)
            return;
        var (blockX, blockZ) = (x * FineCellSize + FineCellSize / 2, z * FineCellSize + FineCellSize / 2);
        if (!StructureBuilder.CanTreeGrow(blockX, PerlinNoise.GetHeightMap(blockX, blockZ), blockZ) || builtColumns.IsOccupied(blockX, blockZ))
            return;
        // A tree on a wide column that is higher would stand out from the outline of a mountain.
        var height = Math.Min(ground.Height, Columns[x * FineCellSize / CellSize, z * FineCellSize / CellSize].Height);
        var root = new Vector3((x + random.NextSingle()) * FineCellSize, height, (z + random.NextSingle()) * FineCellSize);
        var remaining = random.NextSingle() * trees.Sum(static tree => tree.Weight);
        if (Array.Find(trees, tree => (remaining -= tree.Weight) <= 0) is not { } tree || GetEdgeDistance(root) < MinEdgeDistance || IsNearVillage(root with { Y = ground.Height }))
            return;
        foreach (var part in tree.Models[level])
            AddBox(root, part);
    }

    static float GetEdgeDistance(Vector3 position) => Math.Min(Math.Min(position.X, position.Z), WorldConstants.WorldBlockSizeX - Math.Max(position.X, position.Z));

    static bool IsNearVillage(Vector3 root)
    {
        var tree = new BoxShapeStruct();
        tree.FromStructure(Vector3Int.CellOf(root), Vector3Int.One * TreeWidth, TreeWidth / 2, 0, TreeWidth / 2);
        return StructureBuilder.IsNearVillage(tree);
    }

    /// <summary>Adds a box. Its faces share their corners, which saves two thirds of the vertices.</summary>
    void AddBox(Vector3 root, DistantTree.Box box)
    {
        indices.AddRange(boxIndices.Select(index => vertices.Count + index));
        foreach (var (height, halfWidth, color, rise) in ((float, float, Color, float)[])[(box.Bottom, box.HalfWidth, box.BottomColor, 0), (box.Top, box.TopHalfWidth, box.TopColor, 1)])
            foreach (var corner in corners)
            {
                vertices.Add(root + new Vector3(corner.X * halfWidth, height, corner.Y * halfWidth));
                normals.Add(Vector3.Normalize(new(corner.X, rise, corner.Y)));
                colors.Add(color);
                uvs.Add(corner * -halfWidth);
            }
    }

    void AddQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color color)
    {
        var first = vertices.Count;
        vertices.AddRange([a, b, c, d]);
        normals.AddRange([normal, normal, normal, normal]);
        colors.AddRange([color, color, color, color]);
        uvs.AddRange([default, default, default, default]);
        indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    readonly record struct Column(float Height, Color Color);
}
