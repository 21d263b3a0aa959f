namespace Tamberlyn.Game;

/// <summary>Builds the model of a held or dropped item by extruding its texture to a thickness of one pixel.</summary>
public static class ItemModel
{
    /// <summary>Length of the texture's longer side, in blocks. The model's origin is the texture's center.</summary>
    public const float Size = 0.5f;

    const byte Opaque = 128;

    /// <summary>Held objects are identified by name, which is the capitalized item name: "bowIron" becomes "BowIron".</summary>
    public static Template MakeTemplate(string itemName, Texture2D picture)
    {
        var shape = new Lazy<(Mesh Mesh, Material Material)>(() => (Build(picture), new Material(Shader.Find("Entity")) { MainTexture = picture }));
        var name = char.ToUpperInvariant(itemName[0]) + itemName[1..];
        return new Template(name, () =>
        {
            var model = new SceneObject(name);
            model.Add<MeshFilter>().SharedMesh = shape.Value.Mesh;
            model.Add<MeshRenderer>().SharedMaterial = shape.Value.Material;
            return model;
        });
    }

    /// <summary>A front and a back face, plus a side face on every edge between an opaque and a transparent pixel.</summary>
    public static Mesh Build(Texture2D picture)
    {
        var faces = new Faces(picture.Width, picture.Height);
        faces.AddSheet(front: true);
        faces.AddSheet(front: false);
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                if (!IsOpaque(x, y))
                    continue;
                if (!IsOpaque(x - 1, y))
                    faces.AddRim(x, y, -1, 0);
                if (!IsOpaque(x + 1, y))
                    faces.AddRim(x, y, 1, 0);
                if (!IsOpaque(x, y - 1))
                    faces.AddRim(x, y, 0, -1);
                if (!IsOpaque(x, y + 1))
                    faces.AddRim(x, y, 0, 1);
            }
        return faces.ToMesh();

        bool IsOpaque(int x, int y) => x >= 0 && y >= 0 && x < picture.Width && y < picture.Height && picture[x, y].A >= Opaque;
    }

    sealed class Faces(int width, int height)
    {
        readonly float pixel = Size / Math.Max(width, height);
        readonly List<Vector3> vertices = [];
        readonly List<Vector3> normals = [];
        readonly List<Vector2> uvs = [];
        readonly List<int> indices = [];

        public void AddSheet(bool front)
        {
            var z = front ? -0.5f : 0.5f;
            var (left, right) = front ? (0, width) : (width, 0);
            Add(front ? -Vector3.UnitZ : Vector3.UnitZ,
                (At(left, 0, z), new Vector2(left / width, 0)), (At(left, height, z), new Vector2(left / width, 1)),
                (At(right, height, z), new Vector2(right / width, 1)), (At(right, 0, z), new Vector2(right / width, 0)));
        }

        /// <summary>Adds one side face of a pixel, in that pixel's color.</summary>
        public void AddRim(int x, int y, int toX, int toY)
        {
            var uv = new Vector2((x + 0.5f) / width, (y + 0.5f) / height);
            var middle = new Vector2(x + 0.5f + toX * 0.5f, y + 0.5f + toY * 0.5f);
            // Along the edge, with the outside on the left.
            var along = new Vector2(toY, -toX) * 0.5f;
            var (from, to) = (middle - along, middle + along);
            Add(new Vector3(toX, toY, 0), (At(from.X, from.Y, -0.5f), uv), (At(from.X, from.Y, 0.5f), uv), (At(to.X, to.Y, 0.5f), uv), (At(to.X, to.Y, -0.5f), uv));
        }

        public Mesh ToMesh()
        {
            var mesh = new Mesh("Item");
            mesh.SetVertices([.. vertices]);
            mesh.SetNormals([.. normals]);
            mesh.SetUvs([.. uvs]);
            mesh.SetIndices([.. indices]);
            return mesh;
        }

        Vector3 At(float x, float y, float z) => new Vector3(x - width / 2f, y - height / 2f, z) * pixel;

        /// <summary>Corners clockwise as seen from outside.</summary>
        void Add(Vector3 normal, params ReadOnlySpan<(Vector3 Place, Vector2 Uv)> corners)
        {
            var first = vertices.Count;
            foreach (var (place, uv) in corners)
            {
                vertices.Add(place);
                uvs.Add(uv);
                normals.Add(normal);
            }
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
