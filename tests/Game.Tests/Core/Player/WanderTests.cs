/*
 * Lets a Walker roam a generated world and checks after each tick that its body overlaps no block.
 * The main test visits surface, village, cave and water in turn, and Wander moves for half a
 * minute at a time. Generate has to run before blocks near a position are examined or walked on,
 * because chunks are filled only on demand. Its state and the random generator are shared by all
 * steps of a test.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>A player moves with random input for an hour of game time, on land, in villages, in caves and in water.</summary>
public class WanderTests : GameTest
{
    /// <summary>
    /// 60 seconds of 60 ticks.
    /// </summary>
    const int TicksInMinute = 3600;
    const int MinutesPerArea = 4;

    /// <summary>
    /// The fixed seed repeats the same walk, so a failure can be reproduced.
    /// </summary>
    readonly Random random = new(20);
    readonly HashSet<Chunk> generated = [];
    /// <summary>
    /// The chunk around which Generate last worked. While the player stays in it, nothing needs to
    /// be done.
    /// </summary>
    Chunk? middle;
    /// <summary>
    /// Reused by each FindObstacle call to avoid a new list per tick.
    /// </summary>
    readonly List<BoxShapeStruct> around = [];

    [Fact]
    public void A_randomly_moving_player_never_enters_blocks_or_gets_stuck()
    {
        using var world = new GeneratedWorld(WorldBiome.MixedForest, seed: 7);
        var walker = new Walker(FindSurface());
        walker.Controller.isAutoJump = true;
        var areas = new Func<Vector3>[] { FindSurface, FindVillage, FindCave, FindWater };
        var seen = new HashSet<PlayerMoveState>();
        // 60 / 4 gives 15 areas, each with 8 walks of 1800 ticks, together 216000 ticks or one
        // hour.
        for (var area = 0; area < 60 / MinutesPerArea; area++)
        {
            walker.Position = areas[area % areas.Length]();
            // The position is set directly, so a state such as swimming would otherwise carry over
            // to the next area.
            walker.Controller.playerMoveState = PlayerMoveState.Walk;
            for (var minute = 0; minute < MinutesPerArea * 2; minute++)
                Wander(walker, TicksInMinute / 2, seen);
        }
        Assert.Contains(PlayerMoveState.Swim, seen);
    }

    /// <summary>Half a minute is long enough to leave any position that has an exit.</summary>
    void Wander(Walker walker, int ticks, HashSet<PlayerMoveState> seen)
    {
        var start = walker.Position;
        var farthest = 0f;
        var (ahead, right, height, until) = (0f, 0f, 0f, 0);
        for (var tick = 0; tick < ticks; tick++)
        {
            if (tick >= until)
            {
                until = tick + random.Next(10, 200);
                walker.Local.ForceRotate(random.Next(360), 0);
                (ahead, right) = (random.Next(5) == 0 ? -1 : 1, random.Next(-1, 2));
                height = random.Next(3) - 1;
                walker.State.isAccelerated = random.Next(3) == 0;
                walker.Local.SetCrouched(random.Next(12) == 0);
            }
            Generate(walker.Position);
            // In water a height of 0 becomes 1, so the player rises instead of staying level.
            walker.Go(ahead, right, 1 / 60f, walker.State.isSwim && height == 0 ? 1 : height);
            seen.Add(walker.Controller.playerMoveState);
            farthest = MathF.Max(farthest, Vector3.Distance(walker.Position, start));
            AssertFree(walker);
        }
        // Not having moved more than 1.5 blocks is accepted only if the start was a small enclosed
        // place. The reachable cells are counted only in that case.
        Assert.True(farthest > 1.5f || CountReachable(start) < 12, $"Stuck at {walker.Position}");
    }

    void AssertFree(Walker walker)
    {
        if (FindObstacle(walker.Position, walker.Controller.size.Y) is { } block)
            Assert.Fail($"At {walker.Position} inside of {BlockProvider.GetData(block.blockPos.X, block.blockPos.Y, block.blockPos.Z)?.Name} at {block.blockPos}");
    }

    /// <summary>Returns a collision box of a block that a player with these feet would overlap.</summary>
    BoxShapeStruct? FindObstacle(Vector3 feet, float height)
    {
        var box = new BoxShape();
        // The box is 0.01 lower than the body, so touching floor or ceiling is no overlap. A
        // height of 1.8 gives a box from 0.005 to 1.795 above the feet.
        box.Set(feet + new Vector3(0, height / 2, 0), new Vector3(0.59f, height - 0.01f, 0.59f));
        box.InitPosCorner();
        around.Clear();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(around, box, isAddDownCheck: true, isCalcPassable: false, 7);
        // The collected boxes are only candidates and include some below the feet, so each is
        // tested against the body.
        foreach (var block in around)
            if (PhysicSap.CalcCollision.BroadphaseAABBCheck(box, block))
                return block;
        return null;
    }

    /// <summary>The number of cells that can be reached on foot, at most 12.</summary>
    static int CountReachable(Vector3 start)
    {
        // Feet rest half a block below the centre of their cell. The extra 0.1 keeps them from
        // being rounded into the block beneath.
        var ground = Vector3Int.CellOf(start + new Vector3(0, 0.1f, 0));
        while (ground.Y > 0 && !MovePhysics.IsBlocked(ground + Vector3Int.Down))
            ground += Vector3Int.Down;
        var cells = new List<Vector3Int> { ground };
        // The list is also the queue of a breadth-first search, and cells added here are visited
        // later. The callers only compare with 12, so it ends once that many are found.
        for (var i = 0; i < cells.Count && cells.Count < 12; i++)
            foreach (var side in new[] { Vector3Int.Left, Vector3Int.Right, Vector3Int.Forward, Vector3Int.Back })
                for (var y = 1; y >= -3; y--)
                {
                    var next = cells[i] + side + new Vector3Int(0, y, 0);
                    // A cell counts if it and the one above are free and the one below is solid. A
                    // step up also needs free space two above the current cell, for the head
                    // during the jump.
                    var isRoom = !MovePhysics.IsBlocked(next) && !MovePhysics.IsBlocked(next + Vector3Int.Up) && MovePhysics.IsBlocked(next + Vector3Int.Down)
                        && (y < 1 || !MovePhysics.IsBlocked(cells[i] + Vector3Int.Up * 2));
                    if (isRoom && !cells.Contains(next))
                        cells.Add(next);
                }
        return cells.Count;
    }

    void Generate(Vector3 position)
    {
        var cell = Vector3Int.CellOf(position);
        // Nothing happens outside the world or while the chunk is the same as last time.
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { } own || own == middle)
            return;
        middle = own;
        var missing = new List<Chunk>();
        // Looks at the chunk and its 26 neighbours. Those generated before are skipped, as Add
        // returns false for them.
        for (var x = -16; x <= 16; x += 16)
            for (var y = -16; y <= 16; y += 16)
                for (var z = -16; z <= 16; z += 16)
                    if (ChunkProvider.SafeGet(cell.X + x, cell.Y + y, cell.Z + z) is { } chunk && generated.Add(chunk))
                        missing.Add(chunk);
        GeneratedWorld.Generate(missing, isNear: true);
    }

    Vector3 FindSurface() => Find(static (_, height) => height > PerlinNoise.WaterLevel);

    Vector3 FindWater() => Find(static (_, height) => height < PerlinNoise.WaterLevel - 3);

    Vector3 FindVillage() => Find(static (cell, _) => VillageSystemStandard.Instance!.villageSystem.GetVillageChunk(ChunkUtil.GetChunkIdByWorldPosition(cell)) is not null);

    /// <summary>Returns a position above the highest block of a column that meets the condition.</summary>
    Vector3 Find(Func<Vector3Int, int, bool> isRight)
    {
        for (var i = 0; i < 20000; i++)
        {
            var (x, z) = (random.Next(20, 236), random.Next(20, 236));
            int height = PerlinNoise.GetHeightMap(x, z);
            if (isRight(new Vector3Int(x, height, z), height))
                return Drop(x, Math.Max(height, PerlinNoise.WaterLevel) + 1, z);
        }
        throw new InvalidOperationException("The world has no such column");
    }

    /// <summary>
    /// Tries random cells between heights 12 and 39. At least 12 reachable cells are required, so
    /// that a player who doesn't get away there really counts as stuck.
    /// </summary>
    Vector3 FindCave()
    {
        for (var i = 0; i < 1000; i++)
        {
            var cell = new Vector3Int(random.Next(20, 236), random.Next(12, 40), random.Next(20, 236));
            Generate(cell);
            if (FindObstacle(cell - new Vector3(0, 0.49f, 0), 1.8f) is null && MovePhysics.IsBlocked(cell + Vector3Int.Down) && CountReachable(cell) >= 12)
                return cell - new Vector3(0, 0.49f, 0);
        }
        throw new InvalidOperationException("The world has no caves");
    }

    Vector3 Drop(int x, int y, int z)
    {
        Generate(new Vector3(x, y, z));
        // Trees or buildings can rise above the height map, so the body goes up until it fits.
        // Each step may enter another chunk, which has to be generated before the next test.
        while (FindObstacle(new Vector3(x, y - 0.49f, z), 1.8f) is not null)
        {
            y++;
            Generate(new Vector3(x, y, z));
        }
        return new Vector3(x, y - 0.49f, z);
    }
}
