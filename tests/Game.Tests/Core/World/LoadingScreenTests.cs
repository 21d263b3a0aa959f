namespace Tamberlyn.Game.Tests.Core.World;

public class LoadingScreenTests : RealGameTest
{
    [Fact]
    public void The_chunks_around_the_player_are_drawn_when_the_loading_screen_ends()
    {
        StartInLobby();
        WorldOptions.Parse("seed=7 size=small biome=MixedForest").Open();
        RunUntil(static () => WorldEntity.IsGameReady);
        // The screen stops waiting for meshes after 15 seconds of game time, which would give the workers only one real second.
        Time.Scale = 0.05f;
        Drive("wait-for world = ready");
        Time.Scale = 1;
        var drawn = GetDrawnChunks();
        Drive("wait 1\nwait-for meshing = idle");
        Assert.Equal(GetDrawnChunks(), drawn);
        Assert.Contains(ChunkProvider.TryGetChunk(PlayerCell + Vector3Int.Down), drawn);
    }

    static List<Chunk> GetDrawnChunks()
    {
        var center = ChunkProvider.TryGetChunk(PlayerCell)!;
        return [.. Enumerable.Range(0, 27).Select(center.GetNeighborhoodChunk).OfType<Chunk>().Where(static chunk => chunk.entity is not null)];
    }
}
