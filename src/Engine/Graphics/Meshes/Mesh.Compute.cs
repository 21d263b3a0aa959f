using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class Mesh
{
    public void RecalculateBounds() => Bounds = Bounds.Around(Vertices);

    /// <summary>Sets each vertex normal to the area-weighted average of its triangles' normals.</summary>
    public void RecalculateNormals()
    {
        var directions = normals.Resize(VertexCount);
        directions.Clear();
        foreach (var part in parts)
        {
            var indices = part.Items;
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
                var points = Vertices;
                var direction = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
                directions[a] += direction;
                directions[b] += direction;
                directions[c] += direction;
            }
        }
        foreach (ref var direction in directions)
            direction = direction.LengthSquared() > 1e-20f ? Vector3.Normalize(direction) : Vector3.UnitY;
        MarkChanged();
    }
}
