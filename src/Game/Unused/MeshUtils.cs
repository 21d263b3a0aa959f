/*
 * Copies, transforms and joins mesh data held in lists. The results are new lists, so callers can
 * change them without touching the source mesh or the parts.
 */
namespace Tamberlyn.Game;

public static class MeshUtils
{
    /// <summary>Rotates the vertices, then translates them by <paramref name="origin"/>.</summary>
    public static List<Vector3> ToWorldSpace(IEnumerable<Vector3> vertices, Vector3 origin, Quaternion rotation) =>
        [.. vertices.Select(vertex => origin + Vector3.Transform(vertex, rotation))];

    /// <summary>Concatenates meshes, offsetting their indices.</summary>
    public static (List<Vector3> Vertices, List<int> Triangles) Combine(params IEnumerable<(List<Vector3> Vertices, List<int> Triangles)> parts)
    {
        var (vertices, triangles) = (new List<Vector3>(), new List<int>());
        foreach (var part in parts)
        {
            // Must be read before the vertices are added: after a first part with 4 vertices,
            // index 0 of the second part becomes 4.
            var first = vertices.Count;
            vertices.AddRange(part.Vertices);
            triangles.AddRange(part.Triangles.Select(index => first + index));
        }
        return (vertices, triangles);
    }

    public static List<Vector3> GetMeshVerticies(Mesh mesh) => [.. mesh.Vertices];

    public static List<Color> GetMeshColors(Mesh mesh) => [.. mesh.Colors];
}
