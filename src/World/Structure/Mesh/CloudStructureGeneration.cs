namespace Tamberlyn.World;

public static class CloudStructureGeneration
{
    /// <summary>Builds one box of the structure's size, with the texture of its first block stretched over each side.</summary>
    public static void CreateCloud(StructureData structure, StructureMesh mesh, Vector3Int point)
    {
        var block = BlockDataBase.Get(structure.dataV2[0])!;
        foreach (var face in StructureGeneration.GetFaces(structure.sizeX, structure.sizeY, structure.sizeZ))
            FaceGeneration.BuildCloudFace(block, face, point, mesh.vertices, mesh.triangles, mesh.colors, mesh.uvs);
        mesh.UpdateMesh(structure.sizeX, structure.sizeY, structure.sizeZ);
    }
}
