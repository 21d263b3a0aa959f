/*
 * Stores a texture name per cell and turns the cells into a mesh. Callers fill the cells and set
 * TorchPosition first, since Build computes the light from both and stores it in the vertex
 * colors. Build visits each cell, AddCell picks the faces that can be seen, and AddQuad appends
 * their corners to shared lists. Those lists are not cleared, so Build is to be called once per
 * patch.
 */
namespace Tamberlyn.Game;

/// <summary>A small piece of terrain, meshed face by face in the vertex format of the terrain shaders.</summary>
sealed class BlockPatch(int size, int height)
{
    /// <summary>
    /// The light factor gives each side a fixed brightness, so that the edges of a block stand out
    /// even without shadows.
    /// </summary>
    static readonly (Vector3Int Direction, float Light)[] faces =
    [
        (Vector3Int.Left, 0.82f), (Vector3Int.Right, 0.82f), (Vector3Int.Down, 0.6f), (Vector3Int.Up, 1), (Vector3Int.Back, 0.9f), (Vector3Int.Forward, 0.9f),
    ];

    /// <summary>
    /// Cells of one column lie next to each other, then z, then x. With size 28 and height 12, cell
    /// (1, 3, 2) is at (28 + 2) * 12 + 3 = 363. Cells never written are null and read as air.
    /// </summary>
    readonly string[] cells = new string[size * size * height];
    readonly List<Vector3> vertices = [];
    readonly List<Vector3> uvs = [];
    readonly List<Color> colors = [];
    readonly List<int>[] subMeshes = [[], [], [], []];

    /// <summary>Texture names in the order of the array's layers.</summary>
    public required string[] Layers { get; init; }

    /// <summary>Position of the patch's only point light.</summary>
    public Vector3 TorchPosition { get; set; }

    /// <summary>The texture of a cell; empty for air.</summary>
    public string this[int x, int y, int z]
    {
        // Positions outside the patch read as air, so border blocks get outer faces and neighbor
        // lookups need no range check. Writing has no such check and needs coordinates inside the
        // patch.
        get => x >= 0 && y >= 0 && z >= 0 && x < size && y < height && z < size ? cells[(x * size + z) * height + y] ?? "" : "";
        set => cells[(x * size + z) * height + y] = value;
    }

    /// <summary>
    /// Both ends are included, and an empty texture clears the cells.
    /// </summary>
    public void Fill(int fromX, int fromY, int fromZ, int toX, int toY, int toZ, string texture)
    {
        for (var x = fromX; x <= toX; x++)
            for (var y = fromY; y <= toY; y++)
                for (var z = fromZ; z <= toZ; z++)
                    this[x, y, z] = texture;
    }

    /// <summary>Builds a mesh with four submeshes: solid blocks, plants, leaves, water.</summary>
    public Mesh Build()
    {
        for (var x = 0; x < size; x++)
            for (var y = 0; y < height; y++)
                for (var z = 0; z < size; z++)
                    AddCell(new Vector3Int(x, y, z));
        var mesh = new Mesh("Patch") { SubMeshCount = subMeshes.Length };
        mesh.SetVertices(vertices.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetColors(colors.ToArray());
        for (var i = 0; i < subMeshes.Length; i++)
            mesh.SetIndices(subMeshes[i].ToArray(), i);
        return mesh;
    }

    void AddCell(Vector3Int cell)
    {
        var texture = GetTexture(cell);
        if (texture == "")
            return;
        if (IsPlant(texture))
        {
            // A plant is two upright quads that cross on the diagonals. They take their light from
            // the plant's own cell, not from a neighbor.
            AddQuad(cell, new Vector3(0.45f, 0, 0.45f), new Vector3(0, 0.5f, 0), cell, texture, 1, 1);
            AddQuad(cell, new Vector3(0.45f, 0, -0.45f), new Vector3(0, 0.5f, 0), cell, texture, 1, 1);
            return;
        }
        foreach (var (direction, light) in faces)
        {
            var neighbor = GetTexture(cell + direction);
            // A face is dropped behind a solid block or between two cells of the same texture, as
            // inside a pool. Water shows faces only toward air, while sand beside water keeps its
            // face because water is not solid.
            if (IsSolid(neighbor) || neighbor == texture || (texture == "water" && neighbor != ""))
                continue;
            var right = direction.X != 0 ? Vector3.UnitZ : Vector3.UnitX;
            var up = direction.Y != 0 ? Vector3.UnitZ : Vector3.UnitY;
            // The grass texture belongs on top only: the bottom shows dirt and the four sides show
            // the side texture.
            var faceTexture = texture == "dirtGrassGreen_top" && direction.Y <= 0 ? direction.Y < 0 ? "dirt" : "dirtGrassGreen_side" : texture;
            AddQuad(cell + (Vector3)direction * 0.5f, right * 0.5f, up * 0.5f, cell + direction, faceTexture, light, texture == "water" ? 3 : texture.StartsWith("leaf") ? 2 : 0);
        }
    }

    void AddQuad(Vector3 center, Vector3 right, Vector3 up, Vector3Int outside, string texture, float light, int subMesh)
    {
        var first = vertices.Count;
        // Layers must also list the dirt and side textures that AddCell swaps in for grass.
        var layer = Array.IndexOf(Layers, texture);
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, 1), (1, -1)])
        {
            vertices.Add(center + right * x + up * y);
            uvs.Add(new Vector3((x + 1) / 2, (y + 1) / 2, layer));
            // The vectors are half a cell long, so doubling them steps to the neighboring cell.
            // Each occluder takes 18 percent, so three leave 0.46. Plants are not shaded this way.
            var shade = subMesh == 1 ? 1 : 1 - 0.18f * CountOccluders(outside, right * x * 2, up * y * 2);
            // Torch light falls evenly to zero at nine cells and is squared below: at 4.5 cells,
            // 0.5 becomes 0.25.
            var torch = Math.Max(0, 1 - Vector3.Distance(center + right * x + up * y, TorchPosition) / 9);
            // Blue carries sunlight and alpha carries torch light, so the two stay separate in the
            // mesh.
            colors.Add(new Color(0, 0, GetSunlight(outside) * shade * light, torch * torch * shade));
        }
        subMeshes[subMesh].AddRange([first, first + 1, first + 2, first + 3, first + 2, first]);
    }

    /// <summary>Ambient occlusion: how many of the three neighbors at a corner occlude it.</summary>
    int CountOccluders(Vector3Int cell, Vector3 right, Vector3 up)
    {
        var (a, b) = (IsSolid(GetTexture(Vector3Int.Round(cell + right))), IsSolid(GetTexture(Vector3Int.Round(cell + up))));
        var corner = IsSolid(GetTexture(Vector3Int.Round(cell + right + up)));
        // Two solid side neighbors close the corner completely, so the diagonal cell no longer
        // matters.
        return a && b ? 3 : (a ? 1 : 0) + (b ? 1 : 0) + (corner ? 1 : 0);
    }

    float GetSunlight(Vector3Int cell)
    {
        // Multiplies what the cells straight above let through. Under the house roof one solid
        // block leaves 0.35; under two layers of leaves it is 0.85 * 0.85 = 0.72. The lower limit
        // keeps covered places from going black.
        var light = 1f;
        for (var y = cell.Y + 1; y < height; y++)
            light *= IsSolid(this[cell.X, y, cell.Z]) ? 0.35f : this[cell.X, y, cell.Z] == "" ? 1 : 0.85f;
        return Math.Max(light, 0.15f);
    }

    string GetTexture(Vector3Int cell) => this[cell.X, cell.Y, cell.Z];

    static bool IsPlant(string texture) => texture.StartsWith("herb") || texture.StartsWith("flower");

    /// <summary>
    /// Solid cells hide the faces behind them and darken corners. Glass, leaves, plants and water
    /// do neither, but they still dim sunlight.
    /// </summary>
    static bool IsSolid(string texture) => texture != "" && texture != "water" && !texture.StartsWith("glass") && !texture.StartsWith("leaf") && !IsPlant(texture);
}
