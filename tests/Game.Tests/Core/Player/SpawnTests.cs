/*
 * Checks where a body ends up, and in what state, after it spawns, dies, teleports, gets buried or
 * leaves the world and returns. A test enters a world, records a cell or height, changes blocks or
 * the position by a Drive script or a direct call, and compares the outcome with the record.
 * AssertOnFirmGround is the shared wait between the change and the comparison. Local, Player,
 * State and PlayerCell describe the current session, so values that must survive LeaveWorld are
 * copied into locals first.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game.Tests.Core.Player;

public class SpawnTests : SurvivalTest
{
    /// <summary>
    /// The cases come from the enum itself, so a new biome is tested without a change here.
    /// </summary>
    public static TheoryData<WorldBiome> Biomes => [.. Enum.GetValues<WorldBiome>()];

    static void AssertOnFirmGround()
    {
        // After a teleport, the player floats above its destination until the workers have generated the ground.
        RunUntil(static () => Local.controller.Enabled && !Local.NeedTeleport);
        // Full health is part of the check, so a test that leaves the player hurt can't call this
        // helper.
        Drive("wait 0.5\nwait-for grounded = true\nexpect health = 20\nexpect move-state = Walk");
        // Being grounded doesn't rule out that the body also overlaps a block beside or above it,
        // hence the separate test.
        Assert.False(BodyPlacement.OverlapsBlocks(Player.Transform.Position, Local.controller.size));
    }

    /// <summary>
    /// Joins the slots in a fixed order, so two results are equal only if each stack is also in the
    /// same place as before.
    /// </summary>
    static string DescribeContainers() =>
        string.Join(' ', Local.QuickBar.Save().Concat(Local.Inventory.Save()).Concat(Local.Equipment.Save()).Select(static slot => slot.AsULong()));

    [Theory]
    [MemberData(nameof(Biomes))]
    public void A_new_player_stands_on_firm_ground_and_respawns_on_the_surface(WorldBiome biome)
    {
        EnterSurvival($"seed=7 size=small biome={biome} mode=Survival animals=false");
        AssertOnFirmGround();
        Assert.False(Read("block ~ ~ ~") is "water" or "lava");

        // A seeded generator makes the choice of the respawn point repeatable. It is static, so
        // the shared one is put back after the respawn for the tests that follow.
        RespawnPointFinder.Generator = new Random(1);
        Drive("console \"suicide\"\nwait 1.5\nrespawn\nwait-for dead = false");
        RunUntil(static () => Local.controller.Enabled && !Local.NeedTeleport);
        Drive("wait 2");
        RespawnPointFinder.Generator = Random.Shared;
        // The column may be a pond in a chunk that is otherwise dry.
        Assert.True(State.isGrounded || State.isSwim);
        Assert.False(BodyPlacement.OverlapsBlocks(Player.Transform.Position, Local.controller.size));
    }

    [Theory]
    [InlineData("Survival", true)]
    [InlineData("Battle", false)]
    public void Friends_start_at_the_worlds_best_position_and_opponents_each_in_a_column_of_their_own(string mode, bool isShared)
    {
        EnterSurvival($"{FlatWorld} mode={mode}");
        var (start, position) = (SpawnPointFinder.Find().Position, Player.Transform.Position);

        // The height is set to zero, so only the horizontal offset counts. In Survival it has to
        // be below one block, in Battle at least one.
        Assert.Equal(isShared, (start - position) with { Y = 0 } is var offset && offset.Length() < 1);
        Assert.InRange(position.X, 64, WorldConstants.WorldBlockSizeX - 64);
        Assert.InRange(position.Z, 64, WorldConstants.WorldBlockSizeZ - 64);
    }

    /// <summary>
    /// One block in the body's cell pushes it to x - 1. If that side is filled two high, it goes to
    /// x + 1. If all sides are filled from 0 to 2, the first free height is 3.
    /// </summary>
    [Theory]
    [InlineData("set-block ~ ~ ~ stone", -1, 0)]
    [InlineData("fill ~-1 ~ ~ ~ ~1 ~ stone", 1, 0)]
    [InlineData("fill ~-1 ~ ~-1 ~1 ~2 ~1 stone", 0, 3)]
    public void A_buried_body_moves_sideways_first_and_then_up(string blocks, int x, int y)
    {
        EnterSurvival();
        var cell = PlayerCell;
        Drive(blocks);
        AssertOnFirmGround();
        Assert.Equal(cell + new Vector3Int(x, y, 0), PlayerCell);
    }

    /// <summary>Each layer could lift the body a little, also while it is on its way out of the last one.</summary>
    [Fact]
    public void No_heap_of_blocks_lifts_a_body_higher_than_it_may_escape()
    {
        EnterSurvival();
        var (cell, start) = (PlayerCell, Player.Transform.Position);
        // Frames run only after even layers, so from layer 1 on two layers arrive before the body
        // can react. All 30 together may move it by no more than 5 blocks.
        for (var y = 0; y < 30; y++)
        {
            foreach (var block in new CellBox(cell + new Vector3Int(-2, y, -2), cell + new Vector3Int(2, y, 2)))
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(block, 0, (ushort)BlockDataBase.Instance.stone.id);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
            if (y % 2 == 0)
                RunFrames();
        }
        AssertOnFirmGround();
        Assert.InRange(Vector3.Distance(Player.Transform.Position, start), 0, 5);
    }

    /// <summary>Otherwise a stranger could carry somebody up and let them fall.</summary>
    [Fact]
    public void No_blocks_lift_a_body_on_and_on_that_moves_to_the_side_on_top_of_them()
    {
        EnterSurvival();
        var (center, start) = (PlayerCell, Player.Transform.Position);
        // Each layer is put at the current height of the feet, but around the first column. The
        // steps of 3 blocks there and back stay on its radius of 4. If a step aside started the
        // limit afresh, twelve layers could add up to far more than 5 blocks.
        for (var i = 0; i < 12; i++)
        {
            foreach (var block in new CellBox(center with { Y = PlayerCell.Y } - new Vector3Int(4, 0, 4), center with { Y = PlayerCell.Y } + new Vector3Int(4, 0, 4)))
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(block, 0, (ushort)BlockDataBase.Instance.stone.id);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
            RunFrames(10);
            Drive(i % 2 == 0 ? "teleport ~3 ~ ~" : "teleport ~-3 ~ ~");
            RunFrames(10);
        }
        Assert.InRange(Player.Transform.Position.Y - start.Y, 0, 5);
    }

    /// <summary>The stone that water has made of lava, for example. Without it, the lava beside it would flow back.</summary>
    [Fact]
    public void Whoever_has_walked_on_is_moved_out_of_new_blocks_again_instead_of_removing_them()
    {
        EnterSurvival();
        for (var i = 0; i < 3; i++)
        {
            var cell = PlayerCell;
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, 0, (ushort)BlockDataBase.Instance.stone.id);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
            AssertOnFirmGround();
            // The body could also have been freed by deleting the stone, so the block is read
            // back.
            Assert.Equal(BlockDataBase.Instance.stone.id, BlockProvider.Get(cell));
            // The next round starts 6 blocks further on, which shows that an earlier escape
            // doesn't use up the later ones.
            Drive("teleport ~6 ~ ~\nwait 1\nwait-for grounded = true");
        }
    }

    [Fact]
    public void A_short_teleport_out_of_blocks_is_not_taken_back()
    {
        EnterSurvival();
        var cell = PlayerCell;
        Drive("fill ~-1 ~ ~-1 ~1 ~2 ~1 stone");
        // The player moves while still buried. The escape from the first cell must neither drag
        // the body back nor shift it from the new one.
        Local.FixY(cell + new Vector3Int(5, 0, 0));
        AssertOnFirmGround();
        Assert.Equal(cell + new Vector3Int(5, 0, 0), PlayerCell);
    }

    /// <summary>
    /// The coordinates belong to trees that these seeds produce, so a change to the world
    /// generation needs new ones.
    /// </summary>
    [Theory]
    [InlineData(5, 151, 72, 247), InlineData(6, 192, 93, 178), InlineData(7, 0, 64, 180)]
    public void A_body_gets_out_of_a_tree_that_is_generated_around_it(int seed, int x, int y, int z)
    {
        EnterSurvival($"seed={seed} size=small biome=Taiga mode=Survival animals=false");
        Local.FixY(new Vector3(x, y, z));
        RunUntil(static () => Local.controller.Enabled && !Local.NeedTeleport);
        Drive("wait 2");
        // Tests the arrival point, not the player. Without a tree there, the next assertion would
        // pass without proving anything.
        Assert.True(BodyPlacement.OverlapsBlocks(new(x, y, z), Local.controller.size), "There is no tree");
        Assert.False(BodyPlacement.OverlapsBlocks(Player.Transform.Position, Local.controller.size));
    }

    [Fact]
    public void A_respawn_keeps_away_from_hostile_creatures_and_lands_on_the_surface()
    {
        EnterSurvival();
        var origin = PlayerCell;
        var enemy = CreatureData.CreateCreature(CreatureDataBase.Find("wolf")!.id, origin + Vector3Int.Down, 0)!;
        enemy.chunk!.AddCreature(enemy);
        // The wolf stands next to the origin, and for each of 200 days the point has to be at
        // least two chunks away from there.
        Assert.All(Enumerable.Range(0, 200), day => Assert.True(GetDistance(day) >= 2));
        // Somebody could have them sit wherever there is land.
        enemy.SetOwner(Player);
        // With an owner the wolf no longer keeps respawns away, so some of the same days now lead
        // to a neighbouring chunk.
        Assert.Contains(Enumerable.Range(0, 200), day => GetDistance(day) == 1);

        // Returns the larger of the two horizontal distances in chunks of 16 blocks. From x = 120
        // to x = 130 it is 8 - 7 = 1, although only 10 blocks lie between. It also checks that the
        // point is at the origin's height.
        int GetDistance(int day)
        {
            var cell = Vector3Int.CellOf(new RespawnPointFinder().Find(origin, day)!.Value);
            Assert.Equal(origin.Y, cell.Y);
            return Math.Max(Math.Abs(cell.X / 16 - origin.X / 16), Math.Abs(cell.Z / 16 - origin.Z / 16));
        }
    }

    [Fact]
    public void Whoever_floods_the_place_where_the_dead_of_the_day_come_back_kills_nobody()
    {
        EnterSurvival();
        var trap = FindChunk();
        // Fills the chosen chunk's whole area with lava, two cells high from the height of the
        // feet. The day stays the same, so only the lava can make the second search end elsewhere.
        foreach (var offset in CellBox.OfSize(new(16, 2, 16)))
            WorldEntity.Instance!.Edits.blocks[BlockUtil.GetIndexByWorldPosition(trap with { Y = PlayerCell.Y } + offset)] = BlockDataBase.LavaID;
        Assert.NotEqual(trap, FindChunk());

        static Vector3Int FindChunk()
        {
            var cell = Vector3Int.CellOf(new RespawnPointFinder().Find(PlayerCell, day: 1)!.Value);
            // Integer division rounds down to the corner of the chunk, for example 37 / 16 * 16 =
            // 32.
            return new(cell.X / 16 * 16, 0, cell.Z / 16 * 16);
        }
    }

    [Fact]
    public void Friends_who_die_side_by_side_come_back_close_together()
    {
        EnterSurvival();
        // Both cells are in the same chunk column, as 120, 122 and 124 all give 7 when divided by
        // 16.
        var (first, second) = (new Vector3Int(120, PlayerCell.Y, 120), new Vector3Int(124, PlayerCell.Y, 122));
        for (var day = 0; day < 20; day++)
            Assert.InRange(Vector3.Distance(new RespawnPointFinder().Find(first, day)!.Value, new RespawnPointFinder().Find(second, day)!.Value), 0, 22);
    }

    [Fact]
    public void A_stuck_player_gets_out_through_the_pause_menu()
    {
        EnterSurvival();
        var surface = PlayerCell.Y;
        // AssertOnFirmGround expects a health of 20 later, so the way out through the menu has to
        // restore it as well.
        State.health = 3;
        // The player is put at the bottom of a shaft one block wide and six deep.
        Drive("fill ~ ~-6 ~ ~ ~-1 ~ air\nteleport ~ ~-6 ~\nkey Escape\nclick object Stuck\nwait 1");
        AssertOnFirmGround();
        Assert.Equal(surface, PlayerCell.Y);
    }

    [Fact]
    public void A_stuck_player_gets_to_the_nearest_open_ground_and_not_onto_a_roof_or_into_a_pit()
    {
        EnterSurvival();
        Drive("teleport 100 ~ 100");
        var start = PlayerCell;
        // Under a roof, with a dry moat around it that nobody can climb out of.
        Drive("""
            fill ~-4 ~4 ~-4 ~4 ~4 ~4 plankOak
            fill ~5 ~-4 ~-5 ~5 ~-1 ~5 air
            fill ~-5 ~-4 ~-5 ~-5 ~-1 ~5 air
            fill ~-5 ~-4 ~5 ~5 ~-1 ~5 air
            fill ~-5 ~-4 ~-5 ~5 ~-1 ~-5 air
            key Escape
            click object Stuck
            wait 1
            """);
        AssertOnFirmGround();
        Assert.Equal(start.Y, PlayerCell.Y);
        // The roof reaches 4 blocks to each side and the moat, four deep, is the ring at 5. The
        // nearest open ground is therefore at 6.
        Assert.Equal(6, Math.Max(Math.Abs(PlayerCell.X - start.X), Math.Abs(PlayerCell.Z - start.Z)));
    }

    [Fact]
    public void A_stuck_player_on_built_up_land_does_not_get_into_a_hall_below_it()
    {
        EnterSurvival();
        var top = PlayerCell + Vector3Int.Up * 12;
        // The mound is 12 blocks high and its hall takes up heights 0 to 9, which leaves a ceiling
        // of two layers. The hall floor would be free ground too, but 12 blocks lower.
        Drive($"fill ~-8 ~ ~-8 ~8 ~11 ~8 dirt\nfill ~-5 ~ ~-5 ~5 ~9 ~5 air\nteleport {top.X} {top.Y} {top.Z}\nkey Escape\nclick object Stuck\nwait 1");
        AssertOnFirmGround();
        Assert.Equal(top.Y, PlayerCell.Y);
    }

    [Fact]
    public void A_failed_spawn_returns_to_the_lobby()
    {
        StartInLobby();
        // The replacement has a network object but no player component, so the spawn fails. The
        // registration is shared, which is why the real template is registered again even if the
        // test fails.
        Template.Register(PlayerTemplate.Path, static () => new SceneObject("Broken").Add<Session.NetworkObject>().SceneObject);
        LogGuard.Expect("Cant find");
        LogGuard.Expect("could not be spawned");
        try
        {
            WorldOptions.Parse(SurvivalWorld).Open();
            // The test starts in the lobby, so waiting for that scene at once would succeed before
            // the world has opened.
            RunUntil(static () => WorldEntity.Instance is not null);
            Drive($"wait-for scene {SceneUtil.LobbyScene}");
        }
        finally
        {
            PlayerTemplate.Register();
        }
    }

    [Fact]
    public void Whoever_arrives_high_above_the_land_gets_down_unhurt_once()
    {
        EnterSurvival();
        var top = PlayerCell + Vector3Int.Up * 40;
        Drive("fill ~ ~ ~ ~ ~39 ~ stone");
        Local.FixY(top);
        // Being grounded is also true on top of the pillar. The wait for y < 70 makes sure that
        // the fall has happened before the landing is awaited.
        const string StepDown = "wait-for grounded = true\nkey W 1\nwait-for y < 70\nwait-for grounded = true\nwait 1";
        // The same fall is made twice. The first, after the arrival, costs no health, while the
        // second, after an ordinary teleport to the top, has to.
        Drive($"{StepDown}\nexpect health = 20\nteleport ~ 66 ~20\nwait 0.5\nteleport {top.X} {top.Y} {top.Z}\n{StepDown}\nexpect health < 20");
    }

    /// <summary>Whoever is looked for may hover there.</summary>
    [Fact]
    public void A_teleport_into_the_air_ends_unhurt()
    {
        EnterSurvival();
        // Waiting for y > 90 first keeps the ground before the teleport from counting as the
        // landing.
        Drive("console \"tp 100,100,100\"\nwait-for y > 90\nwait-for grounded = true\nwait 1\nexpect health = 20");
    }

    [Fact]
    public void Whoever_arrives_in_a_flooded_hole_gets_out_before_drowning()
    {
        EnterSurvival();
        var surface = PlayerCell.Y;
        // The water fills heights -6 to -3. The ground at -2 and -1 is left as it is and covers
        // it.
        Drive("fill ~20 ~-6 ~ ~20 ~-3 ~ water");
        Local.FixY(PlayerCell + new Vector3Int(20, -6, 0));
        // The first wait proves that the player was down there. Cells are centred on whole
        // numbers, so feet standing on the surface are half a block below its cell number.
        Drive($"wait-for y < {surface - 3}\nwait-for y = {surface - 0.5f} within 1");
        AssertOnFirmGround();
    }

    [Fact]
    public void A_portal_leads_to_another_one()
    {
        EnterSurvival();
        var exit = PlayerCell.X + 24;
        // The portal under the player is set last, when the other one already exists as its exit.
        Drive($"set-block ~24 ~ ~ portal\nset-block ~ ~ ~ portal\nwait-for x = {exit} within 4");
        AssertOnFirmGround();
    }

    [Fact]
    public void Who_keeps_walking_after_a_portal_is_not_sent_back_at_once()
    {
        EnterSurvival();
        var exit = PlayerCell.X + 24;
        // The only room to arrive is before the portal, facing it.
        Drive("fill ~23 ~ ~-1 ~25 ~2 ~1 stone\nfill ~24 ~ ~-1 ~24 ~1 ~ air\nset-block ~24 ~ ~ portal\nset-block ~ ~ ~ portal");
        // One second of walking leads through the exit portal and must not change x. Only after
        // walking on for longer is the player taken back by 24 blocks.
        Drive($"wait-for x = {exit} within 1\nkey W 1\nexpect x = {exit} within 1\nkey W 5\nwait-for x = {exit - 24} within 4");
    }

    [Fact]
    public void A_saved_player_comes_back_with_everything()
    {
        EnterSurvival();
        Drive("give glassBlue 9\nteleport ~3 ~ ~5\nconsole \"add_exp 150\"");
        // Wear and enchantment differ from those of a new item, so losing either would show in the
        // description of the containers.
        Local.Equipment.Update(new SlotItem { baseData = CreateSlot("cuirassIron").baseData, count = 1, durability = 17, enchantment = 2 }, 2);
        Local.AddEffect(PotionType.Defence, 100, 120, 15);
        Local.ForceRotate(70, -20);
        (State.health, State.hunger, State.thirst) = (7, 20, 60);
        var (containers, cell) = (DescribeContainers(), PlayerCell);
        LeaveWorld();

        EnterSurvival();
        Assert.Equal((containers, cell), (DescribeContainers(), PlayerCell));
        // The armour of 26 includes the enchantment of 2 and the 15 given to the defence effect,
        // so both have to be applied again after loading.
        Assert.Equal((7, 150, 3, 9 + 2 + 15), (State.health, State.exp, Player.GetLevel(), State.armor));
        // Game time passes while the workers load the world.
        Assert.InRange(State.hunger, 10, 20);
        Assert.InRange(State.thirst, 50, 60);
        var save = Local.GenerateSaveData();
        Assert.Equal((70, -20), (save.rotationX, save.rotationY));
        // The effect had 100 of 120 left. Its remaining time may run down, but the maximum has to
        // come back unchanged.
        Assert.Contains(save.potionEffects!, static effect => effect is { potionType: PotionType.Defence, remainingTime: > 0 and < 100, maximumTime: > 119.9f });
    }

    [Fact]
    public void A_player_who_left_dead_returns_dead_of_the_same_cause_without_new_drops()
    {
        EnterSurvival();
        // Even a killer of the same name is no accident.
        var killer = Player.Nickname;
        // Both are taken before the damage, because the death empties the containers. The stack
        // count is then the number of drops expected in the second session.
        var (stackCount, message) = (Local.CarriedStacks.Count(), ForeignText.RemoveMarks(PlayerEntity.FormDeathMessage(Player.Nickname, killer, PlayerEntity.DeathCause.Murder)));
        Player.TakeDamagePlayerLPC(killer, 99, 0, 0, isIgnoreArmor: true, damagerSource: PlayerEntity.DamagerSource.Creature);
        Drive($"expect dead = true\nwait-for chat = \"{message}\"\nkey Escape\nwait-for object Leave");
        LeaveWorld();
        EnterSurvival();
        Drive($"expect dead = true\nexpect \"{message}\"\nexpect drops = {stackCount}\nrespawn\nwait-for dead = false\nexpect held = none");
        // The cause is shown again on return, but the death must not be announced in the chat a
        // second time.
        Assert.DoesNotContain(Player.Nickname, Read("chat-log"));
    }

    [Fact]
    public void A_thrown_stack_leaves_the_hand_and_can_be_picked_up()
    {
        EnterSurvival();
        // The stack lands ahead of the player, so a short walk forward is enough to collect all 9
        // again.
        Drive("teleport ~ ~ ~\ngive stone 9\nkey G\nwait-for drops = 1\nexpect held = none\nkey W 0.4\nwait-for drops = 0\nexpect held = \"stone 9\"");
    }

    [Fact]
    public void A_record_without_containers_keeps_the_stored_ones_and_one_without_an_id_is_dropped()
    {
        EnterSurvival();
        var (world, full) = (WorldEntity.Instance!, Local.GenerateSaveData());
        world.AddPlayerSave(full);
        // This record has the same id but no containers. Its health replaces the stored value,
        // while the quick bar and inventory of the first record stay.
        world.AddPlayerSave(new PlayerSave { id = full.id, health = 3 });
        world.AddPlayerSave(new PlayerSave());
        var stored = Assert.Single(world.playerSaveDictionary).Value;
        Assert.Equal((3, full.quickbar, full.inventory), (stored.health, stored.quickbar, stored.inventory));
    }
}
