namespace Tamberlyn.World;

/// <summary>The stages of a flat-lit preset that draw faces.</summary>
enum FlatStage { PerBlock, Dark, Sun }

/// <summary>
/// Culling and lighting of cube and liquid faces in the flat-lit presets. All three stages share these rules,
/// so a visible face is drawn by exactly one of them.
/// </summary>
static class FlatFaceRules
{
    /// <summary>Light bytes.</summary>
    public const byte Darkness = 0, FullSunlight = 0x0F;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static FlatStage GetStage(in CellFace face, BlockData block)
    {
        if (block.isCanBeHalf && CellState.IsHalf(face.Own.State))
            return FlatStage.PerBlock;
        var light = block.light != 0 ? FullSunlight : GetLight(face, block);
        return light == FullSunlight ? FlatStage.Sun : light == Darkness ? FlatStage.Dark : FlatStage.PerBlock;
    }

    /// <summary>Half and semi-transparent blocks take the light of their own cell, other blocks that of the cell in front.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int GetLight(in CellFace face, BlockData block)
    {
        if (block.transparency == BlockTransparency.SemiTransparent || block.isCanBeHalf && CellState.IsHalf(face.Own.State))
            return face.Own.Light;
        int light = face.Front.Light;
        // A liquid's surface may lie under an opaque block, whose cell has no light.
        if (block.shape == BlockShape.Water && face.IsTop)
            light |= face.Own.Light & (((light & 0x0F) == 0 ? 0x0F : 0) | ((light & 0xF0) == 0 ? 0xF0 : 0));
        return light;
    }

    public static bool IsVisible(in CellFace face, BlockData block) => block.shape switch
    {
        BlockShape.Cube => !FaceUtil.SelectByShape(block, face.Own.State, face.Front.Block, face.Front.State) || IsBehindGlass(face),
        BlockShape.Water => IsLiquidFaceVisible(face),
        _ => false,
    };

    /// <summary>Only a full opaque cube hides a side. The surface is lowered, so it shows under a cube too.</summary>
    public static bool IsLiquidFaceVisible(in CellFace face)
    {
        var front = face.Front.Block;
        if (face.Side == (int)Face.BlockSide.Bottom || front.shape is BlockShape.Water or BlockShape.SeaPlant)
            return false;
        return face.IsTop || front is not { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent } || face.Front.IsHalf;
    }

    /// <summary>Semi-transparent cubes hide each other's faces, but leaves, ice and lamps must show through glass.</summary>
    static bool IsBehindGlass(in CellFace face) => BlockDataBase.IsGlassCube(face.Front.Id) && !BlockDataBase.IsGlassCube(face.Own.Id);
}
