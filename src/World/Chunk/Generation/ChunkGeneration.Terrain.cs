/*
 * Builds a surface chunk from the height map: allocates the block array, fills ground and water
 * column by column, then lets StructureBuilder work on the result. Column writes pass through
 * SetBlockIfEmpty, which keeps occupied cells, gives liquids their state and updates
 * isNotHaveBlockData.
 */
namespace Tamberlyn.World;

/// <summary>Surface generation: top ground cells, water, plants and structures.</summary>
public static partial class ChunkGeneration
{
    public static void CreateChunkData(Chunk chunk)
    {
        try
        {
            chunk.InitBlockArray();
            chunk.isSurface = true;
            for (var x = 0; x < 16; x++)
                for (var z = 0; z < 16; z++)
                    FillColumn(chunk, x, z);
            StructureBuilder.Build(chunk);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        // Also reached after a logged exception, so a partly filled chunk is marked as well.
        chunk.isModifiedWithGeneration = true;
    }

    /// <summary>Fills the two top ground cells and the water; the ore step fills deeper cells. Occupied cells are not overwritten.</summary>
    static void FillColumn(Chunk chunk, int x, int z)
    {
        var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
        int height = PerlinNoise.GetHeightMap(worldX, worldZ);
        var ground = height - chunk.position.Y;
        // ground is local to the chunk and can lie outside 0 to 15. With position.Y 16, height 32
        // gives 16 and fills only y 15; height 40 gives 24 and fills nothing.
        for (var y = Math.Max(ground - 1, 0); y <= Math.Min(ground, 15); y++)
            SetBlockIfEmpty(chunk, x << 8 | y << 4 | z, BlockProvider.GenerateGround(chunk.position.Y + y, height, worldX, worldZ));
        // With ground above 1 the loop starts higher than y 0, so the bottom cell is filled here.
        if (chunk.position.Y == 0 && ground > 1)
            SetBlockIfEmpty(chunk, x << 8 | z, BlockProvider.GenerateGround(0, height, worldX, worldZ));
        // Above both ground and water there is only air, which new chunks hold already.
        var surface = Math.Min(PerlinNoise.WaterLevel - 1 - chunk.position.Y, 15);
        if (surface <= ground)
            return;
        var water = BlockProvider.GenerateGround(height + 1, height, worldX, worldZ);
        for (var y = Math.Max(ground + 1, 0); y <= surface; y++)
            SetBlockIfEmpty(chunk, x << 8 | y << 4 | z, water);
    }

    static void SetBlockIfEmpty(Chunk chunk, int cell, ushort block)
    {
        ref var current = ref chunk.blocks![cell];
        if (current is BlockDataBase.AirID or BlockDataBase.EmptyID)
        {
            current = block;
            if (BlockDataBase.blockDb[block] is { type: BlockType.Liquid } liquid)
            {
                chunk.InitRotationArray();
                chunk.Rotations![cell] = CellState.WithLevel(chunk.Rotations[cell] | CellState.LiquidSource, liquid.liquidSpread);
            }
        }
        // current is a reference, so this tests the block now in the cell; one non-air cell clears
        // the flag.
        chunk.isNotHaveBlockData &= current == BlockDataBase.AirID;
    }
}
