/*
 * Scatters small quads over a unit sphere and merges them into one mesh, which SkyBuilder scales
 * up to the sky's distance. CreateMesh picks directions, sizes and colors, and AddDot appends each
 * quad to the shared lists. These are not cleared, so use one instance per mesh. Every random draw
 * advances the same generator, so adding or reordering draws changes all later stars.
 */
namespace Tamberlyn.Game;

/// <summary>Generates the mesh of the fixed stars and the galaxy's band, on the upper half of a unit sphere.</summary>
sealed class StarField
{
    const int ScatteredStars = 700;
    const int BandStars = 700;
    const int BandClouds = 46;

    static readonly Quaternion bandRotation = Angles.FromEuler(0, 65, 32);
    static readonly Color[] starColors = [new(1, 1, 1), new(0.72f, 0.84f, 1), new(0.85f, 0.92f, 1), new(1, 0.88f, 0.7f)];
    static readonly Color[] cloudColors = [new(0.45f, 0.5f, 1), new(0.7f, 0.45f, 0.95f), new(0.4f, 0.7f, 1)];

    // Seeded, so that all players see the same constellations.
    readonly Random random = new(11);
    readonly List<Vector3> vertices = [];
    readonly List<Vector2> uvs = [];
    readonly List<Color> colors = [];
    readonly List<int> indices = [];

    public Mesh CreateMesh()
    {
        for (var i = 0; i < ScatteredStars; i++)
        {
            // Cubing makes most stars faint: a draw of 0.5 gives 0.125, so a radius of about
            // 0.0028 and an alpha of about 0.52.
            var brightness = MathF.Pow(random.NextSingle(), 3);
            AddDot(PickDirection(minHeight: 0.03f), 0.0024f + 0.003f * brightness, Pick(starColors).WithAlpha(0.45f + 0.55f * brightness));
        }
        for (var i = 0; i < BandStars; i++)
            AddDot(PickInBand(random.NextSingle(), 0.2f), 0.0022f, Pick(starColors).WithAlpha(0.2f + 0.4f * random.NextSingle()));
        // Even steps of about 0.07 along the band, with quads at least 0.14 wide, leave no gaps
        // lengthwise.
        for (var i = 0; i < BandClouds; i++)
            AddDot(PickInBand((i + 0.5f) / BandClouds, 0.1f), 0.07f + 0.12f * random.NextSingle(), Pick(cloudColors).WithAlpha(0.075f));
        var mesh = new Mesh("Stars");
        mesh.SetVertices([.. vertices]);
        mesh.SetUvs(uvs.ToArray());
        mesh.SetColors([.. colors]);
        mesh.SetIndices([.. indices]);
        return mesh;
    }

    /// <summary>A uniformly distributed unit vector whose y is at least the given height.</summary>
    public Vector3 PickDirection(float minHeight)
    {
        // Even steps in height cover equal areas of a sphere. Stopping at 0.99 keeps the direction
        // from being parallel to the up vector given to LookRotation.
        var height = float.Lerp(minHeight, 0.99f, random.NextSingle());
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var radius = MathF.Sqrt(1 - height * height);
        return new(cos * radius, height, sin * radius);
    }

    Vector3 PickInBand(float along, float width)
    {
        var (sin, cos) = MathF.SinCos(along * MathF.PI);
        // The difference of two draws gathers the stars around the middle of the band.
        var across = (random.NextSingle() - random.NextSingle()) * width;
        return Vector3.Transform(Vector3.Normalize(new Vector3(across, sin, cos)), bandRotation);
    }

    Color Pick(Color[] choices) => choices[random.Next(choices.Length)];

    void AddDot(Vector3 direction, float radius, Color color)
    {
        var rotation = Angles.LookRotation(direction, Vector3.UnitY);
        // Must run before the vertices are added, because their count is still the offset of this
        // quad's first corner.
        foreach (var index in PrimitiveMeshes.Quad.GetIndices())
            indices.Add(vertices.Count + index);
        foreach (var corner in PrimitiveMeshes.Quad.Vertices)
        {
            vertices.Add(direction + Vector3.Transform(corner * (radius * 2), rotation));
            uvs.Add(new(corner.X + 0.5f, corner.Y + 0.5f));
            colors.Add(color);
        }
    }
}
