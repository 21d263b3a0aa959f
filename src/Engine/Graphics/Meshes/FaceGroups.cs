using System.Buffers;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Sorts the triangles of a submesh by the side they face, so that those that can't face the camera are not drawn.</summary>
sealed class FaceGroups
{
    /// <summary>Drawing this many indices in vain is faster than another draw call.</summary>
    const int DefaultMaxGap = 60;

    /// <summary>The corners of merged block faces are tilted a little. Other faces are slanted, or have normals of <see cref="Mesh.TwoSidedNormalLength"/>.</summary>
    const float MinCosine = 0.99f;

    /// <summary>A camera sees up to three sides of a block. In this order most of these combinations follow each other, so that one draw call is enough.</summary>
    static readonly Vector3[] sides = [-Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitY];

    /// <summary>One for each side, then the faces that are always drawn.</summary>
    readonly Group[] groups = new Group[sides.Length + 1];

    /// <summary>The <see cref="Mesh.Version"/> that was sorted; the groups don't apply to later ones.</summary>
    public int MeshVersion { get; set; }

    /// <summary>Changes the order of the indices.</summary>
    public void Sort(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector3> normals, Span<int> indices)
    {
        Array.Fill(groups, new(0, 0, float.PositiveInfinity));
        for (var i = 0; i + 2 < indices.Length; i += 3)
            groups[FindSide(normals[indices[i]])].Count += 3;
        for (var i = 1; i < groups.Length; i++)
            groups[i].First = groups[i - 1].First + groups[i - 1].Count;
        Span<int> next = stackalloc int[groups.Length];
        for (var i = 0; i < groups.Length; i++)
            next[i] = groups[i].First;
        var sorted = ArrayPool<int>.Shared.Rent(indices.Length);
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            var side = FindSide(normals[indices[i]]);
            foreach (var index in indices.Slice(i, 3))
            {
                sorted[next[side]++] = index;
                if (side < sides.Length)
                    groups[side].Plane = Math.Min(groups[side].Plane, Vector3.Dot(sides[side], vertices[index]));
            }
        }
        sorted.AsSpan(0, indices.Length).CopyTo(indices);
        ArrayPool<int>.Shared.Return(sorted);
    }

    /// <summary>Adds the ranges of indices to draw for a camera position in the mesh's space.</summary>
    /// <param name="eye">The position of the camera.</param>
    /// <param name="ranges">Receives the ranges.</param>
    /// <param name="maxGap">Ranges with at most this many indices between them become one.</param>
    public void CollectVisible(Vector3 eye, List<(int First, int Count)> ranges, int maxGap = DefaultMaxGap)
    {
        for (var i = 0; i < groups.Length; i++)
        {
            var group = groups[i];
            if (group.Count == 0 || i < sides.Length && Vector3.Dot(sides[i], eye) < group.Plane)
                continue;
            if (ranges.Count > 0 && ranges[^1] is var (first, count) && group.First - first - count <= maxGap)
                ranges[^1] = (first, group.First + group.Count - first);
            else
                ranges.Add((group.First, group.Count));
        }
    }

    static int FindSide(Vector3 normal)
    {
        for (var i = 0; i < sides.Length; i++)
            if (Vector3.Dot(normal, sides[i]) > MinCosine)
                return i;
        return sides.Length;
    }

    /// <param name="First">The first index.</param>
    /// <param name="Count">The number of indices.</param>
    /// <param name="Plane">The distance from the origin to the rearmost face, along its normal.</param>
    record struct Group(int First, int Count, float Plane);
}
