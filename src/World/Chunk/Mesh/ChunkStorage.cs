namespace Tamberlyn.World;

/// <summary>The stored mesh of one chunk, for tests that draw it in place of every chunk.</summary>
public sealed partial class ChunkStorage : EngineObject
{
    public Vector3[] vertices = [];
    public Color[] colors = [];
    public Vector2[] uvs = [];
    public Vector3[] normals = [];
    public int[] trianglesOff = [];
    public int[] trianglesGrass = [];
    public int[] trianglesWater = [];
    public int[] trianglesDecor = [];
    public int[] materialIds = [];
    public int[][] trianglesOneMaterial = [];

    /// <summary>Overwrites the mesh with the stored data. Several workers may call it at once.</summary>
    public void UploadTo(ChunkMesh mesh)
    {
        mesh.vertices.Replace(vertices);
        mesh.colors.Replace(colors);
        mesh.uvs.Replace(uvs);
        mesh.uvs2D.Clear();
        mesh.normals.Replace(normals);
        mesh.trianglesOff.Replace(trianglesOff);
        mesh.trianglesGrass.Replace(trianglesGrass);
        mesh.trianglesWater.Replace(trianglesWater);
        mesh.trianglesDecor.Replace(trianglesDecor);
        mesh.ClearSubMeshes();
        for (var i = 0; i < materialIds.Length; i++)
            mesh.AddSubMesh(materialIds[i]).Replace(trianglesOneMaterial[i]);
    }
}
