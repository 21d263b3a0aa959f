/*
 * Fills a chunk's cells with ground and offers the generation steps as tasks. CreateBlockDataTask
 * passes over chunks that are filled or were hidden before; for others RunStep hands
 * CreateChunkData to a worker. The ore step copies its target, and the remaining steps return a
 * finished task, so callers can await them all alike.
 */
namespace Tamberlyn.Game;

/// <summary>The steps that fill a chunk with blocks and inhabitants.</summary>
public static partial class ChunkGeneration
{
    /// <summary>Terrain and what grows on it.</summary>
    public static Task CreateBlockDataTask(Chunk chunk) =>
        chunk.isFilledBlockData || chunk.isWasPreviouslyHidden ? _EmptyTask : RunStep(chunk, static chunk =>
        {
            CreateChunkData(chunk);
            chunk.isVirtualProcessingSyncPoint3 = false;
        });

    public static void CreateChunkData(Chunk chunk)
    {
        chunk.InitBlockArray();
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                // Height depends on the column alone, so it is looked up 256 times and not once
                // for each of the 4096 cells.
                var height = PerlinNoise.GetHeightMap(worldX, worldZ);
                for (var y = 0; y < 16; y++)
                {
                    var block = chunk.GetBlockFast(x, y, z);
                    // Only air and empty cells are filled, so a block that is already there
                    // survives. Cell x 2, y 5, z 1 has the index 512 + 80 + 1 = 593.
                    if (block is BlockDataBase.AirID or BlockDataBase.EmptyID)
                        chunk.SetBlockFastById(x << 8 | y << 4 | z, block = BlockProvider.GenerateGround(chunk.position.Y + y, height, worldX, worldZ));
                    // One block other than air turns the flag false, and nothing in this loop can
                    // turn it true again.
                    chunk.isNotHaveBlockData &= block == BlockDataBase.AirID;
                }
            }
        // LoadAllBlocks clears this once the saved edits lie over the new ground.
        chunk.isModifiedWithGeneration = true;
    }

    public static Task CreateOreDataTask(Chunk chunk)
    {
        chunk.currentOres = chunk.targetOres;
        return _EmptyTask;
    }

    public static Task CreateCaveDataTask(Chunk chunk) => _EmptyTask;

    public static Task CreateVillageDataTask(Chunk chunk) => _EmptyTask;

    public static Task CreateOrLoadCreatureDataTask(Chunk chunk) => _EmptyTask;

    public static Task CreateCreatureDataAgressiveTask(Chunk chunk) => _EmptyTask;

    public static Task CreateOrLoadCharacterDataTask(Chunk chunk) => _EmptyTask;

    /// <summary>Puts the players' changes over what was generated.</summary>
    public static Task LoadAllBlocksTask(Chunk chunk) => _EmptyTask;
}
