/*
 * Opens the worlds listed in GameDataBase and plays them with simulated keys and drive commands.
 * Open starts a world and waits for its chunks; ReadCells reads the same world's blocks from its
 * save, so that routes can be planned without the live scene. FindRoute searches those cells with
 * the neighbor rule that a test passes in, and MoveTo, WalkTo or ClimbTo then carries the player
 * along the result. Movement goes through the real input and physics, so a route that exists on
 * paper still fails if the player gets stuck.
 */
namespace Tamberlyn.Game.Tests.UI.Lobby;

/// <summary>Plays the ready-made worlds of tools/TemplateMaker.</summary>
public class ShippedWorldTests : RealGameTest
{
    /// <summary>
    /// The order matters: ClimbTo uses a ladder's block state as an index into this array.
    /// </summary>
    static readonly Vector3Int[] Directions = [Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back, Vector3Int.Left];

    public ShippedWorldTests() => StartInLobby();

    [Fact]
    public void Every_world_starts_with_the_player_on_firm_ground()
    {
        Assert.NotEmpty(GameDataBase.Instance.worldsItemDataList);
        foreach (var product in GameDataBase.Instance.worldsItemDataList)
        {
            var info = product.worldInfo;
            Open(product.id);
            RunFrames(30);
            // The id stands on both sides so that a failure names the world.
            Assert.Equal((product.id, new Vector3Int(info.spawnX, info.spawnY, info.spawnZ), "true"), (product.id, PlayerCell, Read("grounded")));
            Drive("expect block ~ ~1 ~ = air\nexpect health = 20");
            LeaveWorld();
        }
    }

    [Fact]
    public void The_tutorial_island_has_a_level_clearing_animals_and_supplies()
    {
        Open(GameDataBase.Instance.worldsItemDataList[1].id);
        Assert.Equal(WorldMode.Survival, WorldEntity.Instance!.mode);
        Assert.True(GenerationSettings.Current!.version == GenerationSettings.LatestVersion, "New players get the land of an older version: run tools/TemplateMaker");
        // Checks 15 by 15 columns around the player: the layer below the feet must be solid, and
        // the four layers from the feet up must not be.
        for (var x = -7; x <= 7; x++)
            for (var z = -7; z <= 7; z++)
                for (var y = -1; y <= 3; y++)
                    Assert.True(IsSolid(BlockProvider.GetData(PlayerCell.X + x, PlayerCell.Y + y, PlayerCell.Z + z)) == y < 0, $"Not level at {x} {y} {z}");
        Drive("wait-for creature-distance sheep < 30\nexpect chest 143 77 133 = \"bread 3\"");
    }

    [Fact]
    public void The_parkour_course_can_be_finished_without_sprinting()
    {
        var cells = ReadCells(Open("rainbow_run"));
        var solid = cells.Where(static group => IsSolid(BlockDataBase.Get(group.Key))).SelectMany(static group => group).ToHashSet();
        // The goal is the course's pressure plate, and Single fails the test if the save holds
        // none or more than one. Each cell on the route is at most one jump away from the one
        // before.
        foreach (var cell in FindRoute(PlayerCell, cells[BlockDataBase.PressurePlateID].Single(), from => GetJumps(solid, from)))
            MoveTo(cell);
        RunUntil(static () => SceneObject.FindAll<FireworksHelper>().Count() == 2);

        // After a fall, a ladder leads from the water to a checkpoint.
        var ladder = cells[DriveArguments.FindBlock("stair").id].MinBy(static cell => cell.X);
        // The walk starts six cells before the ladder and ends one cell past it. Ending above 76
        // after a start at 73 shows that the player climbed out.
        WalkForward($"{ladder.X} 73 {ladder.Z - 6}", ladder.Z + 1);
        Drive("wait-for grounded = true\nexpect y > 76");
    }

    [Fact]
    public void The_bridges_of_the_sky_islands_lead_to_the_temple_without_a_jump()
    {
        Open("sky_islands");
        // The player holds forward along one line from z 98 to z 162. The jump key is fed only in
        // liquid, so a gap or a step in the bridges would show up as a wrong end position.
        WalkForward("128 98 98", 162);
        Assert.Equal(107, PlayerCell.Y);
        // Not to the bottom of the sea.
        Drive("key Escape\nclick object Stuck\nwait 1\nexpect grounded = true\nexpect y > 90");
    }

    /// <summary>The stops are relative to the world's center at ground level. A stop above the previous one is reached by the ladder at the previous one.</summary>
    [Theory]
    [InlineData("castle_town", "0 0 -20, 12 0 -25, 13 0 -25, 13 6 -26, 20 6 -27")]
    [InlineData("castle_town", "0 0 20, 5 0 23, 4 16 23, -5 16 13")]
    [InlineData("sunny_speedway", "-30 0 2, -13 0 -1, -13 5 0, -15 5 2")]
    [InlineData("desert_arena", "0 0 -32, 1 0 -15, 0 0 -5, -4 0 -18, -4 4 -19")]
    public void The_sights_can_be_reached_on_foot(string id, string stops)
    {
        // Turns the groups by block id inside out, into a block for each saved position, which
        // IsFree can look up.
        var cells = ReadCells(Open(id)).SelectMany(static group => group, static (group, cell) => (cell, group.Key)).ToDictionary(static pair => pair.cell, static pair => BlockDataBase.Get(pair.Key));
        var origin = new Vector3Int(128, PlayerCell.Y, 128);
        // A position missing from the save counts as free from the player's starting height up,
        // and as ground below it. A saved block is an obstacle when it is not passable, unless it
        // has no collider or a stair collider.
        bool IsFree(Vector3Int cell) => cells.TryGetValue(cell, out var block)
            ? block is not { passability: BlockPassability.NotPassable, collider: not (BlockCollider.None or BlockCollider.Stair) }
            : cell.Y >= origin.Y;
        foreach (var stop in stops.Split(", ").Select(static stop => Array.ConvertAll(stop.Split(' '), int.Parse)))
        {
            var goal = origin + new Vector3Int(stop[0], stop[1], stop[2]);
            // The walking search below stays on one layer, so a change of height has to happen
            // first, on the ladder where the previous stop ended.
            if (goal.Y > PlayerCell.Y)
                ClimbTo(goal);
            // A neighbor needs two free cells for the body and something that is not free
            // underneath, so the route never leads over an edge.
            foreach (var cell in FindRoute(PlayerCell, goal, from => Directions.Select(direction => from + direction)
                .Where(next => !BlockUtil.IsOutsideWorld(next) && IsFree(next) && IsFree(next + Vector3Int.Up) && !IsFree(next + Vector3Int.Down))))
                WalkTo(cell);
            // WalkTo lets go within a quarter of a cell, so the player gets time to come to rest
            // before the cell is compared.
            RunFrames(20);
            Assert.Equal(goal, PlayerCell);
        }
    }

    [Fact]
    public void The_exhibits_of_the_inventors_house_work()
    {
        Open("inventors_house");
        Drive("teleport 128 66 115");
        RunUntil(static () => SceneObject.FindAll<FireworksHelper>().Count() == 6);

        Drive("teleport 128 66 126");
        // Walks over the cells rather than teleporting onto them, so the blocks there meet a
        // moving player.
        for (var z = 127; z <= 130; z++)
            MoveTo(new(128, 66, z));
        Drive("wait-for block-state 128 66 128 = 0");

        Use(130, 132);
        Drive("wait-for block-state 131 66 136 = 240\nexpect block-state 131 66 142 = 240");
        Use(122, 132);
        RunUntil(static () => SceneObject.FindAll<ProjectileEntity>().Count() == 3);
        Use(134, 132);
        RunUntil(static () => SceneObject.FindAll<SpikesHelper>().Count() == 8);

        Use(130, 144);
        Drive("teleport 128 66 144");
        for (var z = 145; z <= 147; z++)
            MoveTo(new(128, 66, z));
        Drive("wait-for block-state 127 66 147 = 240");

        Use(140, 120);
        Drive("wait-for block 160 66 120 = air\nexpect block 140 66 128 = blockWhite");
    }

    static WorldProductData Open(string id)
    {
        var product = GameDataBase.Instance.worldsItemDataList.Single(product => product.id == id);
        Drive("click object Play\nwait 0.2");
        // Opens the preview directly with the product, so the test does not depend on where the
        // world stands in the list.
        SceneObject.FindFirst<WorldMenu>()!.ShowTemplatePreviewMenu(product);
        Drive("wait 0.3\nclick object Start\nwait-for world = ready\nwait-for loaded = true");
        // A ready world may still be drawing chunks; the tests start once the full radius is drawn
        // and the queue is idle.
        RunUntil(static () => WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork);
        return product;
    }

    /// <summary>
    /// Walks toward larger z from the start until the player's cell reaches endZ. The 1500 frames
    /// are a limit for a player who is stuck, and the final comparison then fails.
    /// </summary>
    static void WalkForward(string start, int endZ)
    {
        Drive($"teleport {start}");
        Local.ForceRotate(0, 0);
        for (var frame = 0; frame < 1500 && PlayerCell.Z < endZ; frame++)
        {
            WaitForChunks();
            Input.FeedKey(Key.W, true);
            // The jump key lifts a swimmer out of the water.
            Input.FeedKey(Key.Space, BlockProvider.GetData(PlayerCell.X, PlayerCell.Y, PlayerCell.Z) is { type: BlockType.Liquid });
            RunFrames();
        }
        Input.FeedKey(Key.W, false);
        Assert.Equal(endZ, PlayerCell.Z);
    }

    /// <summary>
    /// Groups the positions of the saved blocks by block id. The save comes from the product's own
    /// asset, or from its pack when there is none.
    /// </summary>
    static ILookup<int, Vector3Int> ReadCells(WorldProductData product) =>
        PairArray.Read((product.worldSaveSO?.ReadSave() ?? WorldMenu.LoadDat(product.packName)).blocks)
            .ToLookup(static cell => (int)cell.Value, static cell => BlockUtil.GetWorldPositionByIndex(cell.Index));

    /// <summary>The virtual clock outruns generation, so the player stands still until the chunks nearby are ready.</summary>
    static void WaitForChunks()
    {
        if (PlayerDriveCommands.IsGeneratedAround(PlayerCell))
            return;
        // The key is released first, or the player would keep walking toward ground that does not
        // exist yet. Callers feed the key again afterwards.
        Input.FeedKey(Key.W, false);
        RunUntil(static () => PlayerDriveCommands.IsGeneratedAround(PlayerCell));
    }

    /// <summary>
    /// Yaw is measured from the z axis toward the x axis: (0, 0, 1) gives 0 degrees and (1, 0, 0)
    /// gives 90. Height is ignored.
    /// </summary>
    static void Face(Vector3 direction) => Local.ForceRotate(MathF.Atan2(direction.X, direction.Z) / Angles.ToRadians, 0);

    /// <summary>Holds the forward key until the condition is met.</summary>
    static void MoveUntil(Func<Vector3> getDirection, Func<bool> isDone)
    {
        // The condition is tested before the first key press, so a player who is already there
        // does not move. The direction is asked for anew in each frame, which corrects any drift.
        for (var frame = 0; !isDone(); frame++)
        {
            Assert.True(frame < 900, $"Stuck at {Player.Transform.Position}");
            WaitForChunks();
            Face(getDirection());
            Input.FeedKey(Key.W, true);
            RunFrames();
        }
        Input.FeedKey(Key.W, false);
    }

    static void WalkTo(Vector3Int cell)
    {
        Vector3 GetOffset() => (cell - Player.Transform.Position) with { Y = 0 };
        MoveUntil(GetOffset, () => GetOffset().Length() < 0.25f);
    }

    /// <summary>Climbs the ladder in the player's cell, and steps off onto a cell next to its top.</summary>
    static void ClimbTo(Vector3Int landing)
    {
        // The state is read before the climb, while the player is still in the ladder's cell. The
        // player then pushes against the opposite of that direction: state 1 means Right, so the
        // push goes left.
        var side = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(PlayerCell.X, PlayerCell.Y, PlayerCell.Z).State;
        // Height alone is not enough, since a player still hanging on the ladder can already be in
        // the landing's layer; being grounded shows that the climb is over.
        MoveUntil(() => -(Vector3)Directions[side], () => PlayerCell.Y >= landing.Y && Player.stateData.isGrounded);
        WalkTo(landing);
        RunFrames(20);
    }

    /// <summary>
    /// Stands the player one cell before the block at height 66 and hands the interaction a made-up
    /// hit, so no aiming is involved.
    /// </summary>
    static void Use(int x, int z)
    {
        Drive($"teleport {x} 66 {z - 1}");
        Local.Actions.InteractBlock(new HitInfo().WithBlock(new Vector3Int(x, 66, z)));
    }

    static bool IsSolid(BlockData? block) => block is { passability: BlockPassability.NotPassable, collider: BlockCollider.Block };

    /// <summary>The cells reached by a step, a level jump across two cells, or a jump one layer up across one cell.</summary>
    static IEnumerable<Vector3Int> GetJumps(HashSet<Vector3Int> solid, Vector3Int cell)
    {
        bool HasHeadroom(Vector3Int cell) => !solid.Contains(cell) && !solid.Contains(cell + Vector3Int.Up);
        // Length counts cells from center to center, so (3, 0) crosses two cells and (2, 1)
        // crosses one while rising a layer.
        foreach (var direction in Directions)
            foreach (var (length, rise) in ((int, int)[])[(1, 0), (2, 0), (3, 0), (2, 1)])
            {
                var next = cell + direction * length + Vector3Int.Up * rise;
                // The cells crossed need headroom and no floor, as a floor there would make them
                // plain steps. For length 1 the range is empty and the check passes.
                var isClear = Enumerable.Range(1, length - 1).All(i => HasHeadroom(cell + direction * i) && !solid.Contains(cell + direction * i + Vector3Int.Down));
                if (isClear && HasHeadroom(next) && solid.Contains(next + Vector3Int.Down))
                    yield return next;
            }
    }

    /// <summary>A breadth-first search.</summary>
    static Stack<Vector3Int> FindRoute(Vector3Int start, Vector3Int goal, Func<Vector3Int, IEnumerable<Vector3Int>> getNeighbors)
    {
        // The start is its own predecessor, which marks it as visited; TryAdd below then refuses
        // cells already found, so the first and shortest way to each cell is kept.
        var previous = new Dictionary<Vector3Int, Vector3Int> { [start] = start };
        for (var queue = new Queue<Vector3Int>([start]); !previous.ContainsKey(goal) && queue.TryDequeue(out var cell);)
            foreach (var next in getNeighbors(cell))
                if (previous.TryAdd(next, cell))
                    queue.Enqueue(next);
        Assert.True(previous.ContainsKey(goal), $"There is no route from {start} to {goal}");
        var route = new Stack<Vector3Int>();
        // Walks back from the goal, so the stack yields the first step first. The start itself is
        // left out, and the route is empty when the goal is the start.
        for (var cell = goal; cell != start; cell = previous[cell])
            route.Push(cell);
        return route;
    }

    /// <summary>Walks or jumps to a cell with the keyboard.</summary>
    static void MoveTo(Vector3Int target)
    {
        WaitForChunks();
        var start = PlayerCell;
        var offset = ((Vector3)target - Player.Transform.Position) with { Y = 0 };
        var direction = Vector3.Normalize(offset);
        // A step has length 1, while the jumps have 2, 3 or about 2.24 (two across and one up), so
        // 1.5 separates them.
        var isJump = Vector3.Distance(start, target) > 1.5f;
        Face(offset);
        Input.FeedKey(Key.W, true);
        // Measures what is left along the original direction and stops at 0.4 of a cell, leaving
        // the momentum to carry the player on. The final comparison catches a target that was
        // missed.
        for (var frame = 0; frame < 120 && Vector3.Dot(target - Player.Transform.Position, direction) > 0.4f; frame++)
        {
            // Space is held only from 0.2 to 0.9 of a cell past the start, so the jump begins near
            // the edge and is not repeated on landing.
            Input.FeedKey(Key.Space, isJump && Vector3.Dot(Player.Transform.Position - start, direction) is > 0.2f and < 0.9f);
            RunFrames();
        }
        Input.FeedKey(Key.Space, false);
        Input.FeedKey(Key.W, false);
        RunFrames(isJump ? 20 : 8);
        Assert.Equal(target, PlayerCell);
    }
}
