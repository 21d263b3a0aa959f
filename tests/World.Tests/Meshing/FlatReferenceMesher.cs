/*
 * Works out the expected faces of a chunk as text, to be compared with what MeshQuad reads from
 * the real mesh. Run visits each cell once, and AddFace handles the six cube or liquid faces that
 * look into it, while AddPlanes adds the crossed planes of plants and fire and the water around
 * sea plants. Both read blocks, states and light through Read, by world position, so cells in
 * neighboring chunks need no special case. The results collect in one list that is not cleared, so
 * an instance is meant for one Run.
 */
namespace Tamberlyn.World.Tests.Meshing;

/// <summary>Lists the faces that a flat-lit preset must draw for a chunk, naively: one face at a time, through the world's providers.</summary>
sealed class FlatReferenceMesher(Chunk chunk, Chunk.ModuleType preset)
{
    readonly List<string> faces = [];
    readonly bool isArray = preset is Chunk.ModuleType.Array2D or Chunk.ModuleType.Array2DShadow;

    /// <summary>Positions are rounded to quarter blocks. That distinguishes half blocks from whole ones, but ignores the lowered edges of water.</summary>
    public static string Describe(Vector3 center, int side, string texture, float sun, float block) =>
        $"{Vector3Int.Truncate(Vector3.Round(center * 4))} side {side} {texture} sun {sun:0.000} block {block:0.000}";

    public List<string> Run()
    {
        for (var index = 0; index < 4096; index++)
        {
            var position = chunk.position + ChunkCells.LocalPositionOf(index);
            // The cell is the one in front of the face, so the block that owns the face lies one
            // step back and may be in a neighboring chunk.
            for (var side = 0; side < 6; side++)
                AddFace(position - FaceUtil.DirectionFaces[side], side);
            AddPlanes(position);
        }
        return faces;
    }

    static (BlockData Block, int State, int Light, bool IsHalf) Read(Vector3Int position)
    {
        var (block, state) = (BlockProvider.GetData(position.X, position.Y, position.Z)!, BlockProvider.GetRotationWXYZ(position.X, position.Y, position.Z));
        // For a block that can be halved, states from 8 up mean half, and from 12 up the upper
        // half.
        return (block, state, LightProvider.GetLightAsOneValue(position.X, position.Y, position.Z), block.isCanBeHalf && state >= 8);
    }

    static bool IsWaterVisible(Vector3Int position, int side)
    {
        var front = Read(position + FaceUtil.DirectionFaces[side]);
        var isWall = front.Block is { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent } && !front.IsHalf;
        // Side 2, the bottom, is not drawn. The top, side 3, is drawn even under a solid cube,
        // while the other sides are hidden by one. A half block does not count as a wall.
        return side != 2 && front.Block.shape is not (BlockShape.Water or BlockShape.SeaPlant) && (side == 3 || !isWall) && !SubmergedModels.Contains(position + FaceUtil.DirectionFaces[side]) && !ChunkUtil.IsOutsideWorld(position + FaceUtil.DirectionFaces[side]);
    }

    void AddFace(Vector3Int position, int side)
    {
        var ((block, state, ownLight, isHalf), direction) = (Read(position), FaceUtil.DirectionFaces[side]);
        var isLiquid = block.shape == BlockShape.Water;
        // Overrides IsHideFace further down, so that a block stays visible through glass. Glass
        // behind glass is excluded.
        var isBehindGlass = !BlockDataBase.IsGlassCube(block.id) && BlockDataBase.IsGlassCube(Read(position + direction).Block.id);
        if (block.type == BlockType.Gaseous
            || (isLiquid ? !IsWaterVisible(position, side) : block.shape != BlockShape.Cube || !isBehindGlass && FaceUtil.IsHideFace(block, position, direction, (byte)state)))
            return;
        // Half and semi-transparent blocks take the light of their own cell, others that of the
        // cell in front.
        var light = isHalf || block.transparency == BlockTransparency.SemiTransparent ? ownLight : Read(position + direction).Light;
        // The whole byte must be 0x0F, so sun 15 together with some block light, such as 0x1F, is
        // not sunlit. Glowing blocks count as sunlit in any light.
        var isSunlit = !isHalf && (block.light > 0 || light == 0x0F);
        var isDark = !isHalf && !isSunlit && light == 0;
        // Partly lit liquid ignores the pending sides, and a liquid's top is also drawn when side
        // 2 is pending.
        var isAlwaysPending = isLiquid && (!isSunlit && !isDark || side == 3 && (chunk.pendingRenderSides & 4) != 0);
        if ((chunk.pendingRenderSides >> side & 1) == 0 && !isAlwaysPending || isDark && block.id == BlockDataBase.WaterID)
            return;
        // A half block's center moves by 0.25 up or down, and its top and bottom lie another 0.25
        // away. The top of a lower half is thus at -0.25 + 0.25 = 0, the middle of the cell.
        var center = !isHalf ? position + (Vector3)direction / 2
            : position + new Vector3(0, state >= 12 ? 0.25f : -0.25f, 0) + direction * new Vector3(0.5f, 0.25f, 0.5f);
        var textureSide = Face.GetRotatedSide((Face.BlockSide)side, state);
        // Only sunlit faces are shaded by the turned side; the rest use the side they really face.
        var shade = 1 - LightGeneration.lightData!.GetSideLight(isSunlit ? textureSide : (Face.BlockSide)side);
        // Dark faces share one texture whatever the block is, which is what allows them to merge.
        // For light 0x37 the last case takes sun from entry 7 and block light from entry 3, both
        // times the shade.
        faces.Add(isDark ? Describe(center, side, isArray ? "layer 0" : GetTexture(BlockDataBase.Instance.dirtGrassGreen, Face.BlockSide.Right), 0, 0)
            : isSunlit ? Describe(center, side, GetTexture(block, textureSide), shade, block.light > 0 ? 1 : 0)
            : Describe(center, side, GetTexture(block, textureSide), LightGeneration.LightValues[light & 15] * shade, LightGeneration.LightValues[light >> 4] * shade));
    }

    void AddPlanes(Vector3Int position)
    {
        var (block, _, light, _) = Read(position);
        // Sets both halves to 15, so a glowing plane is fully lit.
        if (block.light > 0)
            light = 0xFF;
        if (block.shape is BlockShape.Plant or BlockShape.SeaPlant or BlockShape.Fire)
            foreach (var face in block.shape == BlockShape.Fire ? FaceUtil.Fire6Faces : FaceUtil.PlantFaces)
                Add(block, position + (face.corner + face.rightUp) / 2, (int)face.side);
        var above = Read(position + Vector3Int.Up).Block;
        if (block.shape != BlockShape.SeaPlant || above.id == BlockDataBase.WaterID)
            return;
        var around = FaceUtil.SideOffsets.Select(offset => (Beside: Read(position + offset).Block, Above: Read(position + offset + Vector3Int.Up).Block)).ToList();
        // Under an opaque block the plant's water is left out if the cells beside it are all
        // opaque, or if they and the cells above them are all water.
        if (above.transparency == BlockTransparency.NotTransparent && (around.All(cells => cells.Beside.transparency == BlockTransparency.NotTransparent)
            || around.All(cells => cells.Beside.id == BlockDataBase.WaterID && cells.Above.id == BlockDataBase.WaterID)))
            return;
        foreach (var side in Enumerable.Range(0, 6).Where(side => IsWaterVisible(position, side)))
            Add(BlockDataBase.Instance.water, position + (Vector3)FaceUtil.DirectionFaces[side] / 2, side);

        // Planes and this water get the light of their own cell without shade, and the pending
        // sides do not matter.
        void Add(BlockData shown, Vector3 center, int side) =>
            faces.Add(Describe(center, side, GetTexture(shown, (Face.BlockSide)side), LightGeneration.LightValues[light & 15], LightGeneration.LightValues[light >> 4]));
    }

    /// <summary>
    /// The wording must match that of MeshQuad, because the faces are compared as strings.
    /// </summary>
    string GetTexture(BlockData block, Face.BlockSide side) => isArray && block.shape is (BlockShape.Cube or BlockShape.Plant) && !BlockDataBase.IsGlassCube(block.id) && !BlockDataBase.IsWeb(block)
        ? $"layer {Array2DSpriteManager.GetBlockSpriteIndex(block, (int)side)}"
        : $"material {block.GetMaterialId(side)}";
}
