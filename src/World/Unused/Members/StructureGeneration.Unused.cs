/*
 * Turns a structure's block IDs into faces in a StructureMesh. CreateStructure clears the mesh,
 * adds the faces of each cell or of one box of the whole size, and calls UpdateMesh once the lists
 * are filled. Both ways end in BuildFaceArray, which hands the mesh's lists to FaceGeneration.
 */
namespace Tamberlyn.World;

public static partial class StructureGeneration
{
    /// <summary>Builds the structure block by block, or as one box if it asks for the simple mesher.</summary>
    public static void CreateStructure(StructureData structure, StructureMesh mesh, Vector3Int point)
    {
        // Without this, the faces of the previous structure would stay in the lists.
        mesh.ClearMesh();
        if (structure.useSimpleStructureMesher)
            BuildFaceArray(BlockDataBase.Get(structure.dataV2[0])!, GetFaces(structure.sizeX, structure.sizeY, structure.sizeZ), point, mesh);
        else
            foreach (var cell in structure.Cells)
                BuildBlock(structure.dataV2[structure.IndexOf(cell)], point + cell - structure.PivotXYZ, mesh);
        mesh.UpdateMesh(structure.sizeX, structure.sizeY, structure.sizeZ);
    }

    /// <summary>Only cubes and plants have faces.</summary>
    public static void BuildBlock(ushort id, Vector3 position, StructureMesh mesh)
    {
        // A null from Get fails the pattern, so that ID is skipped like air.
        if (!BlockUtil.IsAir(id) && BlockDataBase.Get(id) is { shape: BlockShape.Cube or BlockShape.Plant } block)
            BuildFaceArray(block, block.shape == BlockShape.Cube ? FaceUtil.BlockFaces : FaceUtil.PlantFaces, position, mesh);
    }

    public static void BuildFaceArray(BlockData block, Face[] faces, Vector3 position, StructureMesh mesh)
    {
        ReadOnlySpan<float> noLight = [0, 0, 0, 0];
        foreach (var face in faces)
            FaceGeneration.BuildFace(block, face, position, mesh.vertices, mesh.triangles, mesh.colors, mesh.uvs, noLight, noLight);
    }
}
