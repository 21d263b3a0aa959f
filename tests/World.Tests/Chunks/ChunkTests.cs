/*
 * Checks how a chunk stores and reads its cells, and how the world answers for a block position,
 * from bare arrays up to terrain that is not generated yet. The tests start from the flat world
 * that WorldTest builds and either fetch a chunk with ChunkAt or make a detached one. Chunk
 * methods take cell coordinates from 0 to 15, while the providers take world positions. World
 * size, water level and the BlockAdded event are static, so changing them reaches beyond the chunk
 * under test.
 */
namespace Tamberlyn.World.Tests.Chunks;

public class ChunkTests : WorldTest
{
    [Fact]
    public void A_new_chunk_has_no_arrays_and_reads_as_empty()
    {
        var chunk = new Chunk(32, 0, 16);
        Assert.Equal(255, chunk.GetBlock(1, 2, 3));
        Assert.Equal(0, chunk.GetFullLight(1, 2, 3) + chunk.GetRotationWXYZ(1, 2, 3));
        // Writing false and 0 into a chunk without arrays must leave it without them, which the
        // check of IsHasRotations proves.
        chunk.SetWaterSource(1, 2, 3, false);
        chunk.SetWaterHeight(1, 2, 3, 0);
        Assert.False(chunk.IsHasRotations || chunk.lights is not null || chunk.IsEmpty);

        (Chunk, Vector3Int, ushort)? raised = null;
        void Record(Chunk chunkOfEvent, Vector3Int position, ushort block) => raised = (chunkOfEvent, position, block);
        Chunk.BlockAdded += Record;
        // 16 and -1 lie just outside the cell range of 0 to 15, so both writes are ignored and
        // raise no event.
        chunk.SetBlock(16, 0, 0, 7, false);
        chunk.SetBlock(-1, 0, 0, 7, false);
        Assert.Null(raised);
        chunk.SetBlock(3, 4, 5, 7, false);
        Chunk.BlockAdded -= Record;

        // The event carries a world position: corner (32, 0, 16) plus cell (3, 4, 5) gives (35, 4,
        // 21). The first valid write also creates the block array, so an untouched cell now reads
        // 0 instead of 255.
        Assert.Equal((chunk, new Vector3Int(35, 4, 21), (ushort)7), raised);
        Assert.Equal((7, 0), (chunk.GetBlock(3, 4, 5), chunk.GetBlock(0, 0, 0)));
    }

    /// <summary>
    /// Writes 0xFF over 0x5F. Except for mechanisms and liquids, the upper four bits keep their 5
    /// and the lower four take just the bits that the kind uses: 0x5B lost bit 2, 0x5C lost bits 0
    /// and 1, 0x50 lost all four.
    /// </summary>
    [Fact]
    public void SetRotation_keeps_only_the_state_bits_that_the_block_uses()
    {
        var chunk = ChunkAt(0, 0, 0);
        var blocks = BlockDataBase.blockDb.OfType<BlockData>().ToList();
        (Func<BlockData, bool> Kind, int Stored)[] cases =
        [
            (block => block is { isMechanism: true, isCanBeHalf: false }, 0xFF),
            (block => block is { rotation: BlockRotation.XZ, isMechanism: false }, 0x5B),
            (block => block is { rotation: BlockRotation.None, type: BlockType.Liquid }, 0xFF),
            (block => block is { rotation: BlockRotation.None, type: BlockType.Solid, isCanBeHalf: true, isMechanism: false }, 0x5C),
            (block => block is { rotation: BlockRotation.None, type: BlockType.Solid, isCanBeHalf: false, isMechanism: false }, 0x50),
        ];
        foreach (var (kind, stored) in cases)
        {
            chunk.SetBlock(1, 1, 1, (ushort)blocks.First(kind).id, false);
            chunk.InitRotationArray();
            chunk.Rotations![0x111] = 0x5F;
            chunk.SetRotation(1, 1, 1, 0xFF);
            Assert.Equal(stored, chunk.Rotations[0x111]);
        }
    }

    [Fact]
    public void Fences_gates_and_torches_do_not_count_as_ground()
    {
        var blocks = BlockDataBase.Instance;
        Assert.All([blocks.fenceWood, blocks.gateWood, blocks.wallWood, blocks.torch], block => Assert.False(LightGeneration.IsColliderForFixedPos(block.id)));
        Assert.All([blocks.dirt, blocks.slabWood], block => Assert.True(LightGeneration.IsColliderForFixedPos(block.id)));
    }

    /// <summary>
    /// The id packs chunk coordinates (1, 2, 15), which are (17, 40, 250) divided by 16. With 16
    /// chunks across, that is 1 * 256 + 2 * 16 + 15 = 303; with 64 across, z needs six bits, so y
    /// moves to bit 6 and x to bit 10.
    /// </summary>
    [Theory]
    [InlineData(16, 303), InlineData(64, 1 << 10 ^ 2 << 6 ^ 15)]
    public void Chunks_are_found_by_block_position(int across, int id)
    {
        // The base constructor has already built a world 16 chunks across, so the chunk table must
        // be made again after the size changes.
        WorldConstants.SetWorldSizeInChunks(across);
        WorldGeneration.InitChunkDataWorld();

        Assert.Equal(id, ChunkAt(17, 40, 250).id);
        Assert.Equal(new Vector3Int(16, 32, 240), ChunkAt(17, 40, 250).position);
        var size = across * 16;
        Assert.All([(size, 0, 0), (0, 256, 0), (0, 0, -1)], position => Assert.Null(ChunkProvider.SafeGet(position.Item1, position.Item2, position.Item3)));
        Assert.Equal(27, ChunkAt(40, 40, 40).Get27Chunks().Length);
        Assert.Same(ChunkAt(40, 40, 40), ChunkAt(40, 40, 40).Get27Chunks()[Chunk.NeighborhoodCenter]);
        // A chunk in the corner of the world has neighbours on one side of each axis, so 2 * 2 * 2
        // chunks remain and the array holds no gaps.
        Assert.Equal(8, ChunkAt(0, 0, 0).Get27Chunks().Length);
        for (var index = 0; index < 27; index++)
            Assert.Same(ChunkAt(40, 40, 40).Get27Chunks()[index], ChunkAt(40, 40, 40).GetNeighborhoodChunk(index));
    }

    /// <summary>
    /// Handlers wait until the blocks are filled, run once and are then dropped, so the second
    /// action adds nothing. One that is added afterwards runs at once, which takes the count from 1
    /// to 2.
    /// </summary>
    [Fact]
    public void OnFilledBlock_handlers_run_once_even_when_added_late()
    {
        var chunk = ChunkAt(0, 0, 0);
        var runs = 0;
        chunk.OnFilledBlock += () => runs++;
        Assert.Equal(0, runs);
        chunk.isFilledBlockData = true;
        chunk.OnFilledBlockAction();
        chunk.OnFilledBlockAction();
        Assert.Equal(1, runs);
        chunk.OnFilledBlock += () => runs++;
        Assert.Equal(2, runs);
    }

    [Fact]
    public void Ungenerated_chunks_read_as_the_terrain_that_will_be_generated()
    {
        // Water at 65 stays below the ground at 70, so the surface cell reads as grass instead of
        // being flooded.
        PerlinNoise.WaterLevel = Ground - 5;
        var blocks = BlockDataBase.Instance;
        Assert.Equal(blocks.dirtGrassGreen.id, BlockProvider.Get(5, Ground, 5));
        Assert.Equal(blocks.dirt.id, BlockProvider.Get(5, Ground - 1, 5));
        Assert.Equal(blocks.bedrock.id, BlockProvider.Get(5, 0, 5));
        Assert.Equal(0, BlockProvider.Get(5, Ground + 1, 5));
        Assert.Equal(255, BlockProvider.Get(5, 256, 5));
        Assert.Equal((255, 7), (BlockProvider.GetIgnorePerlin(5, 5, 5), BlockProvider.GetIgnorePerlinCollider(5, 5, 5)));
        // The water level is exclusive: with 75, the cell at 74 is water and the one at 75 is air.
        PerlinNoise.WaterLevel = Ground + 5;
        Assert.Equal(blocks.water.id, BlockProvider.Get(5, Ground + 4, 5));
        Assert.Equal(0, BlockProvider.Get(5, Ground + 5, 5));
    }
}
