namespace Tamberlyn.Game;

/// <summary>For each block, a cube that can stand for it where single blocks can't be told apart any more.</summary>
static class SimilarCubes
{
    /// <summary>Returns the ids of the cubes by block id, for the current colours. Blocks that are too thin to be seen become air.</summary>
    public static ushort[] CreateTable()
    {
        var cubes = BlockDataBase.blockDb.Where(static block => block is { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent, isPresentedOnMap: true, light: 0 }).ToArray();
        var table = new ushort[ushort.MaxValue + 1];
        foreach (var block in BlockDataBase.blockDb)
            if (block is not null)
                table[block.id] = (ushort)Find(block, cubes!);
        return table;
    }

    static int Find(BlockData block, BlockData[] cubes) => block switch
    {
        { shape: BlockShape.Cube or BlockShape.Water } => block.id,
        { collider: BlockCollider.Step or BlockCollider.Door or BlockCollider.Block or BlockCollider.HalfBlock, isPresentedOnMap: true } =>
            cubes.MinBy(cube => Vector4.DistanceSquared(cube.distantColor.ToVector(), block.distantColor.ToVector()))?.id ?? BlockDataBase.AirID,
        _ => BlockDataBase.AirID,
    };
}
