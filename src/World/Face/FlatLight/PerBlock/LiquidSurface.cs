/*
 * Answers two questions for the per-block mesher by reading the world's blocks around a cell. The
 * test for a liquid's top follows the world's render option, while the test for water around a sea
 * plant looks only above and beside the plant. Nothing is kept between calls.
 */
using static Tamberlyn.World.WorldData.RenderFaceOption;

namespace Tamberlyn.World;

/// <summary>Decides from the surrounding cells whether the per-block meshers draw a liquid's surface. Positions are in world blocks.</summary>
static class LiquidSurface
{
    /// <summary>Applies <see cref="WorldData.isRenderWaterUnderBlocks"/>.</summary>
    public static bool IsTopDrawn(Vector3Int position, int id, bool checksWaterLevel)
    {
        var option = WorldData.Instance!.isRenderWaterUnderBlocks;
        // Of the remaining options, only IsRenderWaterUnderBlock draws a top, and only for water.
        if (option is not (TopAirOnlyOrAllNeighborsWithTopDrawFace or TopAirOnlyOrAnyNeighborWithTopDrawFace or TopAirOnlyOrAnyNeighborWithTopDrawFaceWaterLevelCheck))
            return option == IsRenderWaterUnderBlock && id == BlockDataBase.WaterID;
        if (IsUnderGas(position) || checksWaterLevel && option == TopAirOnlyOrAnyNeighborWithTopDrawFaceWaterLevelCheck && position.Y + 1 == PerlinNoise.WaterLevel)
            return true;
        // Neighbors count only if they hold the same liquid. With two open and one covered, the
        // "all" option refuses the top and the "any" options accept it; with no such neighbor it
        // is the reverse.
        var (open, covered) = (0, 0);
        foreach (var offset in FaceUtil.SideOffsets)
        {
            if (BlockProvider.Get(position + offset) != id)
                continue;
            if (IsUnderGas(position + offset))
                open++;
            else
                covered++;
        }
        return option == TopAirOnlyOrAllNeighborsWithTopDrawFace ? covered == 0 : open > 0;
    }

    /// <summary>The water in a sea plant's cell is not drawn under water, nor under an opaque block if walls or deep water surround it.</summary>
    public static bool IsAroundSeaPlantDrawn(Vector3Int position)
    {
        if (IsWater(position + Vector3Int.Up))
            return false;
        if (!IsOpaque(position + Vector3Int.Up))
            return true;
        // A single wall among deep water sides clears both flags, so the water is drawn.
        var (isWalledIn, isSubmerged) = (true, true);
        foreach (var offset in FaceUtil.SideOffsets)
        {
            isWalledIn &= IsOpaque(position + offset);
            isSubmerged &= IsWater(position + offset) && IsWater(position + offset + Vector3Int.Up);
        }
        return !isWalledIn && !isSubmerged;
    }

    /// <summary>
    /// False in the topmost layer of the world, and when the block above has no definition.
    /// </summary>
    static bool IsUnderGas(Vector3Int position) =>
        !ChunkUtil.IsOutsideWorld(position + Vector3Int.Up) && BlockDataBase.Get(BlockProvider.Get(position + Vector3Int.Up)) is { type: BlockType.Gaseous };

    static bool IsWater(Vector3Int position) => BlockProvider.GetIgnorePerlin(position) == BlockDataBase.WaterID;

    static bool IsOpaque(Vector3Int position) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(position)) is { transparency: BlockTransparency.NotTransparent };
}
