using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A mesh's vertex and index ranges within a <see cref="GeometryPage"/>.</summary>
sealed class GpuMesh(GeometryPool pool) : GpuObject(pool.Gl)
{
    int vertexCapacity, indexCapacity;

    public GeometryPool Pool => pool;

    /// <summary>The mesh version that was last uploaded.</summary>
    public int Version { get; private set; }

    public GeometryPage? Page { get; private set; }
    public int FirstVertex { get; private set; }
    public int FirstIndexByte { get; private set; }
    public bool Has32BitIndices { get; private set; }
    public float PositionStep { get; private set; }
    public float UvStep { get; private set; }

    /// <summary>First index of each submesh, followed by the total index count.</summary>
    public int[] SubMeshOffsets { get; private set; } = [];

    /// <summary>Uploads the mesh, reusing its current ranges if it still fits.</summary>
    public void Upload(Mesh mesh, PackedMesh packed)
    {
        Version = mesh.Version;
        packed.Pack(mesh);
        var indexBytes = packed.Indices;
        // Shrink oversized ranges, or every pooled mesh would keep the largest allocation it ever needed.
        var isOversized = packed.VertexCount < vertexCapacity / 2;
        if (Page is null || isOversized || Page.IsLarge != packed.IsLarge || packed.VertexCount > vertexCapacity || indexBytes.Length > indexCapacity)
        {
            Free();
            // Leave some headroom: the next version of a mesh is rarely much larger.
            vertexCapacity = packed.VertexCount + packed.VertexCount / 8;
            indexCapacity = indexBytes.Length + indexBytes.Length / 8;
            (Page, FirstVertex, FirstIndexByte) = pool.Allocate(packed.IsLarge, vertexCapacity, indexCapacity);
        }
        Page!.Write(FirstVertex, packed.Vertices, FirstIndexByte, indexBytes);
        Has32BitIndices = packed.Has32BitIndices;
        PositionStep = packed.PositionStep;
        UvStep = packed.UvStep;
        UpdateSubMeshOffsets(mesh);
        mesh.ReleaseCpuData();
    }

    protected override void Delete(GL gl) => Free();

    void UpdateSubMeshOffsets(Mesh mesh)
    {
        if (SubMeshOffsets.Length != mesh.SubMeshCount + 1)
            SubMeshOffsets = new int[mesh.SubMeshCount + 1];
        for (var i = 0; i < mesh.SubMeshCount; i++)
            SubMeshOffsets[i + 1] = SubMeshOffsets[i] + mesh.GetIndices(i).Length;
    }

    void Free()
    {
        Page?.Free(FirstVertex, vertexCapacity, FirstIndexByte, indexCapacity);
        Page = null;
    }
}
