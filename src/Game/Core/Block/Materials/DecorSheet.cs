/*
 * Packs the model textures into one sheet and builds model meshes whose UVs point into it.
 * FindPictures numbers the textures once, and Paint and Cover both turn that number into a column
 * and row, so their two formulas have to change together.
 */
namespace Tamberlyn.Game;

/// <summary>
/// The texture atlas shared by all block models. Chunk mesh UVs only address its upper left sixteenth,
/// so the tiles are packed there in rows, sorted by name.
/// </summary>
static class DecorSheet
{
    public const string Folder = "Textures/Blocks/Decor/";

    /// <summary>
    /// The sheet is 4 × 16 = 64 tiles wide and high, of which the upper left 16 × 16 are filled.
    /// </summary>
    const int Cells = 4;
    const int Columns = 16;
    const int PictureSize = BoxModel.UnitsPerBlock;
    const int Size = PictureSize * Columns * Cells;

    /// <summary>UV inset that prevents bleeding from neighbouring tiles, as a fraction of a tile.</summary>
    const float Margin = 1 / 512f;

    /// <summary>
    /// Computed on first use and then kept, so textures added to the folder later get no place.
    /// </summary>
    static readonly Lazy<Dictionary<string, int>> places = new(FindPictures);

    public static Texture2D Paint()
    {
        var sheet = new Texture2D(Size, Size);
        foreach (var (name, place) in places.Value)
        {
            var picture = Assets.Load<Texture2D>(Folder + name)!;
            if (picture.Width != PictureSize || picture.Height != PictureSize)
            {
                // A picture of the wrong size is logged but still used, scaled to fit its tile.
                Log.Error($"assets/{Folder}{name}.png is {picture.Width} x {picture.Height} pixels, not {PictureSize} x {PictureSize}");
                picture = picture.Scaled(PictureSize, PictureSize);
            }
            // Rows count down from the top while y counts up: place 17 is column 1, row 1, so y is
            // Size minus two tiles.
            sheet.SetPixels(place % Columns * PictureSize, Size - (place / Columns + 1) * PictureSize, PictureSize, PictureSize, picture.Pixels);
        }
        return sheet;
    }

    /// <summary>Builds the model's mesh, with UVs normalized to the atlas region that chunk meshes address.</summary>
    public static Mesh Cover(BoxModel model)
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var uvs = new List<Vector2>();
        var indices = new List<int>();
        foreach (var face in model.Faces)
        {
            if (!places.Value.TryGetValue(face.Picture, out var place))
                throw new InvalidDataException($"A model uses the texture '{face.Picture}', but there is no assets/{Folder}{face.Picture}.png");
            // Faces share no vertices, because each has its own normal and UVs; the indices count
            // from here.
            var first = vertices.Count;
            foreach (var corner in (ReadOnlySpan<ModelCorner>)[face.A, face.B, face.C, face.D])
            {
                vertices.Add(corner.Point);
                normals.Add(face.Normal);
                var within = Vector2.Clamp(corner.Uv, new Vector2(Margin), new Vector2(1 - Margin));
                // For place 17, u runs from 1/16 to 2/16 and v from 14/16 to 15/16, less the
                // margin.
                uvs.Add(new Vector2(place % Columns + within.X, Columns - 1 - place / Columns + within.Y) / Columns);
            }
            // Splits the quad into the triangles A B C and C D A.
            indices.AddRange([first, first + 1, first + 2, first + 2, first + 3, first]);
        }

        var mesh = new Mesh();
        mesh.SetVertices(vertices.ToArray());
        mesh.SetNormals(normals.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetIndices(indices.ToArray());
        return mesh;
    }

    static Dictionary<string, int> FindPictures()
    {
        // Sorting makes the numbering independent of the order in which the file system lists the
        // files.
        var names = Directory.GetFiles(Path.Combine(Assets.Root, Folder), "*.png").Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal).ToArray();
        if (names.Length > Columns * Columns)
            throw new InvalidDataException($"assets/{Folder} has {names.Length} textures, but the atlas has room for {Columns * Columns}");
        return names.Select((name, place) => (name, place)).ToDictionary(pair => pair.name, pair => pair.place);
    }
}
