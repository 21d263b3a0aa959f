namespace Tamberlyn.World;

/// <summary>
/// The texture atlas shared by all block models. Chunk mesh UVs only address its upper left sixteenth,
/// so the tiles are packed there in rows, sorted by name.
/// </summary>
static class DecorAtlas
{
    public const string Folder = "Textures/Blocks/Decor/";

    const int RegionsPerSide = 4;
    const int Columns = 16;
    const int TileSize = BoxModel.UnitsPerBlock;
    const int Size = TileSize * Columns * RegionsPerSide;

    /// <summary>UV inset that prevents bleeding from neighboring tiles, as a fraction of a tile.</summary>
    const float Margin = 1 / 512f;

    static readonly Lazy<Dictionary<string, int>> slots = new(AssignSlots);

    public static Texture2D CreateTexture()
    {
        var atlas = new Texture2D(Size, Size) { IsSparse = true };
        foreach (var (name, slot) in slots.Value)
        {
            var texture = Assets.Load<Texture2D>(Folder + name)!;
            if (texture.Width != TileSize || texture.Height != TileSize)
            {
                Log.Error($"assets/{Folder}{name}.png is {texture.Width} x {texture.Height} pixels, not {TileSize} x {TileSize}");
                texture = texture.Scaled(TileSize, TileSize);
            }
            atlas.SetPixels(slot % Columns * TileSize, Size - (slot / Columns + 1) * TileSize, TileSize, TileSize, texture.Pixels);
        }
        return atlas;
    }

    /// <summary>Builds the model's mesh, with UVs normalized to the atlas region that chunk meshes address.</summary>
    public static Mesh CreateMesh(BoxModel model)
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var uvs = new List<Vector2>();
        var indices = new List<int>();
        // Through holes in a texture one sees the inside of a box.
        var holed = model.Faces.Select(static face => face.TextureName).Distinct().Where(HasHoles).ToHashSet();
        foreach (var face in model.Faces)
        {
            if (!slots.Value.TryGetValue(face.TextureName, out var slot))
                throw new InvalidDataException($"A model uses the texture '{face.TextureName}', but there is no assets/{Folder}{face.TextureName}.png");
            var first = vertices.Count;
            var normal = holed.Contains(face.TextureName) ? face.Normal * Mesh.TwoSidedNormalLength : face.Normal;
            foreach (var corner in (ReadOnlySpan<ModelVertex>)[face.A, face.B, face.C, face.D])
            {
                vertices.Add(corner.Position);
                normals.Add(normal);
                var tileUv = Vector2.Clamp(corner.Uv, new Vector2(Margin), new Vector2(1 - Margin));
                uvs.Add(new Vector2(slot % Columns + tileUv.X, Columns - 1 - slot / Columns + tileUv.Y) / Columns);
            }
            indices.AddRange([first, first + 1, first + 2, first + 2, first + 3, first]);
        }

        var mesh = new Mesh();
        mesh.SetVertices(vertices.ToArray());
        mesh.SetNormals(normals.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetIndices(indices.ToArray());
        return mesh;
    }

    static bool HasHoles(string textureName)
    {
        foreach (var pixel in Assets.Load<Texture2D>(Folder + textureName) is { } texture ? texture.Pixels : [])
            if (pixel.A < byte.MaxValue)
                return true;
        return false;
    }

    static Dictionary<string, int> AssignSlots()
    {
        var names = Directory.GetFiles(Path.Combine(Assets.Root, Folder), "*.png").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal).ToArray();
        if (names.Length > Columns * Columns)
            throw new InvalidDataException($"assets/{Folder} has {names.Length} textures, but the atlas has room for {Columns * Columns}");
        return names.Select((name, slot) => (name, slot)).ToDictionary(pair => pair.name, pair => pair.slot);
    }
}
