using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Divides the triangles of a one-sided submesh by the direction they face, so that those that can't face the camera are not drawn.
/// Triangles of one direction must follow each other.
/// </summary>
sealed class FaceGroups
{
    /// <summary>More groups than this are not worth their draw calls.</summary>
    const int MaxGroups = 12;

    /// <summary>Drawing this many indices in vain is faster than another draw call.</summary>
    const int DefaultMaxGap = 60;

    readonly List<Group> groups = [];

    /// <summary>False if the submesh has to be drawn whole.</summary>
    public bool IsUsable => groups.Count is > 0 and <= MaxGroups;

    public void Read(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector3> normals, ReadOnlySpan<int> indices)
    {
        groups.Clear();
        for (var i = 0; i + 2 < indices.Length && groups.Count <= MaxGroups; i += 3)
        {
            // Corners of merged block faces are tilted a little. Shaders round them, too.
            var normal = Vector3.Round(normals[indices[i]]);
            var plane = Math.Min(Vector3.Dot(normal, vertices[indices[i]]), Math.Min(Vector3.Dot(normal, vertices[indices[i + 1]]), Vector3.Dot(normal, vertices[indices[i + 2]])));
            if (groups.Count > 0 && groups[^1] is var last && last.Normal == normal)
                groups[^1] = last with { Count = last.Count + 3, Plane = Math.Min(last.Plane, plane) };
            else
                groups.Add(new(normal, plane, i, 3));
        }
    }

    /// <summary>Adds the ranges of indices to draw for a camera position in the mesh's space.</summary>
    /// <param name="maxGap">Ranges with at most this many indices between them become one.</param>
    public void CollectVisible(Vector3 eye, List<(int First, int Count)> ranges, int maxGap = DefaultMaxGap)
    {
        foreach (var group in groups)
            if (Vector3.Dot(group.Normal, eye) < group.Plane)
                continue;
            else if (ranges.Count > 0 && ranges[^1] is var (first, count) && group.First - first - count <= maxGap)
                ranges[^1] = (first, group.First + group.Count - first);
            else
                ranges.Add((group.First, group.Count));
    }

    /// <param name="Plane">The distance from the origin to the rearmost face, along the normal.</param>
    readonly record struct Group(Vector3 Normal, float Plane, int First, int Count);
}
