namespace Tamberlyn.Game;

/// <summary>Draws one quad that faces a given direction.</summary>
public sealed class FaceDrawer : Component
{
    public Texture? _texture;
    public Material _material = null!;

    /// <summary>Redraws the quad every frame from the fields below.</summary>
    public bool isAuto;
    public Vector3 facePos;
    public Vector3 faceDir = Vector3.UnitY;

    /// <summary>Half the edge length.</summary>
    public float size = 0.5f;

    MeshFilter _mf = null!;

    public static void Draw(MeshFilter filter, float size, Vector3 position, Vector3 direction) => Draw(filter, size, position, direction, []);

    public static void Draw(MeshFilter filter, float size, Vector3 position, Vector3 direction, ReadOnlySpan<Color> colors)
    {
        var quad = MeshPropertyUtils.GetQuad(size);
        var rotation = GetRotation(direction);
        for (var i = 0; i < quad.Vertices.Length; i++)
        {
            quad.Vertices[i] = position + Vector3.Transform(quad.Vertices[i], rotation);
            quad.Normals[i] = Vector3.Transform(quad.Normals[i], rotation);
        }
        MeshFilterUtils.SetMeshProperties(filter, quad.Vertices, quad.Triangles, quad.Uvs, colors, quad.Normals);
    }

    /// <summary>The rotation that points +z along the direction; identity for a zero vector.</summary>
    internal static Quaternion GetRotation(Vector3 direction) =>
        direction.Length() < 0.00001f ? Quaternion.Identity : Angles.LookRotation(Vector3.Normalize(direction), Vector3.UnitY);

    protected override void OnCreate()
    {
        _material = _material.Copy();
        _material.MainTexture = _texture;
        _mf = MeshFilterUtils.CreateObject(_material);
        _mf.Transform.SetParent(Transform);
    }

    protected override void OnFrame()
    {
        if (isAuto)
            Draw(_mf, size, facePos, faceDir);
    }
}
