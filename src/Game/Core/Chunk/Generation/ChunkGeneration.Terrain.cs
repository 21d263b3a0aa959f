namespace Tamberlyn.Game;

/// <summary>The surface of the land: its top cells, water, air, and what stands on it.</summary>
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
        chunk.isModifiedWithGeneration = true;
    }

    /// <summary>What lies deeper is the business of the ores.</summary>
    static void FillColumn(Chunk chunk, int x, int z)
    {
        var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
        int height = PerlinNoise.GetHeightMap(worldX, worldZ);
        var blocks = chunk.blocks!;
        // Above both ground and water there is only air, which new chunks hold already.
        var top = Math.Min(Math.Max(height, PerlinNoise.WaterLevel - 1) - chunk.position.Y, 15);
        for (var y = 0; y <= top; y++)
        {
            var worldY = chunk.position.Y + y;
            var cell = x << 8 | y << 4 | z;
            if (blocks[cell] is BlockDataBase.AirID or BlockDataBase.EmptyID && (worldY >= height - 1 || worldY == 0))
            {
                var block = blocks[cell] = BlockProvider.GenerateGround(worldY, height, worldX, worldZ);
                if (BlockDataBase.Get(block) is { type: BlockType.Liquid } liquid)
                {
                    chunk.InitRotationArray();
                    chunk.Rotations![cell] = (byte)(liquid.liquidSpread << 4 | (chunk.Rotations[cell] | 8) & 15);
                }
            }
            chunk.isNotHaveBlockData &= blocks[cell] == BlockDataBase.AirID;
        }
    }
}
