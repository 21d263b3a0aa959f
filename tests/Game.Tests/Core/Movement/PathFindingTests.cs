/*
 * Checks the paths of two pathfinders around obstacles built with Fill and Put. The string
 * overload of Find uses CharacterPathFinding, which returns just the corners, and writes them
 * relative to the start so that expectations stay readable. The generic overload waits for the
 * search and returns the cells as they are. A target that can't be reached still yields a path,
 * which ends elsewhere.
 */
namespace Tamberlyn.Game.Tests.Core.Movement;

public class PathFindingTests : BuiltWorldTest
{
    /// <summary>
    /// Half the height is 0.9, so the body is 1.8 high and needs two free cells above each other.
    /// </summary>
    static readonly Body body = new(new WalkMover()) { Size = new(0.3f, 0.9f, 0.3f) };
    static readonly Vector3Int start = new(10, Ground + 1, 10);

    static string Find(Vector3Int target) => string.Join(" ", Find<CharacterPathFinding>(target, body).Select(cell => cell - start));

    static Vector3Int[] Find<T>(Vector3Int target, IPathFindable body) where T : IPathfinder
    {
        var search = PathfinderProvider.Get<T>()!.FindPathToPoint(start, target, body);
        // Wait returns false when the time is up, so a search that never ends fails the test and
        // doesn't hang the run.
        Assert.True(search.Wait(TimeSpan.FromSeconds(TimeoutSeconds)), "The search did not end");
        return search.Result;
    }

    [Fact]
    public void A_path_over_steps_is_a_straight_line()
    {
        Assert.Equal("(0, 0, 0) (10, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
        // Paving is no step.
        Fill(15, Ground + 1, 0, 40, Ground + 1, 40, BlockDataBase.Instance.slabStone.id);
        Assert.Equal("(0, 0, 0) (10, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
        Fill(15, Ground + 1, 0, 40, Ground + 1, 40, Stone);
        // The target cell itself is now stone, so the path ends on top of it, one higher than was
        // asked for.
        Assert.Equal("(0, 0, 0) (10, 1, 0)", Find(start + new Vector3Int(10, 0, 0)));
        Assert.Equal("(0, 0, 0)", Find(start));
    }

    [Theory]
    [InlineData(Stone, 2)]
    [InlineData(BlockDataBase.WaterID, 0)]
    [InlineData(BlockDataBase.FireID, 1)]
    public void A_path_leads_around_walls_water_and_fire(int block, int height)
    {
        // Height 2 gives a wall in the two layers above the ground, 1 puts fire in the first
        // layer, and 0 replaces the ground itself with water. Each spans z = 7 to 13, or -3 to 3
        // from the start, so the path turns at -4.
        Fill(15, Ground + Math.Min(height, 1), 7, 15, Ground + height, 13, block);
        Assert.Equal("(0, 0, 0) (4, 0, 0) (4, 0, -4) (6, 0, -4) (10, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
    }

    [Fact]
    public void A_path_leads_out_of_a_dead_end()
    {
        // Three walls form a pocket that opens towards the start, with the target behind its back
        // wall. Going straight ahead leads into it.
        Fill(20, Ground + 1, 5, 20, Ground + 2, 15, Stone);
        Fill(14, Ground + 1, 5, 20, Ground + 2, 5, Stone);
        Fill(14, Ground + 1, 15, 20, Ground + 2, 15, Stone);
        Assert.EndsWith("(18, 0, 0)", Find(start + new Vector3Int(18, 0, 0)));
    }

    [Fact]
    public void A_gap_must_be_high_enough_for_the_body()
    {
        Fill(15, Ground + 1, 0, 15, Ground + 3, 63, Stone);
        // One free cell is too low for a body of 1.8. The second cell, opened below, makes the
        // straight way passable.
        Put(15, Ground + 1, 10, 0);
        Assert.DoesNotContain("(10, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
        Put(15, Ground + 2, 10, 0);
        Assert.Equal("(0, 0, 0) (10, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
    }

    /// <summary>The wall runs through the whole world and leaves no path.</summary>
    [Fact]
    public void Following_an_endless_wall_ends_at_the_edge_of_the_world()
    {
        // Fill builds the wall for z = 0 to 63; the height map continues it to z = 255. A column
        // is found at x * 256 + z.
        for (var z = 0; z < 256; z++)
            PerlinNoise.noiseBuffer![15 * 256 + z] = Ground + 5;
        Fill(15, Ground + 1, 0, 15, Ground + 5, 63, Stone);
        Assert.StartsWith("(0, 0, 0) (4, 0, 0)", Find(start + new Vector3Int(10, 0, 0)));
    }

    [Fact]
    public void The_shortest_path_through_the_air_is_found()
    {
        Fill(15, Ground + 1, 0, 15, Ground + 3, 63, Stone);
        Put(15, Ground + 2, 14, 0);
        var bird = new Body(new FlyMover());
        var path = Find<CharacterPathFinderAStar>(start + new Vector3Int(10, 0, 0), bird);
        // This finder returns every cell, including the start. Over the wall it takes 10 steps
        // ahead, 3 up and 3 down, so 17 cells. Through the hole at z = 14 it would take 10 + 2 *
        // (1 + 4) = 20 steps, or 21 cells.
        Assert.Equal(10 + 2 * 3 + 1, path.Length);
        Assert.DoesNotContain(path, cell => MovePhysics.IsBlocked(cell));
    }
}
