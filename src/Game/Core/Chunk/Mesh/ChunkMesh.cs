namespace Tamberlyn.Game;

/// <summary>
/// The geometry of one chunk or preview while it is made: a worker fills the lists, the main thread copies them into an engine mesh and empties them.
/// Positions are in blocks from the chunk's first cell. Colours carry light: blue from the sun, alpha from glowing blocks.
/// </summary>
public sealed partial class ChunkMesh
{
    /// <summary>The material id that stands for the one part which all cubes share when they are drawn from a texture array.</summary>
    public const int SharedMaterialId = 7;

    public readonly MeshList<Vector3> vertices = new();
    public readonly MeshList<Color> colors = new();

    /// <summary>Used without texture arrays.</summary>
    public readonly MeshList<Vector2> uvs = new();

    /// <summary>Used with texture arrays; the third number is the layer.</summary>
    public readonly MeshList<Vector3> uvs2D = new();

    /// <summary>They point out of the blocks: backs of cubes are not drawn. Without them, the way in which triangles are wound tells the front.</summary>
    public readonly MeshList<Vector3> normals = new();

    /// <summary>All cubes, when worlds are drawn with one material.</summary>
    public readonly MeshList<int> trianglesOff = new();

    // Only a stored chunk fills these.
    public readonly MeshList<int> trianglesGrass = new();
    public readonly MeshList<int> trianglesWater = new();

    /// <summary>Models of blocks; the last part of the mesh.</summary>
    public readonly MeshList<int> trianglesDecor = new();

    /// <summary>The material of each part of the mesh.</summary>
    public readonly List<int> materialIds = [];

    /// <summary>The triangles of each part.</summary>
    public readonly List<MeshList<int>> trianglesOneMaterial = [];

    readonly Stack<MeshList<int>> spareParts = new();

    /// <summary>Which part all cubes share; -1 while there is none.</summary>
    public int Array2DIndex { get; set; } = -1;

    /// <summary>Whether cubes go into one part and texture coordinates into <see cref="uvs2D"/>; decided anew whenever the lists are emptied.</summary>
    public bool IsArray2D { get; private set; } = IsArray2DInUse;

    /// <summary>Everything but the models is <see cref="trianglesOff"/>, whatever stands in the other parts.</summary>
    internal static bool IsOnePart => WorldData.Instance is { isUseCoolGraphic: true };

    /// <summary>Lets tests and measurements take either way on any machine.</summary>
    internal static bool? ForcedArray2D { get; set; }

    static bool IsArray2DInUse => ForcedArray2D ?? ThreadSafeEngine.IsSupportAndUseArray2D;

    /// <summary>The triangles to which a face of that block with that material belongs.</summary>
    public MeshList<int> GetTrianglesArray(int materialId, int blockId)
    {
        if (IsArray2D && BlockKinds.IsDrawnFromArray(blockId))
        {
            if (Array2DIndex < 0)
            {
                Array2DIndex = materialIds.Count;
                AddPart(SharedMaterialId);
            }
            return trianglesOneMaterial[Array2DIndex];
        }
        var part = FindPart(materialId);
        return part >= 0 ? trianglesOneMaterial[part] : AddPart(materialId);
    }

    /// <summary>
    /// Copies the lists into the mesh of the filter and returns the number of vertices. An empty chunk mesh changes nothing,
    /// so whoever shows chunks has to clear the mesh of one that became empty.
    /// </summary>
    public int FillMesh(MeshFilter meshFilter)
    {
        if (vertices.Count == 0)
            return 0;
        var mesh = meshFilter.SharedMesh ??= new Mesh("Chunk");
        mesh.Bounds = ChunkEntity.MeshBounds;
        var parts = IsOnePart ? 1 : materialIds.Count;
        mesh.SubMeshCount = parts + (trianglesDecor.Count > 0 ? 1 : 0);
        mesh.SetVertices(vertices.Items);
        mesh.SetColors(colors.Items);
        if (IsArray2D)
            mesh.SetUvs(uvs2D.Items);
        else
            mesh.SetUvs(uvs.Items);
        mesh.SetNormals(normals.Items);
        for (var i = 0; i < parts; i++)
            mesh.SetIndices((IsOnePart ? trianglesOff : trianglesOneMaterial[i]).Items, i);
        if (trianglesDecor.Count > 0)
            mesh.SetIndices(trianglesDecor.Items, parts);
        return vertices.Count;
    }

    public void ClearArrays()
    {
        vertices.Clear();
        colors.Clear();
        uvs.Clear();
        uvs2D.Clear();
        normals.Clear();
        trianglesOff.Clear();
        trianglesGrass.Clear();
        trianglesWater.Clear();
        trianglesDecor.Clear();
        ClearParts();
        IsArray2D = IsArray2DInUse;
    }

    internal MeshList<int> AddPart(int materialId)
    {
        materialIds.Add(materialId);
        var triangles = spareParts.TryPop(out var spare) ? spare : new();
        trianglesOneMaterial.Add(triangles);
        return triangles;
    }

    internal void ClearParts()
    {
        foreach (var triangles in trianglesOneMaterial)
        {
            triangles.Clear();
            spareParts.Push(triangles);
        }
        trianglesOneMaterial.Clear();
        materialIds.Clear();
        Array2DIndex = -1;
    }

    int FindPart(int materialId)
    {
        // The shared part answers to its own id only: some face material has the same number.
        for (var i = 0; i < materialIds.Count; i++)
            if (materialIds[i] == materialId && i != Array2DIndex)
                return i;
        return -1;
    }
}
