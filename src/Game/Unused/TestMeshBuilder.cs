namespace Tamberlyn.Game;

/// <summary>Minimal test data for rendering experiments: a chunk with one block, and a chunk full of triangles.</summary>
public sealed class TestMeshBuilder : Component
{
    public Material material = null!;

    /// <summary>One block in the middle of fully lit air.</summary>
    public static Chunk GetTestChunk()
    {
        var chunk = new Chunk(0, 0, 0) { blocks = new ushort[4096], lights = new byte[4096] };
        Array.Fill(chunk.lights, byte.MaxValue);
        chunk.blocks[7 << 8 | 7 << 4 | 7] = 17;
        return chunk;
    }

    /// <summary>A triangle in each cell of a chunk.</summary>
    public MeshFilter DrawMesh()
    {
        var cells = new List<(List<Vector3> Vertices, List<int> Triangles)>(4096);
        new Vector3Int(16, 16, 16).For3((x, y, z) =>
            cells.Add((MeshUtils.ToWorldSpace(FaceConstants.OneTriangle, new Vector3(x, y, z), Quaternion.Identity), [0, 1, 2])));
        var (vertices, triangles) = MeshUtils.Combine(cells);
        var filter = MeshFilterUtils.CreateObject(material);
        filter.Mesh.SetVertices([.. vertices]);
        filter.Mesh.SetIndices([.. triangles]);
        return filter;
    }
}
