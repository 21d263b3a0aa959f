namespace Tamberlyn.Game;

/// <summary>Appends the faces of a cube or a plant to a <see cref="StructureBlock"/>. Other shapes add nothing.</summary>
public static class MeshBuilder
{
    public static void BuildMesh(StructureBlock target, byte blockId)
    {
        if (BlockDataBase.Get(blockId) is { shape: BlockShape.Cube or BlockShape.Plant } block)
            foreach (var face in block.shape == BlockShape.Cube ? FaceUtil.BlockFaces : FaceUtil.PlantFaces)
                BuildFace(block, face, target);
        target.UpdateMesh();
    }

    static void BuildFace(BlockData block, Face face, StructureBlock target)
    {
        var first = target.vertices.Count;
        target.vertices.AddRange(face.vertices);
        target.uvs.AddRange(block.GetUVs(face.side));
        foreach (var corner in (ReadOnlySpan<int>)(face.flip ? [0, 1, 2, 2, 3, 0] : [1, 0, 2, 3, 2, 0]))
            target.triangles.Add(first + corner);
    }
}
