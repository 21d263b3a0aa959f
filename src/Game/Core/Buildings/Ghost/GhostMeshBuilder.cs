/*
 * Turns the active blocks of a ghost into one mesh with a submesh for each texture. Fill empties
 * the buffers, then AddBlock passes each block on by its kind: to AddModel if it has custom
 * models, straight to AddFace if it is a plant or fire, and otherwise to AddBox, which drops
 * covered faces first. Vertices of all textures go into the same lists, while indices are grouped
 * by texture. Fill finally copies the groups into submeshes and returns their textures in the same
 * order.
 */
using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>Meshes the unplaced blocks of a ghost with the shapes that chunks use. Faces between opaque cubes are left out.</summary>
sealed class GhostMeshBuilder
{
    /// <summary>In the bit order of <see cref="BlockModelWriter.SelectRuledModel"/>.</summary>
    static readonly Vector3Int[] connectionOffsets = [new(-1, 0, 0), new(0, 0, 1), new(1, 0, 0), new(0, 0, -1)];

    /// <summary>
    /// Entry i of the three lists describes the same vertex, so whatever adds to one must add to
    /// all. Indices count from the start of these lists, not from the start of a texture's part.
    /// </summary>
    readonly MeshList<Vector3> vertices = new();
    readonly MeshList<Vector3> normals = new();
    readonly MeshList<Vector2> uvs = new();
    readonly Dictionary<Texture, List<int>> triangles = [];

    /// <summary>Replaces the mesh's geometry. Returns the texture of each submesh.</summary>
    public Texture[] Fill(Mesh mesh, BuildingGhost ghost)
    {
        vertices.Clear();
        normals.Clear();
        uvs.Clear();
        triangles.Clear();
        foreach (var block in ghost.Blocks)
            if (block.IsActive)
                AddBlock(ghost, block);
        mesh.Clear();
        mesh.SetVertices(vertices.Items);
        mesh.SetNormals(normals.Items);
        mesh.SetUvs(uvs.Items);
        Texture[] textures = [.. triangles.Keys];
        // With no active block left there are no textures, yet the mesh keeps one empty submesh.
        mesh.SubMeshCount = Math.Max(textures.Length, 1);
        for (var i = 0; i < textures.Length; i++)
            mesh.SetIndices(CollectionsMarshal.AsSpan(triangles[textures[i]]), i);
        return textures;
    }

    static bool IsHalf(BuildingTemplateBlock block) => block.Block.isCanBeHalf && CellState.IsHalf(block.rotation);

    /// <summary>
    /// A placed neighbor has left the mesh, so it no longer hides anything. Equal blocks hide each
    /// other's faces even when transparent, as water beside water does. Beside an opaque cube,
    /// water loses its face, but the cube keeps its own, since water is not a cube.
    /// </summary>
    static bool Covers(BuildingTemplateBlock? neighbor, BuildingTemplateBlock block) =>
        neighbor is { IsActive: true, Block.shape: BlockShape.Cube or BlockShape.Water } && !IsHalf(neighbor)
        && (neighbor.blockId == block.blockId || neighbor is { IsCustom: false, Block.transparency: BlockTransparency.NotTransparent });

    /// <summary>
    /// Bit i stands for connectionOffsets[i]: matching neighbors at -X and +X give 1 + 4 = 5.
    /// Placed neighbors count too, so a block keeps its shape while the building around it is
    /// completed.
    /// </summary>
    static int GetConnections(BuildingGhost ghost, BuildingTemplateBlock block)
    {
        var mask = 0;
        for (var i = 0; i < connectionOffsets.Length; i++)
            if (ghost.Find(block.Cell.Offset + connectionOffsets[i])?.Block.ruledCategory == block.Block.ruledCategory)
                mask |= 1 << i;
        return mask;
    }

    /// <summary>
    /// Any other side count uses singleSide all around. A null result makes AddFace leave the face
    /// out.
    /// </summary>
    static Texture2D? GetTexture(BlockData block, Face.BlockSide side) => (block.sideCount, side) switch
    {
        (BlockSideCount.Three or BlockSideCount.Six, Face.BlockSide.Top) => block.singleTop,
        (BlockSideCount.Three or BlockSideCount.Six, Face.BlockSide.Bottom) => block.singleBottom,
        (BlockSideCount.Six, Face.BlockSide.Left) => block.singleLeft,
        (BlockSideCount.Six, Face.BlockSide.Right) => block.singleRight,
        (BlockSideCount.Six, Face.BlockSide.Back) => block.singleBack,
        (BlockSideCount.Six, _) => block.singleFront,
        _ => block.singleSide,
    };

    void AddBlock(BuildingGhost ghost, BuildingTemplateBlock block)
    {
        if (ChunkCustomMesh.Find(block.blockId) is { } models)
        {
            // Without tiles, the block's state selects both the model and its turns. With tiles,
            // the neighbors do, and the state is ignored.
            var (model, turns) = models.Tiles is null
                ? (BlockModelWriter.SelectModel(models, block.Block, block.rotation), CellState.GetQuarterTurns(block.rotation))
                : BlockModelWriter.SelectRuledModel(models, GetConnections(ghost, block));
            if (model is not null)
                AddModel(model, turns, block.Cell.Offset);
        }
        else if (block.Block.shape is BlockShape.Plant or BlockShape.SeaPlant or BlockShape.Fire)
            foreach (var face in FaceUtil.PlantFaces)
                AddFace(face, block, Vector3.UnitY, Vector3.UnitX);
        else
            AddBox(ghost, block);
    }

    void AddBox(BuildingGhost ghost, BuildingTemplateBlock block)
    {
        var faces = !IsHalf(block) ? FaceUtil.BlockFaces : CellState.IsUpper(block.rotation) ? FaceUtil.HalfUpFaces : FaceUtil.HalfDownFaces;
        foreach (var face in faces)
        {
            var direction = FaceUtil.DirectionFaces[(int)face.side];
            // Corners are relative to the middle of the cell, so a top or bottom at height 0 is
            // the cut face of a half block. It does not touch the neighbor and must stay even if
            // that one is solid.
            var isInsideCell = direction.Y != 0 && face.corner.Y == 0;
            if (isInsideCell || !Covers(ghost.Find(block.Cell.Offset + direction), block))
                AddFace(face, block, direction, direction.Y != 0 ? Vector3.UnitX : Vector3.Cross(direction, Vector3.UnitY));
        }
    }

    /// <param name="uAxis">The direction in which the texture's u coordinate grows.</param>
    void AddFace(Face face, BuildingTemplateBlock block, Vector3 normal, Vector3 uAxis)
    {
        // The state turns only the choice of texture; the corners stay where they are.
        if (GetTexture(block.Block, Face.GetRotatedSide(face.side, block.rotation)) is not { } texture)
            return;
        var first = vertices.Count;
        var isHorizontal = QuadWriter.IsHorizontal(face.side);
        foreach (var corner in face.vertices)
        {
            vertices.Add(corner + block.Cell.Offset);
            normals.Add(normal);
            // Adding 0.5 moves coordinates from -0.5..0.5 to 0..1. An upright face that ends at
            // height 0 thus stops at v = 0.5 and shows half of the texture instead of squeezing
            // it.
            uvs.Add(new Vector2(Vector3.Dot(corner, uAxis), isHorizontal ? corner.Z : corner.Y) + new Vector2(0.5f));
        }
        // Two triangles that share the diagonal from the first to the third corner, which relies
        // on four vertices in order around the face. With first = 8 they are 8, 9, 10 and 8, 10,
        // 11.
        GetTriangles(texture).AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
    }

    void AddModel(CustomMeshData model, int turns, Vector3 position)
    {
        var indices = GetTriangles(MaterialDataBase.Instance.defaultDecorSourceMaterial.MainTexture!);
        // The indices go in before the model's vertices, while vertices.Count is still the index
        // of its first one.
        foreach (var index in model.triangles)
            indices.Add(vertices.Count + index);
        for (var i = 0; i < model.verticies.Length; i++)
        {
            vertices.Add(ChunkCustomMesh.RotateQuarterTurns(model.verticies[i], turns) + position);
            normals.Add(ChunkCustomMesh.RotateQuarterTurns(model.normals[i], turns));
            uvs.Add(model.uvs[i]);
        }
    }

    /// <summary>
    /// The reference points into the dictionary, so a newly created list is stored by the
    /// assignment itself.
    /// </summary>
    List<int> GetTriangles(Texture texture) => CollectionsMarshal.GetValueRefOrAddDefault(triangles, texture, out _) ??= [];
}
