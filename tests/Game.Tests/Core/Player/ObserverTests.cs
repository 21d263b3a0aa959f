/*
 * Checks that observersCount of each chunk matches the players whose view reaches it, and that
 * creatures are active only near a player. Join places a disabled player and gives it a view
 * distance, which is what first registers it with the chunks. Move then sets a position and
 * reports the change by hand, as no frames run here. Total sums the counts of all chunks, so a
 * count that is left behind or made twice shows as a wrong sum.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class ObserverTests : WorldTest
{
    public ObserverTests() => NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();

    [Fact]
    public void Chunks_count_the_players_in_view_distance()
    {
        // A view is a ball of chunks: distance 2 takes in 1 + 6 + 12 + 8 + 6 = 33 of them,
        // distance 1 takes in 7.
        var (first, second) = (Join(88, 2), Join(88, 2));
        Assert.Equal(66, Total());
        Assert.Equal(2, ChunkAt(88, 88, 88).observersCount);

        Move(first, new Vector3(104, 88, 88));
        Assert.Equal(66, Total());
        // Chunks are 16 wide, so the second player is in chunk 5 (88 / 16) and the first now in
        // chunk 6. Chunk 3 is in reach of the second only, chunk 4 of both, chunk 8 of the first
        // only.
        Assert.Equal((1, 2, 1), (ChunkAt(56, 88, 88).observersCount, ChunkAt(72, 88, 88).observersCount, ChunkAt(136, 88, 88).observersCount));

        EngineObject.DestroyNow(second);
        Assert.Equal(33, Total());
        EngineObject.DestroyNow(first);
        Assert.Equal(0, Total());
    }

    [Fact]
    public void A_player_who_leaves_the_world_upwards_and_comes_back_is_counted_once()
    {
        LogGuard.Expect("not valid chunk pos");
        var player = Join(230, 1);
        Move(player, new Vector3(230, 300, 230));
        Move(player, new Vector3(100, 300, 100));
        // There is no chunk at a height of 300, so the counts stay around the last valid place
        // until the player is back.
        Assert.Equal(7, Total());
        Move(player, new Vector3(100, 100, 100));
        Assert.Equal(7, Total());
        Assert.Equal(1, ChunkAt(100, 100, 100).observersCount);
    }

    [Fact]
    public void A_player_who_joins_above_the_world_is_counted_on_the_way_down()
    {
        LogGuard.Expect("not valid chunk pos");
        var player = Join(300, 1);
        Assert.Equal(0, Total());
        Move(player, new Vector3(100, 100, 100));
        Assert.Equal(7, Total());
        Assert.All(ChunkProvider.Chunks!, chunk => Assert.InRange(chunk!.observersCount, 0, 1));
    }

    [Fact]
    public void A_view_that_changes_while_the_player_moves_is_counted_once()
    {
        var player = Join(100, 1);
        // The player is already in chunk 7 while its counts still surround chunk 6, as the move is
        // not reported yet.
        player.Transform.Position = new Vector3(120, 100, 100);
        player.Master_UpdateViewDistance(2);
        Move(player, new Vector3(120, 100, 100));
        Assert.Equal(33, Total());
        Assert.All(ChunkProvider.Chunks!, chunk => Assert.InRange(chunk!.observersCount, 0, 1));
    }

    [Fact]
    public void Creatures_are_active_only_near_a_player()
    {
        var chunk = ChunkAt(100, 100, 100);
        var creature = new Creature();
        chunk.AddCreature(creature);
        var player = Join(100, 1);
        Assert.True(chunk.isCreatureActivateQueued);

        chunk.isCreatureDataCreated = true;
        chunk.ActivateCreatures();
        Assert.Contains(creature, CreatureSystem.AllActiveCreatures);
        Assert.False(chunk.isCreatureActivateQueued);
        Move(player, new Vector3(200, 100, 100));
        Assert.DoesNotContain(creature, CreatureSystem.AllActiveCreatures);
    }

    static PlayerEntity Join(float position, int viewDistance)
    {
        var player = new SceneObject("Player").Add<PlayerEntity>();
        player.Enabled = false;
        player.Transform.Position = new Vector3(position);
        player.Master_UpdateViewDistance(viewDistance);
        return player;
    }

    static void Move(PlayerEntity player, Vector3 position)
    {
        player.Transform.Position = position;
        player.OnChunkPositionChange();
    }

    static int Total() => ChunkProvider.Chunks!.Sum(chunk => chunk!.observersCount);
}
