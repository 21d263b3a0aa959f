namespace Tamberlyn.Game;

/// <summary>
/// For every pair of blocks whether the face of one towards the other can be seen, worked out ahead for the meshers.
/// </summary>
public static partial class FaceUtil
{
    /// <summary>The number of block ids.</summary>
    public const int PairStride = BlockDataBase.MAX_BLOCK_ID + 1;

    const int LowerHalf = 8;

    static byte[] pairs = [];

    /// <summary>
    /// At this id × <see cref="PairStride"/> + other id. The face is drawn: bit 0 between full blocks, bit 1 when only the other is a half,
    /// bit 2 when only this is one, bit 3 when both are. Bit 4: both can be halves. Bit 5: water against an opaque cube.
    /// Bits 6 and 7: this or the other is a sea plant, which is drawn as water.
    /// </summary>
    public static byte[] DrawFaceBitmask => Volatile.Read(ref pairs);

    /// <summary>Works out the table. Runs whenever blocks were added, before chunks are meshed with them.</summary>
    public static void InitDrawFaceCache()
    {
        var blocks = BlockDataBase.blockDb;
        var air = blocks[BlockDataBase.AirID]!;
        var table = new byte[PairStride * PairStride];
        for (var i = 0; i < blocks.Length; i++)
            // Air has no faces, whatever the rules say of the gas.
            if (i != BlockDataBase.AirID && blocks[i] is { } block)
                for (var j = 0; j < blocks.Length; j++)
                    // A cell whose block is unknown must not tear a hole into its neighbours.
                    table[i * PairStride + j] = GetDrawFaceBitmask(block, blocks[j] ?? air);
        Volatile.Write(ref pairs, table);
    }

    public static byte GetDrawFaceBitmask(BlockData first, BlockData second)
    {
        var mask = 0;
        if (!GetDrawFaceBitmaskShape(first, 0, second, 0))
            mask |= 1;
        if (second.isCanBeHalf && !GetDrawFaceBitmaskShape(first, 0, second, LowerHalf))
            mask |= 2;
        if (first.isCanBeHalf && !GetDrawFaceBitmaskShape(first, LowerHalf, second, 0))
            mask |= 4;
        if (first.isCanBeHalf && second.isCanBeHalf)
            mask |= 16 | (GetDrawFaceBitmaskShape(first, LowerHalf, second, LowerHalf) ? 0 : 8);
        if (first.shape == BlockShape.Water && second is { transparency: BlockTransparency.NotTransparent, shape: BlockShape.Cube })
            mask |= 32;
        if (first.shape == BlockShape.SeaPlant)
            mask |= 64;
        if (second.shape == BlockShape.SeaPlant)
            mask |= 128;
        return (byte)mask;
    }

    /// <summary>Whether the main block's face towards the neighbour is hidden.</summary>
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
        // Leaves behind a window would vanish.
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
            return (mainRotation & 4) == (neighbourRotation & 4);
        return !isMainHalf && !isNeighbourHalf && IsCovered(mainBlock, neighbourBlock);
    }

    static bool IsHalf(BlockData block, int rotation) => (rotation & 8) != 0 && block.isCanBeHalf;

    static bool IsLiquidHidden(BlockData neighbour) => neighbour is { shape: not BlockShape.Custom, type: BlockType.Solid or BlockType.Liquid };

    /// <summary>One doesn't see an opaque face through another, nor a pane behind a pane.</summary>
    static bool IsCovered(BlockData block, BlockData neighbour) => neighbour.transparency == BlockTransparency.NotTransparent
        || neighbour.transparency == BlockTransparency.SemiTransparent && block.transparency != BlockTransparency.NotTransparent;
}
