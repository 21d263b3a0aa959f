namespace Tamberlyn.World;

/// <summary>
/// CPU-side geometry of one chunk or preview. A worker fills the lists; the main thread copies them into an engine mesh and clears them.
/// Positions are in blocks from the chunk's origin. Vertex colors carry light: sunlight in blue, block light in alpha.
/// </summary>
public sealed partial class ChunkMesh
{
    /// <summary>Material id of the submesh that all cubes share when a texture array is used.</summary>
    public const int SharedMaterialId = 7;

    /// <summary>The same for plants.</summary>
    public const int PlantMaterialId = 8;

    public readonly MeshList<Vector3> vertices = new();
    public readonly MeshList<Color> colors = new();

    /// <summary>Used without texture arrays.</summary>
    public readonly MeshList<Vector2> uvs = new();

    /// <summary>Used with texture arrays; z is the layer.</summary>
    public readonly MeshList<Vector3> uvs2D = new();

    /// <summary>Outward normals, for back-face culling. If empty, the winding order determines the front face.</summary>
    public readonly MeshList<Vector3> normals = new();

    /// <summary>All cubes, when worlds are drawn with one material.</summary>
    public readonly MeshList<int> trianglesOff = new();

    // Filled only from a ChunkStorage.
    public readonly MeshList<int> trianglesGrass = new();
    public readonly MeshList<int> trianglesWater = new();

    /// <summary>Custom block models; always the last submesh.</summary>
    public readonly MeshList<int> trianglesDecor = new();

    /// <summary>The material of each submesh.</summary>
    public readonly List<int> materialIds = [];

    /// <summary>The triangles of each submesh.</summary>
    public readonly List<MeshList<int>> trianglesOneMaterial = [];

    readonly Stack<MeshList<int>> subMeshPool = new();
    float waterSurface;

    /// <summary>Index of the submesh that all cubes share, or -1.</summary>
    public int Array2DIndex { get; set; } = -1;

    /// <summary>The first index of the shared cube submesh's faces that are seen through water; they come last.</summary>
    public int FirstUnderwaterIndex { get; private set; } = int.MaxValue;

    /// <summary>Index of the submesh that all plants share, or -1. Like cubes, they are told apart by the layer of their UVs.</summary>
    public int PlantIndex { get; private set; } = -1;

    /// <summary>Whether cubes share one submesh and UVs go into <see cref="uvs2D"/>. Re-evaluated by <see cref="ClearArrays"/>.</summary>
    public bool IsArray2D { get; private set; } = IsArray2DInUse;

    /// <summary>Everything except custom models is drawn from <see cref="trianglesOff"/>; the per-material lists are ignored.</summary>
    internal static bool IsSingleSubMesh => WorldData.Instance is { isUseCoolGraphic: true };

    /// <summary>Lets tests and benchmarks turn texture arrays on or off regardless of GPU support.</summary>
    internal static bool? ForcedArray2D { get; set; }

    static bool IsArray2DInUse => ForcedArray2D ?? ThreadSafeEngine.IsSupportAndUseArray2D;

    /// <summary>The index list of the submesh for a face with this material and block, created on first use.</summary>
    public MeshList<int> GetTrianglesArray(int materialId, int blockId)
    {
        if (IsArray2D && BlockMeshFlags.UsesTextureArray(blockId))
        {
            if (Array2DIndex < 0)
            {
                Array2DIndex = materialIds.Count;
                AddSubMesh(SharedMaterialId);
            }
            return trianglesOneMaterial[Array2DIndex];
        }
        if (IsArray2D && BlockMeshFlags.SharesPlantMaterial(blockId))
        {
            if (PlantIndex < 0)
            {
                PlantIndex = materialIds.Count;
                AddSubMesh(PlantMaterialId);
            }
            return trianglesOneMaterial[PlantIndex];
        }
        var subMesh = FindSubMesh(materialId);
        return subMesh >= 0 ? trianglesOneMaterial[subMesh] : AddSubMesh(materialId);
    }

    /// <summary>Whether the submesh's material samples the texture array.</summary>
    public bool UsesTextureArray(int subMesh) => subMesh == Array2DIndex || subMesh == PlantIndex;

    /// <summary>All cubes that are added from now on are under water.</summary>
    /// <param name="surface">The height of the water, in blocks from the chunk's origin.</param>
    internal void BeginUnderwaterFaces(float surface) =>
        (FirstUnderwaterIndex, waterSurface) = (Array2DIndex < 0 ? 0 : trianglesOneMaterial[Array2DIndex].Count, surface);

    /// <summary>
    /// Copies the lists into the filter's mesh and returns the vertex count. With no vertices the filter's mesh is left
    /// unchanged, so the caller must clear it.
    /// </summary>
    public int FillMesh(MeshFilter meshFilter)
    {
        if (vertices.Count == 0)
            return 0;
        var mesh = meshFilter.SharedMesh ??= new Mesh("Chunk");
        mesh.Bounds = ChunkEntity.MeshBounds;
        CopyTo(mesh);
        return vertices.Count;
    }

    /// <summary>Replaces the contents of an engine mesh. Call it on any thread.</summary>
    internal void CopyTo(Mesh mesh)
    {
        var subMeshCount = IsSingleSubMesh ? 1 : materialIds.Count;
        mesh.SubMeshCount = subMeshCount + (trianglesDecor.Count > 0 ? 1 : 0);
        mesh.SetVertices(vertices.Items);
        mesh.SetColors(colors.Items);
        if (uvs2D.Count > 0)
            mesh.SetUvs(uvs2D.Items);
        else
            mesh.SetUvs(uvs.Items);
        mesh.SetNormals(normals.Items);
        for (var i = 0; i < subMeshCount; i++)
            mesh.SetIndices((IsSingleSubMesh ? trianglesOff : trianglesOneMaterial[i]).Items, i);
        if (trianglesDecor.Count > 0)
        {
            mesh.SetIndices(trianglesDecor.Items, subMeshCount);
            mesh.GroupFaces(subMeshCount);
        }
        if (!IsSingleSubMesh && Array2DIndex >= 0)
            mesh.GroupFaces(Array2DIndex, FirstUnderwaterIndex, waterSurface);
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
        ClearSubMeshes();
        IsArray2D = IsArray2DInUse;
    }

    internal MeshList<int> AddSubMesh(int materialId)
    {
        materialIds.Add(materialId);
        var triangles = subMeshPool.TryPop(out var pooled) ? pooled : new();
        trianglesOneMaterial.Add(triangles);
        return triangles;
    }

    internal void ClearSubMeshes()
    {
        foreach (var triangles in trianglesOneMaterial)
        {
            triangles.Clear();
            subMeshPool.Push(triangles);
        }
        trianglesOneMaterial.Clear();
        materialIds.Clear();
        Array2DIndex = PlantIndex = -1;
        FirstUnderwaterIndex = int.MaxValue;
    }

    int FindSubMesh(int materialId)
    {
        // Skip the shared submeshes: other faces can have the same material ids.
        for (var i = 0; i < materialIds.Count; i++)
            if (materialIds[i] == materialId && !UsesTextureArray(i))
                return i;
        return -1;
    }
}
