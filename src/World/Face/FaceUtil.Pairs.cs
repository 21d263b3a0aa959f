namespace Tamberlyn.World;

/// <summary>Precomputed face culling for every pair of block ids.</summary>
public static partial class FaceUtil
{
    /// <summary>The number of block ids.</summary>
    public const int PairStride = BlockDataBase.MAX_BLOCK_ID + 1;

    static byte[] pairs = [];

    /// <summary><see cref="FacePair"/> flags, indexed by block id × <see cref="PairStride"/> + neighbour id.</summary>
    public static byte[] DrawFaceBitmask => Volatile.Read(ref pairs);

    /// <summary>Builds the table. Call it after adding blocks and before meshing chunks that contain them.</summary>
    public static void InitDrawFaceCache()
    {
        var blocks = BlockDataBase.blockDb;
        var air = blocks[BlockDataBase.AirID]!;
        var table = new byte[PairStride * PairStride];
        for (var i = 0; i < blocks.Length; i++)
            // Air has no faces, although the rules for gaseous blocks would draw some.
            if (i != BlockDataBase.AirID && blocks[i] is { } block)
                for (var j = 0; j < blocks.Length; j++)
                    // Treat undefined ids as air, so that the faces next to them are drawn.
                    table[i * PairStride + j] = GetDrawFaceBitmask(block, blocks[j] ?? air);
        Volatile.Write(ref pairs, table);
    }

    public static byte GetDrawFaceBitmask(BlockData first, BlockData second)
    {
        var mask = 0;
        if (!GetDrawFaceBitmaskShape(first, 0, second, 0))
            mask |= FacePair.DrawFullFull;
        if (second.isCanBeHalf && !GetDrawFaceBitmaskShape(first, 0, second, CellState.Half))
            mask |= FacePair.DrawFullHalf;
        if (first.isCanBeHalf && !GetDrawFaceBitmaskShape(first, CellState.Half, second, 0))
            mask |= FacePair.DrawHalfFull;
        if (first.isCanBeHalf && second.isCanBeHalf)
            mask |= FacePair.BothCanBeHalf | (GetDrawFaceBitmaskShape(first, CellState.Half, second, CellState.Half) ? 0 : FacePair.DrawHalfHalf);
        if (first.shape == BlockShape.Water && second is { transparency: BlockTransparency.NotTransparent, shape: BlockShape.Cube })
            mask |= FacePair.LiquidAgainstOpaque;
        if (first.shape == BlockShape.SeaPlant)
            mask |= FacePair.BlockIsSeaPlant;
        if (second.shape == BlockShape.SeaPlant)
            mask |= FacePair.NeighborIsSeaPlant;
        return (byte)mask;
    }

    /// <summary>Whether the main block's face towards the neighbor is hidden.</summary>
    public static bool GetDrawFaceBitmaskShape(BlockData mainBlock, int mainRotation, BlockData neighbourBlock, int neighbourRotation) =>
        mainBlock.id == BlockDataBase.EmptyID || mainBlock.shape switch
        {
            BlockShape.Cube => neighbourBlock.shape is BlockShape.Cube or BlockShape.Custom
                && GetDrawFaceBitmaskType(mainBlock, mainRotation, neighbourBlock, neighbourRotation),
            BlockShape.Water or BlockShape.SeaPlant => neighbourBlock.shape is BlockShape.Water or BlockShape.SeaPlant,
            BlockShape.Plant or BlockShape.Custom => true,
            _ => false,
        };

    public static bool GetDrawFaceBitmaskType(BlockData mainBlock, int mainRotation, BlockData neighbourBlock, int neighbourRotation)
    {
        // Leaves must stay visible behind glass.
        if (BlockDataBase.IsLeaf(mainBlock.id) && BlockDataBase.IsGlassCube(neighbourBlock.id))
            return false;
        return mainBlock.type switch
        {
            BlockType.Solid => neighbourBlock.type == BlockType.Solid
                && GetDrawFaceBitmaskTransparency(mainBlock, mainRotation, neighbourBlock, neighbourRotation),
            BlockType.Liquid => IsLiquidHidden(neighbourBlock),
            BlockType.Gaseous => neighbourBlock.type is BlockType.Solid or BlockType.Gaseous,
            BlockType.Plasma => neighbourBlock.type == BlockType.Plasma,
            _ => false,
        };
    }

    public static bool GetDrawFaceBitmaskTransparency(BlockData mainBlock, int mainRotation, BlockData neighbourBlock, int neighbourRotation)
    {
        var (isMainHalf, isNeighbourHalf) = (IsHalf(mainBlock, mainRotation), IsHalf(neighbourBlock, neighbourRotation));
        if (isMainHalf && isNeighbourHalf)
            return CellState.IsUpper(mainRotation) == CellState.IsUpper(neighbourRotation);
        return !isMainHalf && !isNeighbourHalf && IsCovered(mainBlock, neighbourBlock);
    }

    static bool IsHalf(BlockData block, int rotation) => CellState.IsHalf(rotation) && block.isCanBeHalf;

    static bool IsLiquidHidden(BlockData neighbour) => neighbour is { shape: not BlockShape.Custom, type: BlockType.Solid or BlockType.Liquid };

    /// <summary>An opaque neighbor hides any face; a semi-transparent one hides only non-opaque faces.</summary>
    static bool IsCovered(BlockData block, BlockData neighbour) => neighbour.transparency == BlockTransparency.NotTransparent
        || neighbour.transparency == BlockTransparency.SemiTransparent && block.transparency != BlockTransparency.NotTransparent;
}
