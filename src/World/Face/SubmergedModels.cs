namespace Tamberlyn.World;

/// <summary>
/// Models and plants that stand under water, such as a chest on the sea floor. Water seems to fill their cells, because the
/// meshers draw no faces of liquids towards them. Where air touches the cell, those faces are needed to close the water.
/// </summary>
static class SubmergedModels
{
    /// <summary>The <see cref="BlockMeshFlags"/> of which a block has at least one if it can be such a model.</summary>
    public const int Flags = BlockMeshFlags.Decor | BlockMeshFlags.Plant;

    /// <summary>Whether the cell, in world blocks, holds one.</summary>
    public static bool Contains(Vector3Int cell)
    {
        if (!IsModel(cell))
            return false;
        // Doors, ladders and fences stand on each other.
        var above = cell + Vector3Int.Up;
        while (IsModel(above))
            above += Vector3Int.Up;
        if (IsOpen(above))
            return false;
        foreach (var offset in FaceUtil.SideOffsets)
            if (IsOpen(cell + offset))
                return false;
        return true;
    }

    static bool IsModel(Vector3Int cell) => Get(cell) is { shape: BlockShape.Custom or BlockShape.Plant };

    static bool IsOpen(Vector3Int cell) => Get(cell) is null or { type: BlockType.Gaseous };

    static BlockData? Get(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell));
}
