namespace Tamberlyn.Game;

/// <summary>Builds the glowing shapes of vehicle lamps. They are additive, and their material's color sets hue and brightness.</summary>
static class VehicleLamps
{
    /// <summary>The edge of a lamp, in blocks.</summary>
    public const float Size = 0.22f;

    const float BeamLength = 6, BeamRadius = 1, BeamAlpha = 0.11f;
    const int BeamSides = 8;

    static Material? glow;
    static Mesh? beam;

    public static MeshRenderer AddLamp(SceneObject parent, Vector3 position, float scale = 1) =>
        Add(parent, "Lamp", PrimitiveMeshes.Cube, position, new Vector3(Size, Size, Size * 0.7f) * scale);

    /// <summary>A cone of light that points forward and fades out.</summary>
    public static MeshRenderer AddBeam(SceneObject parent, Vector3 position) => Add(parent, "Beam", beam = beam.OrNull() ?? BuildBeam(), position, Vector3.One);

    static MeshRenderer Add(SceneObject parent, string name, Mesh mesh, Vector3 position, Vector3 scale)
    {
        var lamp = new SceneObject(name, parent.Transform);
        (lamp.Transform.LocalPosition, lamp.Transform.LocalScale) = (position, scale);
        lamp.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = lamp.Add<MeshRenderer>();
        renderer.SharedMaterial = glow = glow.OrNull() ?? new Material(Shader.Find("ParticleGlow"), "VehicleLamp");
        renderer.CastShadows = false;
        return renderer;
    }

    static Mesh BuildBeam()
    {
        // A ring at the lamp and one at the far end, interleaved.
        var (vertices, colors, triangles) = (new Vector3[BeamSides * 2], new Color[BeamSides * 2], new List<int>());
        for (var side = 0; side < BeamSides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / BeamSides);
            var (near, next) = (side * 2, (side + 1) % BeamSides * 2);
            (vertices[near], colors[near]) = (new Vector3(cos, sin, 0) * Size / 2, Color.White.WithAlpha(BeamAlpha));
            (vertices[near + 1], colors[near + 1]) = (new Vector3(cos * BeamRadius, sin * BeamRadius * 0.6f - 0.3f, BeamLength), Color.White.WithAlpha(0));
            triangles.AddRange([near, near + 1, next + 1, near, next + 1, next]);
        }
        var mesh = new Mesh("HeadlightBeam");
        mesh.SetVertices(vertices);
        mesh.SetColors(colors);
        mesh.SetIndices([.. triangles]);
        return mesh;
    }
}
