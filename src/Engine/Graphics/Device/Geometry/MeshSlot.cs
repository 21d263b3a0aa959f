using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A mesh's vertex and index ranges within a <see cref="GeometryPage"/>.</summary>
sealed class MeshSlot(GeometryStore store) : GpuObject(store.Gl)
{
    int vertexRoom, indexRoom;

    public GeometryStore Store => store;

    /// <summary>The mesh version that was last uploaded.</summary>
    public int Version { get; private set; }

    public GeometryPage? Page { get; private set; }
    public int FirstVertex { get; private set; }
    public int FirstIndexByte { get; private set; }
    public bool HasLongIndices { get; private set; }
    public float PositionStep { get; private set; }
    public float UvStep { get; private set; }

    /// <summary>First index of each submesh, followed by the total index count.</summary>
    public int[] Parts { get; private set; } = [];

    /// <summary>Uploads the mesh, reusing its current ranges if it still fits.</summary>
    public void Fill(Mesh mesh, PackedMesh packed)
    {
        Version = mesh.Version;
        packed.Pack(mesh);
        var indexBytes = packed.Indices;
        // Shrink oversized ranges, or every pooled mesh would keep the largest allocation it ever needed.
        var isWasteful = packed.VertexCount < vertexRoom / 2;
        if (Page is null || isWasteful || Page.IsLarge != packed.IsLarge || packed.VertexCount > vertexRoom || indexBytes.Length > indexRoom)
        {
            GiveBack();
            // Leave some headroom: the next version of a mesh is rarely much larger.
            vertexRoom = packed.VertexCount + packed.VertexCount / 8;
            indexRoom = indexBytes.Length + indexBytes.Length / 8;
            (Page, FirstVertex, FirstIndexByte) = store.Take(packed.IsLarge, vertexRoom, indexRoom);
        }
        Page!.Write(FirstVertex, packed.Vertices, FirstIndexByte, indexBytes);
        HasLongIndices = packed.HasLongIndices;
        PositionStep = packed.PositionStep;
        UvStep = packed.UvStep;
        FindParts(mesh);
        mesh.DropContents();
    }

    protected override void Delete(GL gl) => GiveBack();

    void FindParts(Mesh mesh)
    {
        if (Parts.Length != mesh.SubMeshCount + 1)
            Parts = new int[mesh.SubMeshCount + 1];
        for (var i = 0; i < mesh.SubMeshCount; i++)
            Parts[i + 1] = Parts[i] + mesh.GetIndices(i).Length;
    }

    void GiveBack()
    {
        Page?.GiveBack(FirstVertex, vertexRoom, FirstIndexByte, indexRoom);
        Page = null;
    }
}
