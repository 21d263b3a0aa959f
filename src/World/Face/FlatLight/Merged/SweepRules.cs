namespace Tamberlyn.World;

/// <summary>Faces in complete darkness. They merge whatever their block; water is not drawn.</summary>
readonly struct DarkRule : ISweepRule
{
    public static OpposingFaces Kept => OpposingFaces.Both;
    public static bool MergesPositiveFirst => false;

    public static bool TrySelect(in CellFace face, int pendingSides, out FaceLook look)
    {
        look = default;
        if (face.Own.Light != FlatFaceRules.Darkness && face.Front.Light != FlatFaceRules.Darkness || face.Own.Id == BlockDataBase.WaterID)
            return false;
        var block = face.Own.Block;
        return FlatFaceRules.GetStage(face, block) == FlatStage.Dark && face.IsPending(pendingSides) && FlatFaceRules.IsVisible(face, block);
    }
}

/// <summary>Faces in full sunlight without block light, and the faces of glowing blocks.</summary>
readonly struct SunRule : ISweepRule
{
    public static OpposingFaces Kept => OpposingFaces.Both;
    public static bool MergesPositiveFirst => false;

    public static bool TrySelect(in CellFace face, int pendingSides, out FaceLook look)
    {
        var block = face.Own.Block;
        look = new(face.Own.Id, GetRotation(face, block), Light: 0);
        // A liquid's surface is also seen from below.
        var isPending = face.IsPending(pendingSides) || face.IsTop && block.shape == BlockShape.Water && (pendingSides & (int)FaceUtil.DirectionBitMask.Bottom) != 0;
        return isPending && FlatFaceRules.GetStage(face, block) == FlatStage.Sun && FlatFaceRules.IsVisible(face, block);
    }

    /// <summary>Drops the state of blocks that don't rotate, such as a liquid's source bit, which would prevent merging.</summary>
    public static byte GetRotation(in CellFace face, BlockData block) => block.rotation != BlockRotation.None || block.isCanBeHalf ? face.Own.State : (byte)0;
}

/// <summary>Sunlit and glowing faces, culled by transparency alone. Half blocks count as full cubes, and liquids are not drawn.</summary>
readonly struct CulledSunRule : ISweepRule
{
    public static OpposingFaces Kept => OpposingFaces.Negative;
    public static bool MergesPositiveFirst => true;

    public static bool TrySelect(in CellFace face, int pendingSides, out FaceLook look)
    {
        var (block, front) = (face.Own.Block, face.Front.Block);
        look = new(face.Own.Id, block.rotation == BlockRotation.None ? (byte)0 : CellState.GetFacing(face.Own.State), Light: 0);
        if (!face.IsPending(pendingSides) || block.shape == BlockShape.Water || face.Front.Id == BlockDataBase.EmptyID)
            return false;
        var isExposed = front.transparency == BlockTransparency.Transparent
            || front.transparency == BlockTransparency.SemiTransparent && block.transparency == BlockTransparency.NotTransparent;
        var light = block.transparency == BlockTransparency.SemiTransparent ? face.Own.Light : face.Front.Light;
        return isExposed && (block.light != 0 || light == FlatFaceRules.FullSunlight);
    }
}

/// <summary>
/// Faces in any light, without half blocks and liquids. A chunk owns both faces on each of its positive borders and none on the negative ones.
/// </summary>
readonly struct AllLightRule : ISweepRule
{
    const byte FullBlockLight = 0xF0;

    public static OpposingFaces Kept => OpposingFaces.Positive;
    public static bool MergesPositiveFirst => false;

    public static bool TrySelect(in CellFace face, int pendingSides, out FaceLook look)
    {
        var (block, front) = (face.Own.Block, face.Front.Block);
        var isSemiTransparent = block.transparency == BlockTransparency.SemiTransparent;
        look = new(face.Own.Id, SunRule.GetRotation(face, block), isSemiTransparent ? face.Own.Light : face.Front.Light);
        if (face.X < 0 || face.Y < 0 || face.Z < 0 || !face.IsPending(pendingSides) || face.Front.IsMissing || block.shape == BlockShape.Water || face.Own.IsHalf)
            return false;
        if (!isSemiTransparent)
            return front.transparency != BlockTransparency.NotTransparent || face.Front.IsHalf;
        return front.transparency == BlockTransparency.Transparent
            && (block.light != 0 || look.Light is FlatFaceRules.FullSunlight or FullBlockLight || (face.Side & 1) != 0 && IsGlassPair(face.Own.Id, face.Front.Id));
    }

    static bool IsGlassPair(int first, int second) => BlockDataBase.IsGlassCube(first)
        ? BlockDataBase.IsGlassCube(second) || BlockDataBase.IsLeaf(second)
        : BlockDataBase.IsLeaf(first) && BlockDataBase.IsGlassCube(second);
}
