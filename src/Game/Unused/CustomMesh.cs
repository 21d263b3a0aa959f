using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>A mesh whose vertices are scene objects, so that they can be moved individually.</summary>
public sealed class CustomMesh : Component
{
    const int VerticesPerEdge = 6;

    public List<SceneObject> _vertexGOs = [];
    public List<Vector3> _verticies = [];
    public List<Vector2> _uvs = [];
    public List<Color> _colors = [];
    public List<Vector3> _normals = [];
    public List<int> _triangles = [];
    public MeshFilter _meshFilter = null!;

    /// <summary>The marker shown at each vertex; if null, empty objects are used.</summary>
    public Template? _basicVertexPrefab;

    Mesh? _mesh;

    public void CreateChunk_TopDownBack() => CreateLattice(static (x, y, z) => new Vector2(x, y + z));

    public void CreateChunk_LeftRightForward() => CreateLattice(static (x, y, z) => new Vector2(-x - y, z));

    public void ChunkNormalsXZ() => AddTriangles(VerticesPerEdge * VerticesPerEdge, VerticesPerEdge * VerticesPerEdge + 1);

    public void ChunkNormalsXY() => AddTriangles(VerticesPerEdge * VerticesPerEdge, VerticesPerEdge * VerticesPerEdge + VerticesPerEdge);

    public void ChunkNormalsYZ() => AddTriangles(1, VerticesPerEdge + 1);

    public void ChunkClearNormals()
    {
        _triangles.Clear();
        DrawMesh();
    }

    public void DrawMesh()
    {
        _verticies = [.. _vertexGOs.Select(static vertex => vertex.Transform.LocalPosition)];
        CollectionsMarshal.SetCount(_uvs, _verticies.Count);
        CollectionsMarshal.SetCount(_colors, _verticies.Count);
        CollectionsMarshal.SetCount(_normals, _verticies.Count);
        if (!_mesh.Exists())
            _meshFilter.SharedMesh = _mesh = new Mesh("CustomMesh");
        _mesh.SetVertices(CollectionsMarshal.AsSpan(_verticies));
        _mesh.SetUvs(CollectionsMarshal.AsSpan(_uvs));
        _mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        _mesh.SetNormals(CollectionsMarshal.AsSpan(_normals));
        _mesh.SetIndices(CollectionsMarshal.AsSpan(_triangles));
    }

    protected override void OnFrame() => DrawMesh();

    /// <summary>Creates a vertex at every corner of a 5 × 5 × 5 grid of cells.</summary>
    void CreateLattice(Func<int, int, int, Vector2> getUv)
    {
        foreach (var vertex in _vertexGOs)
            DestroyNow(vertex);
        _vertexGOs.Clear();
        _uvs.Clear();
        _colors.Clear();
        _normals.Clear();
        // Remove indices that are out of range for the new vertex list.
        _triangles.RemoveAll(static index => index >= VerticesPerEdge * VerticesPerEdge * VerticesPerEdge);
        ArrayUtil.ForRange3(0, VerticesPerEdge, 0, VerticesPerEdge, 0, VerticesPerEdge, (x, y, z) =>
        {
            var vertex = _basicVertexPrefab.Exists() ? _basicVertexPrefab.Instantiate(Transform) : new SceneObject("", Transform);
            vertex.Name = $"{_vertexGOs.Count}";
            vertex.Transform.Position = Transform.Position + new Vector3(x, y, z);
            _vertexGOs.Add(vertex);
            _uvs.Add(getUv(x, y, z));
            _colors.Add(Color.White);
        });
        DrawMesh();
    }

    /// <summary>Adds one triangle per cell: its first corner and the corners at the two given index offsets.</summary>
    void AddTriangles(int second, int third)
    {
        ArrayUtil.ForRange3(0, VerticesPerEdge - 1, 0, VerticesPerEdge - 1, 0, VerticesPerEdge - 1, (x, y, z) =>
        {
            var first = x * VerticesPerEdge * VerticesPerEdge + y * VerticesPerEdge + z;
            _triangles.AddRange([first, first + second, first + third]);
        });
        DrawMesh();
    }
}
