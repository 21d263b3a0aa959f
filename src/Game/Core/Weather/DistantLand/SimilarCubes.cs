namespace Tamberlyn.Game;

/// <summary>For each block, a cube that can stand for it where single blocks can't be told apart any more.</summary>
static class SimilarCubes
{
    /// <summary>Returns the ids of the cubes by block id. Blocks that are too small to be seen become air.</summary>
    public static ushort[] CreateTable()
    {
        // Icons show models and cubes in the same light.
        var cubes = BlockDataBase.blockDb.Where(static block => block is { shape: BlockShape.Cube, transparency: BlockTransparency.NotTransparent, light: 0, icon: not null })
            .Select(static block => (Id: (ushort)block!.id, Color: GetColor(block))).ToArray();
        var table = new ushort[ushort.MaxValue + 1];
        foreach (var block in BlockDataBase.blockDb)
            if (block is { shape: BlockShape.Cube or BlockShape.Water })
                table[block.id] = (ushort)block.id;
            else if (block is { collider: BlockCollider.Step or BlockCollider.Door or BlockCollider.Block or BlockCollider.HalfBlock or BlockCollider.Fence, icon: not null } && GetColor(block) is var color)
                table[block.id] = cubes.MinBy(cube => Vector4.DistanceSquared(cube.Color, color)).Id;
        return table;
    }

    static Vector4 GetColor(BlockData block) => BlockContent.GetAverageColor(block.icon!.Texture).ToVector();
}
