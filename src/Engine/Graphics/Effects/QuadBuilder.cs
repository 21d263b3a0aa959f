using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Collects quads for meshes that are rebuilt every frame. One builder can be reused for many meshes.</summary>
sealed class QuadBuilder
{
    Vector3[] vertices = new Vector3[256];
    Vector3[] uvs = new Vector3[256];
    Color[] colors = new Color[256];
    int[] indices = [];
    int count;

    /// <summary>Adds a quad with its corners in winding order. a and b get the start color and the left edge of the UV rectangle.</summary>
    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Rect uv, Color start, Color end)
    {
        if (count + 4 > vertices.Length)
            Grow();
        (vertices[count], vertices[count + 1], vertices[count + 2], vertices[count + 3]) = (a, b, c, d);
        (uvs[count], uvs[count + 1], uvs[count + 2], uvs[count + 3]) =
            (new(uv.X, uv.Y, 0), new(uv.X, uv.Top, 0), new(uv.Right, uv.Top, 0), new(uv.Right, uv.Y, 0));
        (colors[count], colors[count + 1], colors[count + 2], colors[count + 3]) = (start, start, end, end);
        count += 4;
    }

    /// <summary>Writes the quads to the mesh and resets the builder.</summary>
    public void Flush(Mesh mesh)
    {
        EnsureIndices();
        mesh.SetVertices(vertices.AsSpan(0, count));
        mesh.SetUvs(uvs.AsSpan(0, count));
        mesh.SetColors(colors.AsSpan(0, count));
        mesh.SetIndices(indices.AsSpan(0, count / 4 * 6));
        count = 0;
    }

    void EnsureIndices()
    {
        if (indices.Length >= vertices.Length / 4 * 6)
            return;
        indices = new int[vertices.Length / 4 * 6];
        for (var (corner, i) = (0, 0); i < indices.Length; corner += 4)
        {
            indices[i++] = corner;
            indices[i++] = corner + 1;
            indices[i++] = corner + 2;
            indices[i++] = corner;
            indices[i++] = corner + 2;
            indices[i++] = corner + 3;
        }
    }

    void Grow()
    {
        Array.Resize(ref vertices, count * 2);
        Array.Resize(ref uvs, count * 2);
        Array.Resize(ref colors, count * 2);
    }
}
