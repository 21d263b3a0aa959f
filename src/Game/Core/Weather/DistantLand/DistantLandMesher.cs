/*
 * Turns the height map of a whole world into meshes, one for each square tile of the map.
 * CreateTiles first samples all columns and only then builds the tiles, because a column's sides
 * depend on its neighbors, even those in another tile. Each tile fills the same four vertex lists
 * with ground quads and tree boxes, then copies them into its mesh, so tiles have to be built one
 * after another. Random numbers come from a generator seeded per tile, so the same world seed and
 * settings give the same trees.
 */
namespace Tamberlyn.Game;

/// <summary>Models the generated land as a grid of columns with trees on them. Villages and the players' changes are left out.</summary>
sealed class DistantLandMesher(WorldEntity world)
{
    /// <summary>Blocks per side of a column.</summary>
    const int CellSize = 4;

    /// <summary>
    /// A tile is 8 * 4 = 32 blocks wide. Rows of merged columns end at its border.
    /// </summary>
    const int CellsPerTile = 8;

    /// <summary>Columns are lowered by this much, so that they stay under the blocks of a loaded chunk.</summary>
    const float Sink = 0.6f;

    const float SideShade = 0.8f;

    /// <summary>More trees than this would not make a forest look denser.</summary>
    const int MaxTreesPerChunk = 5;

    // The alpha of a vertex colour tells the shader what it is made of.
    const float Solid = 1;
    const float Water = 0;
    const float Lava = 0.5f;

    /// <summary>
    /// Corners 0 to 3 are the bottom and 4 to 7 the top, both in the order of the corners array.
    /// The indices go around the four sides, then the top, then the bottom.
    /// </summary>
    static readonly int[] boxIndices = [0, 5, 4, 0, 1, 5, 1, 6, 5, 1, 2, 6, 2, 7, 6, 2, 3, 7, 3, 4, 7, 3, 0, 4, 4, 6, 7, 4, 5, 6, 0, 2, 1, 0, 3, 2];
    static readonly Vector2[] corners = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];

    /// <summary>
    /// Used for both x and z, so the world is taken as square.
    /// </summary>
    readonly int cellsPerSide = WorldConstants.WorldBlockSizeX / CellSize;
    readonly DistantTree[] trees = world.isGenerateTrees ? [.. world.biome.trees.Select(DistantTree.From)] : [];
    readonly List<Vector3> vertices = [];
    readonly List<Vector3> normals = [];
    readonly List<Color> colors = [];
    readonly List<int> indices = [];
    Column[,] columns = new Column[0, 0];

    public Mesh[] CreateTiles()
    {
        // Each column takes the height and colour at the middle of its cell: cell 3 samples block
        // 3 * 4 + 2 = 14.
        columns = new Column[cellsPerSide, cellsPerSide];
        for (var x = 0; x < cellsPerSide; x++)
            for (var z = 0; z < cellsPerSide; z++)
                columns[x, z] = Sample(x * CellSize + CellSize / 2, z * CellSize + CellSize / 2);
        var starts = Enumerable.Range(0, cellsPerSide / CellsPerTile).Select(static tile => tile * CellsPerTile).ToArray();
        return [.. from x in starts from z in starts select CreateTile(x, z)];
    }

    Column Sample(int x, int z)
    {
        int height = PerlinNoise.GetHeightMap(x, z);
        // A liquid column lies just below the water level instead of on the ground beneath. Its
        // colour is plain white, and only the alpha tells lava from water.
        if (height < PerlinNoise.WaterLevel && world.isGenerateWater && world.biome.waterBlock is { } liquid)
            return new(PerlinNoise.WaterLevel - 0.1f, Color.White.WithAlpha(liquid.id == BlockDataBase.LavaID ? Lava : Water));
        // The top face of a block is one above its position, so a height of 40 gives 40 + 1 - 0.6
        // = 40.4.
        return new(height + 1 - Sink, DistantTree.GetMapColor(BlockProvider.GetGenerated(x, height, z)).WithAlpha(Solid));
    }

    Mesh CreateTile(int startX, int startZ)
    {
        vertices.Clear();
        normals.Clear();
        colors.Clear();
        indices.Clear();
        // The added number differs for each tile, so that neighboring tiles don't repeat the same
        // trees.
        var random = new Random(world.seed + startX * cellsPerSide + startZ);
        for (var x = startX; x < startX + CellsPerTile; x++)
        {
            // The step is the length of the merged row, so no column is added twice.
            for (var z = startZ; z < startZ + CellsPerTile;)
                z += AddColumns(x, z, startZ + CellsPerTile);
            for (var z = startZ; z < startZ + CellsPerTile; z++)
                AddTree(x, z, random);
        }
        var mesh = new Mesh(nameof(DistantLand)) { IsDrawOnly = true };
        mesh.SetVertices([.. vertices]);
        mesh.SetNormals([.. normals]);
        mesh.SetColors([.. colors]);
        mesh.SetUvs(new Vector2[vertices.Count]);
        mesh.SetIndices([.. indices]);
        return mesh;
    }

    /// <summary>Adds a row of equal columns along z, and returns their number.</summary>
    int AddColumns(int x, int z, int endZ)
    {
        var column = columns[x, z];
        var length = 1;
        // Both height and colour must be equal, or the single quad on top would be wrong for part
        // of the row.
        while (z + length < endZ && columns[x, z + length] == column)
            length++;
        var (min, max) = (new Vector3(x * CellSize, column.Height, z * CellSize), new Vector3((x + 1) * CellSize, column.Height, (z + length) * CellSize));
        AddQuad(min, min with { Z = max.Z }, max, max with { Z = min.Z }, Vector3.UnitY, column.Color);
        // Neighbors along x can differ from cell to cell, so these sides can't be merged. Within
        // the row all heights are equal, so along z only the two ends can have a side.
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
        var (top, color) = columns[x, z];
        var (neighborX, neighborZ) = (x + stepX, z + stepZ);
        // The cast turns -1 into a huge number, so one comparison covers both borders. Columns at
        // the edge of the world get no side there. Of two neighbors, only the higher one adds the
        // wall between them.
        if ((uint)neighborX >= cellsPerSide || (uint)neighborZ >= cellsPerSide || columns[neighborX, neighborZ].Height is var bottom && bottom >= top)
            return;
        var normal = new Vector3(stepX, 0, stepZ);
        var middle = new Vector3(x + 0.5f, 0, z + 0.5f) * CellSize + normal * (CellSize / 2f);
        // A quarter turn from the normal, which keeps the corner order of AddQuad facing outwards
        // in all four directions.
        var along = new Vector3(-stepZ, 0, stepX) * (CellSize / 2f);
        AddQuad((middle - along) with { Y = bottom }, (middle - along) with { Y = top }, (middle + along) with { Y = top }, (middle + along) with { Y = bottom }, normal, DistantTree.Shade(color, SideShade));
    }

    void AddTree(int x, int z, Random random)
    {
        const int ChunkArea = 16 * 16;
        var biome = world.biome;
        // With 5 trees per chunk, a cell of 16 blocks gets one with a chance of 5 * 16 / 256,
        // about 31%. Water and lava have another alpha than Solid and stay bare.
        var treesPerChunk = Math.Min(biome.treeDensity * ChunkArea, Math.Min(biome.treeChunkLimit, MaxTreesPerChunk));
        if (random.NextSingle() * ChunkArea >= treesPerChunk * CellSize * CellSize || columns[x, z] is not { Color.A: Solid } ground
            || ground.Height >= (biome.mountainData?.noTreesLevel ?? WorldConstants.WorldBlockSizeY))
            return;
        if (IsInVillage(x * CellSize, z * CellSize))
            return;
        var root = new Vector3((x + random.NextSingle()) * CellSize, ground.Height, (z + random.NextSingle()) * CellSize);
        // Picks a tree by weight: with weights 3 and 1, a value of 2.8 takes the first and 3.5 the
        // second. Without trees, nothing is found.
        var remaining = random.NextSingle() * trees.Sum(static tree => tree.Weight);
        if (Array.Find(trees, tree => (remaining -= tree.Weight) <= 0) is not { } tree)
            return;
        foreach (var part in tree.Parts)
            AddBox(root, part);
    }

    /// <summary>
    /// Tests a single block, which for a tree is the lowest corner of its cell. Without a village
    /// system the result is false.
    /// </summary>
    static bool IsInVillage(int x, int z) => VillageSystemStandard.Instance?.villageSystem.villages.Exists(village =>
        x >= village.cornerBlock.X && x < village.cornerBlock.X + village.occupiedTerritory.fullSize.X
        && z >= village.cornerBlock.Z && z < village.cornerBlock.Z + village.occupiedTerritory.fullSize.Z) == true;

    /// <summary>Adds a box. Its faces share their corners, which saves two thirds of the vertices.</summary>
    void AddBox(Vector3 root, DistantTree.Box box)
    {
        // Must come before the vertices are added, since vertices.Count is the index of the box's
        // first corner.
        indices.AddRange(boxIndices.Select(index => vertices.Count + index));
        foreach (var (height, color, rise) in ((float, Color, float)[])[(box.Bottom, box.BottomColor, 0), (box.Top, box.TopColor, 1)])
            foreach (var corner in corners)
            {
                vertices.Add(root + new Vector3(corner.X * box.HalfWidth, height, corner.Y * box.HalfWidth));
                // Shared corners need one normal for all their faces, so it points diagonally
                // outwards, and at the top also upwards.
                normals.Add(Vector3.Normalize(new(corner.X, rise, corner.Y)));
                colors.Add(color);
            }
    }

    /// <summary>
    /// Expects the corners in order around the quad, with the cross product of b - a and c - a
    /// along the normal, as in the boxes.
    /// </summary>
    void AddQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color color)
    {
        var first = vertices.Count;
        vertices.AddRange([a, b, c, d]);
        normals.AddRange([normal, normal, normal, normal]);
        colors.AddRange([color, color, color, color]);
        indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    readonly record struct Column(float Height, Color Color);
}
