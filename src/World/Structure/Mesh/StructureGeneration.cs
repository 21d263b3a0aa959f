namespace Tamberlyn.World;

/// <summary>Builds unlit meshes of structures, without culling hidden faces.</summary>
public static class StructureGeneration
{
    /// <summary>The six faces of a box that is centered on the origin.</summary>
    public static Face[] GetFaces(float x, float y, float z)
    {
        var size = new Vector3(x, y, z);
        return Array.ConvertAll(FaceUtil.BlockFaces, face =>
            new Face(face.side, face.corner * size, (face.cornerUp - face.corner) * size, (face.right - face.corner) * size, face.flip, face.uv));
    }

    /// <summary>Builds the structure block by block, or as one box if it asks for the simple mesher.</summary>
    public static void CreateStructure(StructureData structure, StructureMesh mesh, Vector3Int point)
    {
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
