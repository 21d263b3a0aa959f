using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>
/// The mesh of a <see cref="Diorama"/>, with its light baked into the vertices. The constructors are safe on a worker.
/// The vertex format is that of Terrain.glsl.
/// </summary>
sealed class DioramaMesh
{
    /// <summary>How far the camera may move from the viewpoint, in blocks.</summary>
    const float CameraRange = 1;

    /// <summary>The tangent of half the widest horizontal field of view.</summary>
    const float MaxViewSlope = 1.3f;

    const float ShadowLight = 0.42f;
    const int MaxShadowLength = 28;

    /// <summary>The depth of the slices that are built in parallel, in blocks.</summary>
    const int SliceDepth = 8;

    /// <summary>In the order of the materials of a six-sided block.</summary>
    public static readonly Vector3Int[] Directions = [Vector3Int.Left, Vector3Int.Right, Vector3Int.Down, Vector3Int.Up, Vector3Int.Back, Vector3Int.Forward];

    /// <summary>In the order of the bits of a connection mask.</summary>
    static readonly Vector3Int[] connections = [Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back];

    readonly Diorama diorama;
    readonly Vector3? viewpoint;
    readonly StructureChunk? lightField;
    readonly Vector3 sunDirection;
    readonly List<Vector3> vertices = [];
    readonly List<Vector3> normals = [];
    readonly List<Vector2> uvs = [];
    readonly List<Color> colors = [];

    /// <summary>Triangles by block and index of its material. Models share one material, under a null block.</summary>
    readonly Dictionary<(BlockData? Block, int Material), List<int>> subMeshes = [];
    Mesh? mesh;

    /// <summary>Lit by the sun, with shadows.</summary>
    /// <param name="viewpoint">The position of a camera that looks along z and hardly moves; faces that it can't see are left out. Null keeps all.</param>
    public DioramaMesh(Diorama diorama, Vector3? viewpoint, Vector3 sunDirection)
    {
        (this.diorama, this.viewpoint, this.sunDirection) = (diorama, viewpoint, Vector3.Normalize(sunDirection));
        AddCells();
    }

    /// <summary>The part between two z coordinates.</summary>
    DioramaMesh(DioramaMesh whole, int fromZ, int toZ)
    {
        (diorama, viewpoint, lightField, sunDirection) = (whole.diorama, whole.viewpoint, whole.lightField, whole.sunDirection);
        AddCells(fromZ, toZ);
    }

    /// <summary>Lit by the structure's own light field.</summary>
    public DioramaMesh(StructureChunk structure)
    {
        (diorama, lightField) = (structure.Blocks, structure);
        AddCells();
    }

    /// <summary>Draws the mesh on the object, with the current texture pack, in place of any earlier one. Returns null if it has no faces.</summary>
    public Mesh? AddRenderer(SceneObject target)
    {
        (target.Get<MeshFilter>() ?? target.Add<MeshFilter>()).SharedMesh = mesh = vertices.Count == 0 ? null : mesh.OrNull() ?? Upload();
        // Makes sure that the blocks' materials are built.
        _ = MaterialDataBase.DefaultMaterials;
        var renderer = target.Get<MeshRenderer>() ?? target.Add<MeshRenderer>();
        renderer.SharedMaterials = [.. subMeshes.Keys.Select(static key => key.Block?.cacheMaterials[key.Material] ?? MaterialDataBase.Instance.defaultDecorSourceMaterial)];
        renderer.CastShadows = false;
        return mesh;
    }

    /// <summary>Builds slices in parallel, because the game's start waits for the lobby's landscape.</summary>
    void AddCells()
    {
        var slices = new DioramaMesh[(diorama.Max.Z - diorama.Min.Z + SliceDepth - 1) / SliceDepth];
        Parallel.For(0, slices.Length, i =>
        {
            var from = diorama.Min.Z + i * SliceDepth;
            slices[i] = new DioramaMesh(this, from, Math.Min(from + SliceDepth, diorama.Max.Z));
        });
        // Front to back, which lets the GPU skip hidden pixels.
        foreach (var slice in slices)
            Append(slice);
    }

    void Append(DioramaMesh slice)
    {
        var first = vertices.Count;
        vertices.AddRange(slice.vertices);
        normals.AddRange(slice.normals);
        uvs.AddRange(slice.uvs);
        colors.AddRange(slice.colors);
        foreach (var (key, triangles) in slice.subMeshes)
            GetTriangles(key.Block, key.Material).AddRange(triangles.Select(index => first + index));
    }

    void AddCells(int fromZ, int toZ)
    {
        for (var z = fromZ; z < toZ; z++)
            for (var x = diorama.Min.X; x < diorama.Max.X; x++)
                if (viewpoint is not { } eye || Math.Abs(x - eye.X) < (z - eye.Z) * MaxViewSlope + 4)
                    for (var y = diorama.Min.Y; y < diorama.Max.Y; y++)
                        AddCell(new(x, y, z));
    }

    Mesh Upload()
    {
        var result = new Mesh(nameof(Diorama)) { SubMeshCount = subMeshes.Count };
        result.SetVertices(CollectionsMarshal.AsSpan(vertices));
        result.SetNormals(CollectionsMarshal.AsSpan(normals));
        result.SetUvs(CollectionsMarshal.AsSpan(uvs));
        result.SetColors(CollectionsMarshal.AsSpan(colors));
        foreach (var (index, triangles) in subMeshes.Values.Index())
            result.SetIndices(CollectionsMarshal.AsSpan(triangles), index);
        return result;
    }

    void AddCell(Vector3Int cell)
    {
        switch (diorama.GetBlock(cell))
        {
            case { shape: BlockShape.Custom } block:
                AddModel(cell, block);
                break;
            case { shape: BlockShape.Plant or BlockShape.SeaPlant or BlockShape.Fire } block:
                AddQuad(block, 0, cell, new(0.45f, 0, 0.45f), Vector3.UnitY / 2, Vector3.UnitY);
                AddQuad(block, 0, cell, new(0.45f, 0, -0.45f), Vector3.UnitY / 2, Vector3.UnitY);
                break;
            case { } block:
                AddCube(cell, block);
                break;
        }
    }

    void AddCube(Vector3Int cell, BlockData block)
    {
        var isHalf = IsHalf(cell, block);
        var extents = new Vector3(0.5f, isHalf ? 0.25f : 0.5f, 0.5f);
        var center = cell + Vector3.UnitY * (isHalf ? CellState.IsUpper(diorama.GetState(cell)) ? 0.25f : -0.25f : block.shape == BlockShape.Water ? -0.12f : 0);
        for (var side = 0; side < Directions.Length; side++)
        {
            var direction = Directions[side];
            var faceCenter = center + direction * extents;
            var isHidden = !isHalf && (IsOpaque(cell + direction) || block.shape == BlockShape.Water && viewpoint is not null && direction.Y <= 0 || diorama.GetBlock(cell + direction) == block && !IsHalf(cell + direction, block));
            if (isHidden || viewpoint is { } eye && Vector3.Dot(direction, eye - faceCenter) < -CameraRange)
                continue;
            var turns = block.rotation is BlockRotation.XZ or BlockRotation.XYZ ? diorama.GetState(cell) : 0;
            var material = block.sideCount switch { BlockSideCount.Six => (int)Face.GetRotatedSide((Face.BlockSide)side, turns), BlockSideCount.Three => 1 - direction.Y, _ => 0 };
            var (right, up) = (direction.X != 0 ? Vector3.UnitZ : Vector3.UnitX, direction.Y != 0 ? Vector3.UnitZ : Vector3.UnitY);
            AddQuad(block, material, faceCenter, right * extents, up * extents, direction, (Face.BlockSide)side);
        }
    }

    static Vector3Int ToStep(Vector3 direction) => Vector3Int.Round(Vector3.Normalize(direction));

    /// <param name="side">Null for the quads of a plant.</param>
    void AddQuad(BlockData block, int material, Vector3 center, Vector3 right, Vector3 up, Vector3 normal, Face.BlockSide? side = null)
    {
        var first = vertices.Count;
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, 1), (1, -1)])
        {
            var position = center + right * x + up * y;
            var front = position + normal * 0.3f;
            var occluders = CountOccluder(front + (right * x + up * y) / 2) + CountOccluder(front + (right * x - up * y) / 2) + CountOccluder(front + (up * y - right * x) / 2);
            AddVertex(position, normal, new((x + 1) / 2, (y + 1) * up.Length()), lightField is null ? GetSunlight(front) * (1 - 0.15f * occluders)
                : side is null ? lightField.GetCellBrightness(Vector3Int.CellOf(center))
                : lightField.GetVertexBrightness(Vector3Int.CellOf(center + normal * 0.3f), side.Value, ToStep(right * x), ToStep(up * y)));
        }
        GetTriangles(block, material).AddRange([first, first + 1, first + 2, first + 3, first + 2, first]);
    }

    void AddModel(Vector3Int cell, BlockData block)
    {
        var state = diorama.GetState(cell);
        if (block.isPartBlock && CellState.IsSecondaryPart(state) || ChunkCustomMesh.Find(block.id) is not { } models)
            return;
        var (model, quarterTurns) = models.Tiles is null
            ? (BlockModelWriter.SelectModel(models, block, state), CellState.GetQuarterTurns(state))
            : BlockModelWriter.SelectRuledModel(models, connections.Index().Sum(side => diorama.GetBlock(cell + side.Item) == block ? 1 << side.Index : 0));
        if (model is null)
            return;
        var (first, light) = (vertices.Count, lightField?.GetCellBrightness(cell) ?? GetSunlight(cell));
        for (var i = 0; i < model.verticies.Length; i++)
            AddVertex(cell + ChunkCustomMesh.RotateQuarterTurns(model.verticies[i], quarterTurns), ChunkCustomMesh.RotateQuarterTurns(model.normals[i], quarterTurns), model.uvs[i], light);
        GetTriangles(null, 0).AddRange(model.triangles.Select(index => first + index));
    }

    void AddVertex(Vector3 position, Vector3 normal, Vector2 uv, float sunlight)
    {
        vertices.Add(position);
        normals.Add(normal);
        uvs.Add(uv);
        colors.Add(new Color(0, 0, sunlight, 0));
    }

    List<int> GetTriangles(BlockData? block, int material) =>
        subMeshes.TryGetValue((block, material), out var triangles) ? triangles : subMeshes[(block, material)] = [];

    float GetSunlight(Vector3 position)
    {
        for (var distance = 1; distance < MaxShadowLength; distance++)
            if (diorama.GetBlock(Vector3Int.CellOf(position + sunDirection * distance)) is { shape: BlockShape.Cube })
                return ShadowLight;
        return 1;
    }

    bool IsHalf(Vector3Int cell, BlockData block) => block.shape == BlockShape.Half || block.isCanBeHalf && CellState.IsHalf(diorama.GetState(cell));

    bool IsOpaque(Vector3Int cell) => diorama.GetBlock(cell) is { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent } block && !IsHalf(cell, block);

    int CountOccluder(Vector3 position) => IsOpaque(Vector3Int.CellOf(position)) ? 1 : 0;
}
