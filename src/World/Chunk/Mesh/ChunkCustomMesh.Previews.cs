/*
 * Turns one block's data into an engine mesh without reading the world or its light. GetBlockMesh
 * gets the face templates from FacesOf, spreads them over submeshes by material count, appends
 * each face's geometry to local lists and copies those into a new mesh. Nothing is cached, so each
 * call builds another mesh.
 */
namespace Tamberlyn.World;

/// <summary>Standalone meshes of single blocks, for previews such as quest goals and building materials.</summary>
public static partial class ChunkCustomMesh
{
    static readonly Face.BlockSide[] previewCubeSides =
        [Face.BlockSide.Left, Face.BlockSide.Bottom, Face.BlockSide.Front, Face.BlockSide.Top, Face.BlockSide.Right, Face.BlockSide.Back];

    /// <summary>Creates a mesh of one block with a submesh per material. The caller owns it.</summary>
    public static Mesh GetBlockMesh(BlockData blockData)
    {
        var faces = FacesOf(blockData);
        // The entry at i is the submesh of faces[i], so a face array may hold at most six faces.
        // With three materials, face 3 uses submesh 0, face 2 uses submesh 2 and the others share
        // submesh 1. A half block takes the count from its originalBlock, which must be set.
        int[] subMeshOfSide = (blockData.isHalfBlock ? blockData.originalBlock! : blockData).cacheMaterials.Length switch
        {
            1 => [0, 0, 0, 0, 0, 0],
            3 => [1, 1, 2, 0, 1, 1],
            6 => [0, 1, 2, 3, 4, 5],
            var count => throw new ArgumentException($"The block {blockData.Name} has {count} materials, not one, three or six", nameof(blockData)),
        };
        var (vertices, colors, uvs, normals) = (new MeshList<Vector3>(), new MeshList<Color>(), new MeshList<Vector2>(), new MeshList<Vector3>());
        // Counting distinct values works because the numbers in each table run from 0 without
        // gaps.
        var subMeshes = subMeshOfSide.Distinct().Select(_ => new MeshList<int>()).ToArray();
        ReadOnlySpan<float> light = [1, 1, 1, 1];
        for (var i = 0; i < faces.Length; i++)
        {
            if (blockData.isHalfBlock)
                FaceGeneration.BuildHalfUpFaceFullUV(faces[i], default, vertices, subMeshes[subMeshOfSide[i]], colors, uvs, light, light);
            else
                FaceGeneration.BuildFaceFullUV(faces[i], default, vertices, subMeshes[subMeshOfSide[i]], colors, uvs, light, light);
            // Receives the index, not the face, so normals depend on the order of the face array.
            FaceUtil.FillNormals(i, normals);
        }
        var mesh = new Mesh(blockData.Name) { SubMeshCount = subMeshes.Length };
        mesh.SetVertices(vertices.Items);
        mesh.SetColors(colors.Items);
        mesh.SetUvs(uvs.Items);
        mesh.SetNormals(normals.Items);
        for (var i = 0; i < subMeshes.Length; i++)
            mesh.SetIndices(subMeshes[i].Items, i);
        return mesh;
    }

    /// <summary>
    /// The first match wins: half blocks must come first, because GetBlockMesh chooses the
    /// half-face builder by the same flag. Custom-shaped blocks have no case here and normally get
    /// the plain cube faces.
    /// </summary>
    static Face[] FacesOf(BlockData block) => block switch
    {
        { isHalfBlock: true } => FaceUtil.HalfUpFaces,
        { shape: BlockShape.SeaPlant } => FaceUtil.PlantFacesInvert,
        { shape: BlockShape.Plant } => FaceUtil.PlantFaces,
        { id: BlockDataBase.FireID } => FaceUtil.Fire4Faces,
        { shape: BlockShape.Water } => FaceUtil.WaterFaces,
        _ => FaceUtil.BlockFaces,
    };
}
