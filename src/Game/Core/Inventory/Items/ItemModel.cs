namespace Tamberlyn.Game;

/// <summary>Builds the model of a held or dropped item by extruding its texture to a thickness of one pixel.</summary>
public static class ItemModel
{
    /// <summary>Length of the texture's longer side, in blocks. The model's origin is the texture's center.</summary>
    public const float Size = 0.5f;

    const byte AlphaCutoff = 128;

    /// <summary>Held objects are identified by name, which is the capitalized item name: "bowIron" becomes "BowIron".</summary>
    public static Template CreateTemplate(string itemName, Texture2D texture)
    {
        var shape = new Lazy<(Mesh Mesh, Material Material)>(() => (Build(texture), new Material(Shader.Find("Entity")) { MainTexture = texture }));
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
    public static Mesh Build(Texture2D texture)
    {
        var builder = new MeshBuilder(texture.Width, texture.Height);
        builder.AddFlatFace(front: true);
        builder.AddFlatFace(front: false);
        for (var y = 0; y < texture.Height; y++)
            for (var x = 0; x < texture.Width; x++)
            {
                if (!IsOpaque(x, y))
                    continue;
                if (!IsOpaque(x - 1, y))
                    builder.AddSideFace(x, y, -1, 0);
                if (!IsOpaque(x + 1, y))
                    builder.AddSideFace(x, y, 1, 0);
                if (!IsOpaque(x, y - 1))
                    builder.AddSideFace(x, y, 0, -1);
                if (!IsOpaque(x, y + 1))
                    builder.AddSideFace(x, y, 0, 1);
            }
        return builder.ToMesh();

        bool IsOpaque(int x, int y) => x >= 0 && y >= 0 && x < texture.Width && y < texture.Height && texture[x, y].A >= AlphaCutoff;
    }

    sealed class MeshBuilder(int width, int height)
    {
        readonly float pixelSize = Size / Math.Max(width, height);
        readonly List<Vector3> vertices = [];
        readonly List<Vector3> normals = [];
        readonly List<Vector2> uvs = [];
        readonly List<int> indices = [];

        public void AddFlatFace(bool front)
        {
            var z = front ? -0.5f : 0.5f;
            var (left, right) = front ? (0, width) : (width, 0);
            AddQuad(front ? -Vector3.UnitZ : Vector3.UnitZ,
                (ToLocalPosition(left, 0, z), new Vector2(left / width, 0)), (ToLocalPosition(left, height, z), new Vector2(left / width, 1)),
                (ToLocalPosition(right, height, z), new Vector2(right / width, 1)), (ToLocalPosition(right, 0, z), new Vector2(right / width, 0)));
        }

        /// <summary>Adds one side face of a pixel, in that pixel's color.</summary>
        public void AddSideFace(int x, int y, int normalX, int normalY)
        {
            var uv = new Vector2((x + 0.5f) / width, (y + 0.5f) / height);
            var center = new Vector2(x + 0.5f + normalX * 0.5f, y + 0.5f + normalY * 0.5f);
            // Along the edge, with the outside on the left.
            var along = new Vector2(normalY, -normalX) * 0.5f;
            var (from, to) = (center - along, center + along);
            AddQuad(new Vector3(normalX, normalY, 0), (ToLocalPosition(from.X, from.Y, -0.5f), uv), (ToLocalPosition(from.X, from.Y, 0.5f), uv), (ToLocalPosition(to.X, to.Y, 0.5f), uv), (ToLocalPosition(to.X, to.Y, -0.5f), uv));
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

        Vector3 ToLocalPosition(float x, float y, float z) => new Vector3(x - width / 2f, y - height / 2f, z) * pixelSize;

        /// <summary>Corners clockwise as seen from outside.</summary>
        void AddQuad(Vector3 normal, params ReadOnlySpan<(Vector3 Position, Vector2 Uv)> corners)
        {
            var first = vertices.Count;
            foreach (var (position, uv) in corners)
            {
                vertices.Add(position);
                uvs.Add(uv);
                normals.Add(normal);
            }
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
