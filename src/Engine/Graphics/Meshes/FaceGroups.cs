using System.Buffers;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Sorts the triangles of a submesh by the side they face, so that those that can't face the camera are not drawn. Triangles under water are not
/// drawn either where the line of sight meets the surface so far away that it looks opaque.
/// </summary>
sealed class FaceGroups
{
    /// <summary>Drawing this many indices in vain is faster than another draw call.</summary>
    const int DefaultMaxGap = 60;

    /// <summary>The corners of merged block faces are tilted a little. Other faces are slanted, or have normals of <see cref="Mesh.TwoSidedNormalLength"/>.</summary>
    const float MinCosine = 0.99f;

    /// <summary>A camera sees up to three sides of a block. In this order most of these combinations follow each other, so that one draw call is enough.</summary>
    static readonly Vector3[] sides = [-Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitY];

    /// <summary>From this distance on, Water.glsl draws water opaque. In blocks.</summary>
    const float OpaqueWaterDistance = 40;

    /// <summary>Nothing that a camera draws is farther away. The sun is: shadows also fall on the ground of a lake.</summary>
    const float MaxCameraDistance = 2000;

    /// <summary>One for each side, then the faces that are always drawn. The same follows for the faces under water.</summary>
    readonly Group[] groups = new Group[GroupsAboveWater * 2];

    float waterSurface;
    Vector3 underwaterMin, underwaterMax;

    static int GroupsAboveWater => sides.Length + 1;

    /// <summary>The <see cref="Mesh.Version"/> that was sorted; the groups don't apply to later ones.</summary>
    public int MeshVersion { get; set; }

    /// <summary>Changes the order of the indices.</summary>
    /// <param name="vertices">The vertices of the mesh.</param>
    /// <param name="normals">Their normals.</param>
    /// <param name="indices">The triangles of the submesh.</param>
    /// <param name="firstUnderwater">The first index of the triangles that are under water.</param>
    /// <param name="surface">The height of the water.</param>
    public void Sort(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<Vector3> normals, Span<int> indices, int firstUnderwater = int.MaxValue, float surface = 0)
    {
        Array.Fill(groups, new(0, 0, float.PositiveInfinity));
        (waterSurface, underwaterMin, underwaterMax) = (surface, new(float.PositiveInfinity), new(float.NegativeInfinity));
        for (var i = 0; i + 2 < indices.Length; i += 3)
            groups[FindGroup(normals[indices[i]], i >= firstUnderwater)].Count += 3;
        for (var i = 1; i < groups.Length; i++)
            groups[i].First = groups[i - 1].First + groups[i - 1].Count;
        Span<int> next = stackalloc int[groups.Length];
        for (var i = 0; i < groups.Length; i++)
            next[i] = groups[i].First;
        var sorted = ArrayPool<int>.Shared.Rent(indices.Length);
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            var group = FindGroup(normals[indices[i]], i >= firstUnderwater);
            var side = group % GroupsAboveWater;
            foreach (var index in indices.Slice(i, 3))
            {
                sorted[next[group]++] = index;
                if (side < sides.Length)
                    groups[group].Plane = Math.Min(groups[group].Plane, Vector3.Dot(sides[side], vertices[index]));
                if (i >= firstUnderwater)
                    (underwaterMin, underwaterMax) = (Vector3.Min(underwaterMin, vertices[index]), Vector3.Max(underwaterMax, vertices[index]));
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
        var count = IsHiddenByWater(eye) ? GroupsAboveWater : groups.Length;
        for (var i = 0; i < count; i++)
        {
            var group = groups[i];
            var side = i % GroupsAboveWater;
            if (group.Count == 0 || side < sides.Length && Vector3.Dot(sides[side], eye) < group.Plane)
                continue;
            if (ranges.Count > 0 && ranges[^1] is var (first, length) && group.First - first - length <= maxGap)
                ranges[^1] = (first, group.First + group.Count - first);
            else
                ranges.Add((group.First, group.Count));
        }
    }

    /// <summary>Whether every line of sight to the faces under water meets the surface where it looks opaque.</summary>
    bool IsHiddenByWater(Vector3 eye)
    {
        var height = eye.Y - waterSurface;
        var offset = Vector3.Clamp(eye, underwaterMin, underwaterMax) - eye;
        return height > 0 && new Vector2(offset.X, offset.Z).Length() * height > OpaqueWaterDistance * (eye.Y - underwaterMin.Y)
            && offset.Length() < MaxCameraDistance;
    }

    static int FindGroup(Vector3 normal, bool isUnderwater) => FindSide(normal) + (isUnderwater ? GroupsAboveWater : 0);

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
