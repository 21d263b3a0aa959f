using System.Buffers;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Triangle geometry with colors, UVs and normals, and one submesh per material. Any thread may fill it, but only one at a time.
/// A packed copy is uploaded to the GPU when the mesh is next drawn.
/// </summary>
public sealed partial class Mesh : EngineObject
{
    /// <summary>The length of normals that mark a face as visible from behind.</summary>
    public const float TwoSidedNormalLength = 0.9f;

    readonly Channel<Vector3> vertices = new();
    readonly Channel<Vector3> normals = new();
    readonly Channel<Color> colors = new();
    readonly Channel<Vector3> uvs = new();
    readonly List<Channel<int>> subMeshes = [new()];
    readonly List<FaceGroups?> faceGroups = [];
    Bounds? fixedBounds;
    Bounds vertexBounds;
    int vertexBoundsVersion;
    int releasedVertexCount;

    public Mesh(string name = "Mesh") => Name = name;

    public int VertexCount => releasedVertexCount > 0 ? releasedVertexCount : vertices.Count;

    /// <summary>
    /// Frees the CPU-side data once it has been uploaded to the GPU. Saves memory for meshes that are never read back, such as chunks.
    /// </summary>
    public bool IsDrawOnly { get; set; }

    /// <summary>One list of triangles for each material.</summary>
    public int SubMeshCount
    {
        get => subMeshes.Count;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            while (subMeshes.Count < value)
                subMeshes.Add(new());
            subMeshes.RemoveRange(value, subMeshes.Count - value);
            MarkChanged();
        }
    }

    /// <summary>Local bounds used for culling. Computed from the vertices unless set explicitly.</summary>
    public Bounds Bounds
    {
        get => fixedBounds ?? GetVertexBounds();
        set => fixedBounds = value;
    }

    public ReadOnlySpan<Vector3> Vertices => vertices.Items;

    public ReadOnlySpan<Vector3> Normals => normals.Items;

    public ReadOnlySpan<Color> Colors => colors.Items;

    /// <summary>U, V and the texture array layer (0 for a 2D texture).</summary>
    public ReadOnlySpan<Vector3> Uvs => uvs.Items;

    public ReadOnlySpan<int> GetIndices(int subMesh = 0) => subMeshes[subMesh].Items;

    public void SetVertices(ReadOnlySpan<Vector3> positions) => Set(vertices, positions);

    public void SetNormals(ReadOnlySpan<Vector3> directions) => Set(normals, directions);

    /// <summary>Values are not clamped, so they can also carry light levels and other shader data.</summary>
    public void SetColors(ReadOnlySpan<Color> values) => Set(colors, values);

    public void SetUvs(ReadOnlySpan<Vector3> withLayers) => Set(uvs, withLayers);

    public void SetUvs(ReadOnlySpan<Vector2> flat)
    {
        var target = uvs.Resize(flat.Length);
        for (var i = 0; i < flat.Length; i++)
            target[i] = new Vector3(flat[i], 0);
        MarkChanged();
    }

    /// <summary>Three vertex indices per triangle, with clockwise front faces.</summary>
    public void SetIndices(ReadOnlySpan<int> triangles, int subMesh = 0) => Set(subMeshes[subMesh], triangles);

    /// <summary>
    /// Lets the renderer leave out the triangles of a submesh that face away from the camera, except those with normals of
    /// <see cref="TwoSidedNormalLength"/>. Call this after all data is set. It changes the order of the triangles.
    /// </summary>
    /// <param name="subMesh">The submesh.</param>
    /// <param name="firstUnderwater">The index from which on all triangles are under water. From far away, they are not drawn.</param>
    /// <param name="waterSurface">The height of the water.</param>
    public void GroupFaces(int subMesh, int firstUnderwater = int.MaxValue, float waterSurface = 0)
    {
        while (faceGroups.Count <= subMesh)
            faceGroups.Add(null);
        var groups = faceGroups[subMesh] ??= new();
        groups.Sort(Vertices, Normals, subMeshes[subMesh].Items, firstUnderwater, waterSurface);
        groups.MeshVersion = Version;
    }

    /// <summary>Removes all vertices and triangles, leaving one empty submesh.</summary>
    public void Clear()
    {
        vertices.Resize(0);
        normals.Resize(0);
        colors.Resize(0);
        uvs.Resize(0);
        SubMeshCount = 1;
        subMeshes[0].Resize(0);
    }

    public Mesh Copy()
    {
        var copy = new Mesh(Name) { SubMeshCount = SubMeshCount, fixedBounds = fixedBounds };
        copy.SetVertices(Vertices);
        copy.SetNormals(Normals);
        copy.SetColors(Colors);
        copy.SetUvs(Uvs);
        for (var i = 0; i < subMeshes.Count; i++)
            copy.SetIndices(GetIndices(i), i);
        return copy;
    }

    /// <summary>Incremented on every change, to invalidate the GPU copy.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>The GPU copy, owned by the graphics device.</summary>
    internal GpuMesh? GpuData;

    /// <summary>The result of <see cref="GroupFaces"/>, or null if the submesh is always drawn whole.</summary>
    internal FaceGroups? GetFaceGroups(int subMesh) => subMesh < faceGroups.Count && faceGroups[subMesh] is { } groups && groups.MeshVersion == Version ? groups : null;

    protected override void Release()
    {
        Clear();
        GpuData?.Dispose();
        GpuData = null;
    }

    /// <summary>Called after an upload. Does nothing unless <see cref="IsDrawOnly"/> is set.</summary>
    internal void ReleaseCpuData()
    {
        if (!IsDrawOnly || vertices.Count == 0)
            return;
        // Cache the bounds while the vertices are still available.
        if (fixedBounds is null)
            GetVertexBounds();
        releasedVertexCount = vertices.Count;
        vertices.ReturnToPool();
        normals.ReturnToPool();
        colors.ReturnToPool();
        uvs.ReturnToPool();
        foreach (var subMesh in subMeshes)
            subMesh.ReturnToPool();
    }

    void Set<T>(Channel<T> channel, ReadOnlySpan<T> values)
    {
        values.CopyTo(channel.Resize(values.Length));
        MarkChanged();
    }

    void MarkChanged()
    {
        Version++;
        releasedVertexCount = 0;
    }

    Bounds GetVertexBounds()
    {
        if (vertexBoundsVersion != Version)
            (vertexBounds, vertexBoundsVersion) = (Bounds.FromPoints(Vertices), Version);
        return vertexBounds;
    }

    /// <summary>A resizable vertex or index stream backed by a pooled array.</summary>
    sealed class Channel<T>
    {
        T[] items = [];

        public int Count { get; private set; }

        public Span<T> Items => items.AsSpan(0, Count);

        public Span<T> Resize(int count)
        {
            if (count > items.Length)
            {
                ReturnToPool();
                items = ArrayPool<T>.Shared.Rent(count);
            }
            Count = count;
            return Items;
        }

        /// <summary>Returns the array to the pool.</summary>
        public void ReturnToPool()
        {
            if (items.Length > 0)
                ArrayPool<T>.Shared.Return(items);
            items = [];
            Count = 0;
        }
    }
}
