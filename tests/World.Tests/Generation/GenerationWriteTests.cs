/*
 * Checks the three ways in which blocks reach a chunk besides a plain write: structures that cross
 * a border, writes that wait for a neighbour, and saved edits that are laid over generated
 * terrain. The tests set the chunk's state by hand, then call BlockProvider or the generation
 * chain and read the cells back.
 */
namespace Tamberlyn.World.Tests.Generation;

/// <summary>How generation and saved changes write into chunks.</summary>
public class GenerationWriteTests : WorldTest
{
    const int Flower = 99;

    [Fact]
    public void A_structure_replaces_plants_but_not_stone_in_a_generated_neighbour()
    {
        var (original, ahead) = (ChunkAt(64, 64, 64), ChunkAt(80, 64, 64));
        ahead.SetBlock(0, 10, 0, Flower, false);
        ahead.SetBlock(1, 10, 0, Stone, false);
        ahead.isFilledBlockData = true;

        // World position (80, 74, 64) is cell (0, 10, 0) of the neighbour. The last argument
        // decides whether solid blocks are replaced too.
        BlockProvider.SetAsBuilding(original, 80, 74, 64, Glass, false);
        BlockProvider.SetAsBuilding(original, 81, 74, 64, Glass, false);

        Assert.Equal(Glass, ahead.GetBlock(0, 10, 0));
        Assert.Equal(Stone, ahead.GetBlock(1, 10, 0));
        BlockProvider.SetAsBuilding(original, 81, 74, 64, Glass, true);
        Assert.Equal(Glass, ahead.GetBlock(1, 10, 0));
    }

    [Fact]
    public void A_structure_block_in_an_ungenerated_neighbour_is_deferred()
    {
        var (original, ahead) = (ChunkAt(64, 64, 64), ChunkAt(80, 64, 64));
        BlockProvider.SetAsBuilding(original, 80, 74, 64, Stone, false);
        Assert.Null(ahead.blocks);

        // Stands in for generation: the waiting write is applied when the filled action runs, and
        // it raises the sun height to 75, one above the stone at 74.
        ahead.InitBlockArray();
        ahead.OnFilledBlockAction();

        Assert.Equal(Stone, ahead.GetBlock(0, 10, 0));
        Assert.Equal(75, LightGeneration.sunMap![LightGeneration.GetColumnIndex(80, 64)]);
    }

    [Fact]
    public void Player_edits_are_reapplied_after_each_generation_pass()
    {
        var chunk = ChunkAt(64, 64, 64);
        BlockProvider.SetAirOrAnyLoaded(65, Ground, 66, 0);
        // The id 165 reads back as 164, so a loaded id is not always kept as it is.
        BlockProvider.SetAirOrAnyLoaded(67, Ground + 3, 66, 165);
        chunk.SetSimple();
        Generate(chunk);
        AssertChanged();

        // The player comes near: the underground is made anew.
        chunk.SetFull();
        // Overwrites the edited cell (1, 6, 2) so that the second pass has to apply the edit
        // again; otherwise the old air could pass for it.
        chunk.blocks![1 << 8 | (Ground & 15) << 4 | 2] = Stone;
        Generate(chunk);
        AssertChanged();

        void AssertChanged()
        {
            Assert.Equal(0, BlockProvider.Get(65, Ground, 66));
            Assert.Equal(164, BlockProvider.Get(67, Ground + 3, 66));
        }
    }

    /// <summary>
    /// Blocks the test until the chain ends. Running it on the pool keeps its continuations off the
    /// blocked thread, and GetResult rethrows the original exception.
    /// </summary>
    static void Generate(Chunk chunk) => Task.Run(() => WorldGeneration.RunGenerationChain([chunk], isHost: false)).GetAwaiter().GetResult();
}
