/*
 * Lets creatures live for simulated seconds or minutes and checks where they go, where they appear
 * and come back, and what a save keeps of them. Most cases enter a world, note the player's cell
 * as the reference for all other places, and carve pools, caves or rooms relative to it. Where the
 * view distance matters, it is set before the world is entered. Long frames, such as 1/15 or 0.25
 * seconds, make much game time pass in few steps. Distance to the player is the usual switch:
 * teleporting away and back hides, removes or recalls creatures.
 */
using static Tamberlyn.Game.Creature;
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Creatures;

/// <summary>What creatures do when nobody disturbs them.</summary>
public class CreatureLifeTests : RealGameTest
{
    /// <summary>
    /// Saves refer to kinds by these numbers. If one moved, creatures in existing worlds would turn
    /// into another kind.
    /// </summary>
    [Theory]
    [InlineData("bat", 0)]
    [InlineData("pig", 29)]
    [InlineData("dog", 50)]
    [InlineData("diplodocus", 52)]
    [InlineData("triceratops", 55)]
    [InlineData("RedDragon", 56)]
    [InlineData("BlackDragon", 67)]
    [InlineData("WhiteUnicorn", 75)]
    public void Saved_ids_keep_their_kinds(string kind, int id) => Assert.Equal(kind, CreatureDataBase.Get(id)!.Name);

    [Fact]
    public void Every_kind_lives_for_minutes_in_its_element()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld("seed=3 size=small biome=MixedForest animals=false");
        var home = PlayerCell;
        // A stone basin from 9 blocks below the player up to the player's level, filled with
        // water, with free air above. The fish start at its center, 12 blocks off on both axes and
        // 4 down.
        Drive("fill ~4 ~-9 ~4 ~20 ~ ~20 stone\nfill ~5 ~-8 ~5 ~19 ~ ~19 water 15\nfill ~4 ~1 ~4 ~20 ~12 ~20 air");
        // The fixed seed draws the same starting places in each run.
        var random = new Random(1);
        var all = CreatureDataBase.All.Select(data => Spawn(data.Name, data.creatureType == CreatureData.CreatureType.Fish ? home + new Vector3Int(12, -4, 12) : FindLand())).ToList();
        var traveled = all.ToDictionary(static creature => creature, static _ => 0f);
        var inBlocks = all.ToDictionary(static creature => creature, static _ => 0);
        HashSet<Creature> flew = [];
        List<string> errors = [];

        for (var second = 0; second < 150; second++)
        {
            // ConvertAll copies the positions at once. A lazy query would read them after the
            // frames have run, and every distance would be 0.
            var before = all.ConvertAll(static creature => creature.Position);
            RunFrames(15, 1 / 15.0);
            foreach (var (creature, start) in all.Zip(before))
            {
                traveled[creature] += Vector3.Distance(start, creature.Position);
                // Counts seconds in a row and starts again at 0 once the creature is free. A short
                // overlap is tolerated, and the third second is an error.
                inBlocks[creature] = creature.IsInsideBlocks() ? inBlocks[creature] + 1 : 0;
                if (creature.moveState == MoveState.Fly && creature.GetCurrentHeight() >= 2)
                    flew.Add(creature);
                // Being inactive is an error only while somebody observes the chunk. Fish have to
                // be in the water or just above it, and every creature must be listed in the chunk
                // that it refers to.
                if (inBlocks[creature] > 2 || !creature.isActive && creature.chunk!.observersCount > 0 || creature.IsFish && !creature.IsInWater && !creature.IsAboveWater
                    || BlockUtil.IsOutsideWorld(creature.Cell) || creature.Position.Y < 1 || !creature.chunk!.creatures.Contains(creature))
                    errors.Add($"{creature.CreatureData.Name} at {creature.Position} in {creature.visibleState} after {second} s");
            }
        }

        Assert.Empty(errors);
        // The sum of the steps from second to second, not the distance from the start, so an
        // animal that circles counts as moving.
        Assert.Empty(all.Where(creature => traveled[creature] < 5).Select(static creature => $"{creature.CreatureData.Name} at {creature.Position}"));
        Assert.True(flew.Count >= all.Count(static creature => creature.IsBird) - 2, $"only {flew.Count} birds flew; one under a tree may not");

        Vector3Int FindLand()
        {
            while (true)
            {
                var (x, z) = (home.X + random.Next(-20, 2), home.Z + random.Next(-20, 20));
                // The cell on top of the terrain, if it is no water and has 12 free cells upwards,
                // so that large kinds fit. X ends at 1 block beyond the player, short of the
                // basin, which begins at 4.
                if (new Vector3Int(x, PerlinNoise.GetHeightMap(x, z) + 1, z) is var cell && !Agent.IsWater(cell) && Enumerable.Range(0, 12).All(y => !MovePhysics.IsBlocked(cell + Vector3Int.Up * y)))
                    return cell;
            }
        }
    }

    [Fact]
    public void Predators_stay_off_the_surface_on_the_first_day_and_arrive_while_the_player_is_away()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld("seed=7 size=small biome=Hell type=Flat");
        var home = PlayerCell;
        // A function, because the creatures have to be looked up again at each call. Those more
        // than 2 blocks below the player don't count as being on the surface, and birds are left
        // out.
        var findPredators = () => CreatureSystem.AllActiveCreatures.Where(creature => creature.IsDangerous() && !creature.IsBird && creature.Position.Y >= home.Y - 2);
        // Without this, a world with no animals at all would pass the next check.
        Assert.NotEmpty(CreatureSystem.AllActiveCreatures);
        Assert.Empty(findPredators());

        LightDayNight.Instance!.daysPassed = 1;
        var homeChunk = ChunkProvider.Get(home.X, home.Y, home.Z)!;
        // Half of 256 blocks away, wrapped into the range: 200 would become 72.
        Drive($"teleport {(home.X + 128) % 256} {home.Y} {home.Z}");
        // The player may return only after the chunk has been hidden, since the predators are to
        // arrive during the absence.
        RunUntil(() => homeChunk.isWasPreviouslyHidden);
        Drive($"teleport {home.X} {home.Y} {home.Z}");
        RunUntil(() => findPredators().Any());
    }

    [Fact]
    public void A_distant_bird_flies_on_and_a_distant_cow_falls_to_the_ground()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld();
        // Cells are centered on whole numbers, so the floor is half a block below the player's
        // cell.
        var ground = PlayerCell.Y - 0.5f;
        // Beyond full updates, but well inside the chunks that are shown.
        var (eagle, cow) = (Spawn("eagle", PlayerCell + new Vector3Int(0, 12, -52)), Spawn("cow", PlayerCell + new Vector3Int(52, 12, 0)));
        eagle.ChangeState(CreatureSystem.flightState);
        var start = eagle.Position;
        // Three seconds, in which the cow has to fall 12 blocks although it gets only the reduced
        // updates that its mode names.
        RunFrames(90, 1 / 30.0);
        Assert.Equal((ground, Agent.SpecialUpdateMode.RenderRotationGravity), (cow.Position.Y, cow.specialUpdateMode));
        // It may climb or circle first.
        RunUntil(() => eagle.GetHorizontalDistance(start) > 2);
    }

    [Fact]
    public void An_animal_that_was_hunted_on_an_island_comes_back_on_it()
    {
        StartInLobby();
        Drive("click object Play\nclick object Template_birch_island\nclick object Start\nwait-for loaded = true\nwait-for creature-distance sheep < 30");
        var sheep = CreatureSystem.AllActiveCreatures.First(static creature => creature.CreatureData.Name == "sheep");
        // Some have wandered onto a spit, from which hardly any direction leads over land.
        sheep.Position = PlayerCell;
        // A hundred draws, because a single one could land on a good place by chance.
        var cells = Enumerable.Range(0, 100).Select(_ => sheep.RespawnInRadius(64)).ToList();
        // The island is ready-made, and the sea around it is not. Its houses and trees are no place for a sheep.
        Assert.All(cells, static cell => Assert.Equal(InventoryCategory.Natural, BlockDataBase.Get(WorldEntity.Instance!.Edits.GetRecordedChange(cell + Vector3Int.Down)!.Value.Block)!.category));
        Assert.All(cells, static cell => Assert.NotEqual(BlockPassability.NotPassable, BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell))?.passability));
        Assert.All(cells, cell => Assert.True(sheep.GetHorizontalDistance(cell) > 12));
    }

    [Fact]
    public void Nobody_drives_wild_beasts_to_others_by_killing_them()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld();
        var wolf = Spawn("wolf", PlayerCell + new Vector3Int(52, 0, 0));
        // The wolf lives 52 blocks from the player. With a radius of 64 it could come back right
        // beside them, but no draw may be nearer than 45.
        Assert.All(Enumerable.Range(0, 100), _ => Assert.True(Vector3.Distance(wolf.RespawnInRadius(64), Player.Transform.Position) > 45));

        // Nor over the edge of the world.
        var home = wolf.Cell;
        wolf.Position = home with { X = 5 };
        // From 5 the radius reaches up to 69. A place beyond 0 would come out on the far side of
        // the world, with a much larger X.
        Assert.All(Enumerable.Range(0, 100), _ => Assert.InRange(wolf.RespawnInRadius(64).X, 0, 5 + 64));
        wolf.Position = home;

        // Nor, step by step, to where somebody lives who is away.
        wolf.Respawn();
        var den = wolf.Cell;
        // Now only 20 blocks from the player, where it must not look for a new place. It goes back
        // to the den that the last respawn gave it.
        wolf.Position = PlayerCell + new Vector3Int(20, 0, 0);
        wolf.Respawn();
        Assert.Equal(den, wolf.Cell);

        // Nor into a house that somebody has built there.
        Drive($"set-block {den.X} {den.Y + 3} {den.Z} stone");
        // With stone above the den, the wolf falls back on the cell where it was first spawned.
        // When that is built over as well, no place is left and it stays dead.
        wolf.Respawn();
        Assert.Equal(home, wolf.Cell);
        Drive($"set-block {home.X} {home.Y + 3} {home.Z} stone");
        wolf.Respawn();
        Assert.True(wolf.isDead);

        // And those of caves don't come back above ground.
        Drive("fill ~2 ~-5 ~2 ~4 ~-3 ~4 air");
        var spider = Spawn("spider", PlayerCell + new Vector3Int(3, -5, 3));
        spider.Respawn();
        Assert.True(spider.isDead);

        // But those that the host keeps in a dungeon do, in it.
        var guard = Spawn("spider", PlayerCell + new Vector3Int(3, -5, 3));
        (guard.creatureStats.minAreaSize, guard.creatureStats.maxAreaSize) = (PlayerCell + new Vector3Int(2, -5, 2), PlayerCell + new Vector3Int(4, -3, 4));
        // The bounds set above are exactly those of the hollow. Repeated, because each respawn has
        // to stay inside and not only the first.
        for (var i = 0; i < 3; i++)
            guard.Respawn();
        Assert.Equal((false, true), (guard.isDead, guard.Cell.Y < PlayerCell.Y - 2));
    }

    [Fact]
    public void Land_creatures_of_any_size_swim_ashore_and_climb_out()
    {
        EnterWorld();
        var ground = PlayerCell.Y - 0.5f;
        // A pool 9 blocks wide and 5 deep, with each animal starting in the middle just above the
        // bottom.
        Drive("fill ~4 ~-5 ~4 ~12 ~-1 ~12 water 15");
        foreach (var kind in (string[])["chicken", "cow", "elephant"])
        {
            var creature = Spawn(kind, PlayerCell + new Vector3Int(8, -4, 8));
            RunUntil(() => creature.visibleState == VisibleState.Drown);
            // The wait ends after 15 seconds in any case, so that a failure can name the animal's
            // place and state.
            var deadline = Time.Now + 15;
            RunUntil(() => creature.isGrounded && !creature.IsDrowning || Time.Now > deadline);
            Assert.True(Math.Abs(creature.Position.Y - ground) < 0.01f, $"{kind} is at {creature.Position} in {creature.visibleState}");
            creature.Despawn();
        }
    }

    [Fact]
    public void Cave_creatures_appear_in_the_dark_around_a_player_underground_and_go_when_the_player_does()
    {
        EnterWorld(FlatWorld);
        WorldEntity.Instance!.isGenerateAnimals = true;
        var (home, limit) = (PlayerCell, WorldData.Instance!.spawnLogicData!.perPlayerMaxCreatures);
        var getSpawned = () => CreatureSystem.AllActiveCreatures.Where(static creature => creature.creatureStats.isWasSpawnedNearPlayer).ToList();
        // A cave from 18 to 8 blocks below the player, who is still above ground. In 100 frames of
        // a quarter second, which is 25 seconds, nothing may appear there.
        Drive("fill ~-16 ~-18 ~-16 ~16 ~-8 ~16 air");
        RunFrames(100, 0.25);
        Assert.Empty(getSpawned());

        Drive("teleport ~ ~-18 ~");
        RunUntil(() => getSpawned().Count == limit);
        // Another 25 seconds at the limit, to show that the number doesn't grow past it.
        RunFrames(100, 0.25);
        Assert.Equal(limit, getSpawned().Count);
        Assert.All(getSpawned(), creature => Assert.InRange(creature.Position.Y, home.Y - 19, home.Y - 7));

        // Kept as a list before the teleport, since the creatures can no longer be found through
        // the active ones once they are gone.
        var spawned = getSpawned();
        Drive($"teleport {(home.X + 90) % 250} {home.Y} {home.Z}\nwait 1");
        Assert.All(spawned, static creature => Assert.False(creature.HasEntity || creature.chunk!.creatures.Contains(creature)));
    }

    [Fact]
    public void A_pet_that_was_left_behind_comes_after_its_owner_once_there_is_dry_ground()
    {
        EnterWorld();
        // The player lands in the middle of a pool of 9 x 9 blocks, so there is no dry place
        // nearby for the dog to arrive at.
        Drive("teleport 40 ~ 40\npet dog\nwait-for creature-state dog = Tamed\nfill 196 ~-1 196 204 ~-1 204 water\nteleport 200 ~-1 200\nwait 2");
        Assert.True(Vector3.Distance(Player.PetList["dog"].creature.Position, Player.Transform.Position) > 100);
        // Past the pool, which ends at 204, the dog must turn up. The second teleport shows that
        // it keeps following.
        Drive("teleport 210 ~1 200\nwait-for creature-distance dog < 5\nexpect creature-state dog = Tamed\nteleport ~12 ~ ~\nwait-for creature-distance dog < 4");
    }

    [Fact]
    public void A_pet_and_a_tamed_creature_follow_their_owner_again_after_a_save()
    {
        EnterWorld(FlatWorld + " name=Home");
        // The second "pet dog" must not bring a second dog. With the parrot, the cow and the deer
        // below, the count is 4.
        Drive("pet dog\npet dog\npet parrot\nspawn cow ~3 ~ ~\ntame cow");
        // Otherwise it would flee and wander out of view in the many frames that leaving takes.
        SpawnStill("deer", PlayerCell + new Vector3Int(-3, 0, 0));
        // The blow leaves the deer at 7 health and costs the player its ownership. Both have to be
        // found again after loading.
        Drive("tame deer\nhit deer 5\nexpect creatures = 4");
        LeaveWorld();

        EnterWorld("name=Home");
        Drive($"""
            wait-for creatures = 4
            expect creature-health deer = 7
            expect creature-owner deer = none
            expect creature-owner cow = "{Player.Nickname}"
            teleport ~12 ~ ~
            wait-for creature-distance dog < 4
            wait-for creature-distance parrot < 4
            wait-for creature-distance cow < 4.5
            """);
        // Removing the pet must take it out of the running world and also out of the save, which
        // then holds the other 3.
        Player.RemovePet("dog");
        Assert.Equal("none", Read("creature-state dog"));
        LeaveWorld();
        Assert.Equal(3, WorldState.ReadFrom(WorldSaveUtil.LoadDatFile("Home")).Creatures.Sum(static pair => pair.Value.Count));
    }

    /// <summary>Each keeps a networked object, and whoever joins asks for the data of all.</summary>
    [Fact]
    public void Guests_of_one_address_cannot_leave_a_crowd_behind()
    {
        const long Address = 7;
        SettingsManager.ViewDistance = 4;
        EnterWorld("seed=3 size=small biome=MixedForest");
        Drive("teleport 30 ~ 30\nwait 3");
        // Each call spawns a temporary cow on behalf of the same address. The wait below makes
        // sure that all 500 exist before the player leaves.
        for (var i = 0; i < 500; i++)
            NetworkManager.LPC_SpawnEntity(PlayerCell, CreatureDataBase.Find("cow")!.id, isCharacter: false, tempEntity: true, Address);
        RunUntil(static () => CreatureEntity.All.Count(static entity => entity.creature?.source == Address) == 500);
        Drive("teleport 230 ~ 230");
        RunUntil(static () => CreatureSystem.AllActiveCreatures.All(static creature => creature.source != Address));
        // The address is still refused although none of its creatures is active any more, while
        // its neighbor isn't affected.
        Assert.False(NetworkManager.HasRoomForAgents(Address));
        Assert.True(NetworkManager.HasRoomForAgents(Address + 1));
    }

    [Fact]
    public void Animals_stay_in_a_stable_underground_while_the_land_above_is_generated()
    {
        SettingsManager.ViewDistance = 8;
        EnterWorld($"{FlatWorld} mode=Survival name=Home");
        // The upper half of the room is in the next chunk, which is farther from the player in the mine.
        Drive("wait-for loaded = true\nteleport 43 66 43\nwait-for grounded = true\nfill 40 63 40 46 64 46 air\nspawn cow 43 63 43\nwait-for creatures = 1");
        // The player is in this deeper room when the world is saved, and so starts there and not
        // in the stable after loading.
        Drive("fill 66 54 38 70 57 42 air\nteleport 68 54 40\nwait 2");
        LeaveWorld();
        EnterWorld("name=Home");
        // The extra seconds give the land above time to be generated while the cow is already
        // there.
        Drive("wait-for loaded = true\nwait-for creatures = 1\nwait 4");
        // The room's floor cells are at 63, so the cow has neither sunk into the ground nor been
        // lifted to the surface. Single also fails if it was lost or doubled.
        Assert.InRange(CreatureSystem.AllActiveCreatures.Single().Position.Y, 62, 64);
    }
}
