namespace Tamberlyn.World;

/// <summary>
/// Face culling for individual faces of the world or a structure, without the lookup table.
/// Unlike in <see cref="DrawFaceBitmask"/>, faces of half blocks and plants are never culled.
/// </summary>
public static partial class FaceUtil
{
    /// <summary>For a region of the world that is meshed separately. Faces towards the outside of the region are hidden.</summary>
    public static bool Structure_IsHideFace(BlockData mainBlock, Vector3Int blockWorldPos, Vector3Int offset, Vector3Int size, byte mainRotation)
    {
        var position = blockWorldPos + offset;
        if (IsOutside(position, size))
            return true;
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(position.X, position.Y, position.Z);
        return SelectByShape(mainBlock, mainRotation, GetBlockOrEmpty(id), state);
    }

    public static bool SelectByShape(BlockData mainBlock, byte mainRotation, BlockData neighbourBlock, byte neighbourRotation) => mainBlock.shape switch
    {
        BlockShape.Cube => neighbourBlock.shape == BlockShape.Cube && SelectByType(mainBlock, mainRotation, neighbourBlock, neighbourRotation),
        BlockShape.Water or BlockShape.SeaPlant => neighbourBlock.shape is BlockShape.Water or BlockShape.SeaPlant,
        _ => false,
    };

    public static bool SelectByType(BlockData mainBlock, byte mainRotation, BlockData neighbourBlock, byte neighbourRotation) => mainBlock.type switch
    {
        BlockType.Solid => neighbourBlock.type == BlockType.Solid && SelectByTransparency(mainBlock, mainRotation, neighbourBlock, neighbourRotation),
        BlockType.Liquid => IsLiquidHidden(neighbourBlock),
        BlockType.Gaseous => neighbourBlock.type == BlockType.Gaseous,
        BlockType.Plasma => neighbourBlock.type == BlockType.Plasma,
        _ => false,
    };

    public static bool SelectByTransparency(BlockData mainBlock, byte mainRotation, BlockData neighbourBlock, byte neighbourRotation) =>
        !IsHalf(mainBlock, mainRotation) && !IsHalf(neighbourBlock, neighbourRotation) && IsCovered(mainBlock, neighbourBlock);

    static BlockData GetBlockOrEmpty(int id) => BlockDataBase.Get(id) ?? BlockDataBase.blockDb[BlockDataBase.EmptyID]!;

    static bool IsOutside(Vector3Int position, Vector3Int size) => (uint)position.X >= (uint)size.X || (uint)position.Y >= (uint)size.Y || (uint)position.Z >= (uint)size.Z;
}
