namespace Tamberlyn.World;

/// <summary>Helpers shared by room and tunnel carvers. Carvers write only to their own chunk, and only block ids that fit in a byte.</summary>
static class CaveCells
{
    public static readonly Vector3Int None = new(-1, -1, -1);

    public static CaveData Data => WorldData.Instance!.caveData!;

    /// <summary>The block that fills a carved cell: air, or lava at and below the lava level.</summary>
    public static byte GenerateEnvironment(int depth) => depth > Data.lavaLevel ? (byte)BlockDataBase.AirID : (byte)BlockDataBase.LavaID;

    public static bool IsInside(Vector3Int cell) => (uint)(cell.X | cell.Y | cell.Z) < 16;

    public static int IndexOf(Vector3Int cell) => cell.X << 8 | cell.Y << 4 | cell.Z;

    public static void Write(Chunk chunk, Vector3Int cell, byte block)
    {
        var index = IndexOf(cell);
        chunk.blocks![index] = block;
        if (block != BlockDataBase.LavaID)
            return;
        chunk.InitRotationArray();
        chunk.Rotations![index] = CellState.WithLevel(CellState.LiquidSource, BlockDataBase.Instance.lava.liquidSpread);
    }

    /// <summary>Picks a weighted random block. Flammable blocks are replaced by lava when the cell is in lava.</summary>
    public static byte GenerateExtraBlock(ReadOnlySpan<CaveData.CaveExtraBlock> blocks, ReadOnlySpan<CaveData.CaveExtraBlock> moreBlocks, bool isInLava, SeededRandom random)
    {
        double total = 0;
        foreach (var entry in blocks)
            total += entry.weight;
        foreach (var entry in moreBlocks)
            total += entry.weight;
        var roll = (float)random.Next(0, (int)MathF.Round((float)total * 100)) / 100;
        var sum = 0f;
        for (var i = 0; i < blocks.Length + moreBlocks.Length; i++)
        {
            var entry = i < blocks.Length ? blocks[i] : moreBlocks[i - blocks.Length];
            sum += entry.weight;
            if (roll <= sum)
                return isInLava && entry.data!.material is BlockMaterial.Grass or BlockMaterial.Wood ? (byte)BlockDataBase.LavaID : checked((byte)entry.data!.id);
        }
        return BlockDataBase.EmptyID;
    }
}
