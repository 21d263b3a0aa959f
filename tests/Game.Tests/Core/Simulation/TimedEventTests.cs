/*
 * Checks what happens after a delay: seeds that grow by the hour, fuses that burn by the minute,
 * and the explosions that follow. Tests plant or light something, or add events to the handler
 * directly, then move the clock or queue the due events and run frames until the work is done.
 * Growth and large blasts are spread over frames, so a result may need several of them. Many tests
 * also depend on who placed a block, which the GuestMade state records.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class TimedEventTests : SimulationTest
{
    static GameTimeEventHandler Events => GameTimeEventHandler.Instance!;

    static LightDayNight Clock => LightDayNight.Instance!;

    static ItemSeedData Seed(string name) => (ItemSeedData)DefinitionLibrary.Instance.FindItem(name)!;

    void Light(int x, int y, int z) => NetworkManager.RPC_TriggerDynamite(NetworkManager.Instance!.Runner, Cell(x, y, z));

    [Fact]
    public void A_seed_grows_once_after_its_growth_time()
    {
        var (seed, soil) = (Seed("wheatSeed"), At(0, -1, 0));
        // Taken before planting, so that it counts from the hour in which the seed is sown.
        var dueHour = Clock.HoursFromBeginig + seed.growthTime;
        Assert.True(PlayerActions.PlantSeed(Cell(0, -1, 0), seed));
        // Passes all hours but the last one. The next call passes the due hour itself, which
        // places the change exactly there.
        Clock.PassHours(dueHour - seed.growthTime, seed.growthTime - 1);
        RunFrames();
        Assert.Equal((Blocks.dirtCult, Blocks.sprout), (At(0, -1, 0), At(0, 0, 0)));
        Clock.PassHours(dueHour - 1, 1);
        RunFrames();
        Assert.Equal((soil, Blocks.bushWheat), (At(0, -1, 0), At(0, 0, 0)));
        Assert.Empty(DropEntity.All);

        // Passing the due hour again and forcing growth must leave the bricks alone, as the event
        // was used up the first time.
        Put(0, -1, 0, Blocks.brickRed);
        Clock.PassHours(dueHour - 1, 1);
        Events.GrowAll();
        RunFrames();
        Assert.Equal(Blocks.brickRed, At(0, -1, 0));
        Assert.Empty(Events.GetSaveDataHourEvent());
    }

    [Fact]
    public void Soil_that_a_guest_sows_drops_nothing()
    {
        WorldEntity.Instance!.ChangeWorldMode(WorldMode.Survival);
        // The master applies a guest's changes like this.
        void Receive(BlockData block) => new WorldGeneration.UpdateBlock(Cell(0, -1, 0), 0, (ushort)block.id, isHighPrio: false, dropReplaced: true) { IsResolved = true }.Execute();
        Receive(Blocks.dirtCult);
        RunFrames(5);
        Assert.Empty(DropEntity.All);
        // Replacing the sown soil does drop something, which proves that this way of changing
        // blocks can drop items and that the first check is not empty.
        Receive(Blocks.stone);
        RunFrames(5);
        Assert.NotEmpty(DropEntity.All);
    }

    [Fact]
    public void A_seed_planted_in_the_evening_grows_overnight()
    {
        Clock.realtimeCurrent = 20 / 24f;
        Assert.True(PlayerActions.PlantSeed(Cell(0, -1, 0), Seed("wheatSeed")));
        // The soil is already sown, so a second seed is refused.
        Assert.False(PlayerActions.PlantSeed(Cell(0, -1, 0), Seed("wheatSeed")));
        var saved = Events.GetSaveDataHourEvent();
        Clock.timeSpeed = 1200;
        // The plant is due between 7 and 9 on the next day, so the count has to carry on past
        // midnight.
        RunUntil(() => Clock.daysPassed == 1 && Clock.realtimeCurrent > 7 / 24f);
        Assert.Equal(Blocks.sprout, At(0, 0, 0));
        RunUntil(() => Clock.realtimeCurrent > 9 / 24f);
        Assert.Equal(Blocks.bushWheat, At(0, 0, 0));

        // A save keeps the hours that are left, not the time of day.
        Clock.realtimeCurrent = 20 / 24f;
        Clock.daysPassed = 0;
        Events.SetScheduleHours(saved);
        Assert.Equal(saved.Single().Key, Events.GetSaveDataHourEvent().Single().Key);
    }

    [Fact]
    public void A_seed_needs_its_soil_and_room_above()
    {
        var soil = At(0, -1, 0);
        Put(1, -1, 0, Blocks.stone);
        Assert.False(PlayerActions.PlantSeed(Cell(1, -1, 0), Seed("birchSeed")));
        Assert.True(PlayerActions.PlantSeed(Cell(0, -1, 0), Seed("birchSeed")));
        // The bricks take the place of the sprout. The tree is given up, and the soil turns back
        // into what it was.
        Put(0, 0, 0, Blocks.brickRed);
        Events.GrowAllTrees();
        Assert.Equal((soil, Blocks.brickRed, Blocks.air), (At(0, -1, 0), At(0, 0, 0), At(0, 1, 0)));
    }

    [Theory]
    [InlineData("birchSeed"), InlineData("wheatSeed")]
    public void A_block_built_in_place_of_planted_soil_stays(string seed)
    {
        Assert.True(PlayerActions.PlantSeed(Cell(0, -1, 0), Seed(seed)));
        Put(0, -1, 0, Blocks.chest);
        Events.GrowAll();
        // The sprout above disappears together with its soil, although just the soil was replaced.
        Assert.Equal((Blocks.chest, Blocks.air), (At(0, -1, 0), At(0, 0, 0)));
    }

    [Fact]
    public void A_tree_grows_around_what_stands_beside_it_and_not_into_the_adventure_area()
    {
        // The area starts at z = 1, directly beside the trunk at z = 0.
        var world = WorldEntity.Instance!;
        (world.minAdventureArea, world.maxAdventureArea) = (Cell(-8, -8, 1), Cell(8, 16, 8));
        // The crown of every birch is wider than this frame.
        for (var y = 0; y < 12; y++)
            Put(1, y, 0, y % 2 == 0 ? Blocks.chest : Blocks.plankOak);
        PlayerActions.PlantSeed(Cell(0, -1, 0), Seed("birchSeed"));
        Events.GrowAllTrees();
        Assert.Equal(Blocks.woodBirch, At(0, 0, 0));
        // Leaves or wood on the open side prove that a crown grew, so the untouched side was
        // really spared.
        Assert.Contains(Enumerable.Range(0, 12), y => At(-1, y, 0) != Blocks.air);
        for (var y = 0; y < 12; y++)
            Assert.Equal((y % 2 == 0 ? Blocks.chest : Blocks.plankOak, Blocks.air), (At(1, y, 0), At(0, y, 1)));
    }

    [Fact]
    public void A_fuse_does_not_wait_for_a_forest_to_grow()
    {
        for (var x = 0; x < 20; x++)
            Events.AddHourEvent(Clock.HoursFromBeginig + 1, new GrowTreeEvent(Cell(x, -1, 9), Seed("birchSeed").GetID(), 0, 7));
        Put(0, 0, 0, Blocks.dynamiteTriggered);
        Events.AddMinuteEvent(1, new BlowDynamiteEvent(Cell(0, 0, 0)));
        Events.QueueHourEvents(0);
        // Minute slots wrap around: at minute 59, a delay of 1 falls into slot (59 + 1) % 60 = 0.
        Events.QueueMinuteEvents((Clock.CurrentMinute + 1) % 60);
        RunFrames(2);
        Assert.Equal(Blocks.air, At(0, 0, 0));
    }

    [Fact]
    public void Sowing_the_same_cell_again_replaces_what_was_to_grow_there()
    {
        var (seed, cell) = (Seed("wheatSeed"), Cell(0, -1, 0));
        // The three events are due at different hours, so they would not overwrite each other by
        // hour alone; the cell decides.
        for (var hours = 1; hours <= 3; hours++)
            Events.AddHourEvent(Clock.HoursFromBeginig + hours, new GrowPlantEvent(cell, (ushort)seed.plantData[0].id, 7));
        Assert.Single(Events.GetSaveDataHourEvent().SelectMany(static pair => pair.Value));
    }

    [Fact]
    public void What_falls_from_a_tree_counts_for_whoever_has_sown_it()
    {
        const long Guest = 7;
        // The seed remembers the source that was set while it was planted, long after this call
        // has ended.
        DropEntity.SpawnFor(Guest, () => PlayerActions.PlantSeed(Cell(0, -1, 0), Seed("birchSeed")));
        Clock.PassTime(48);
        RunFrames();
        // Natural drops carry the complement of the source: ~7 is -8.
        Assert.Equal((Blocks.woodBirch, ~Guest), (At(0, 3, 0), DropEntity.FindNaturalSource(Cell(0, 3, 0))));
    }

    [Fact]
    public void Only_one_tree_grows_per_frame_and_a_waiting_one_is_still_saved()
    {
        PlayerActions.PlantSeed(Cell(-5, -1, 0), Seed("birchSeed"));
        PlayerActions.PlantSeed(Cell(5, -1, 0), Seed("birchSeed"));
        Clock.PassTime(48);
        RunFrames();
        Assert.Equal((Blocks.woodBirch, Blocks.sprout), (At(-5, 0, 0), At(5, 0, 0)));
        // The second tree has left the hour events and waits among the minute events, from which a
        // save picks it up.
        Assert.IsType<GrowTreeEvent>(Events.GetSaveDataMinuteEvent().Single().Value.Single());
        RunFrames();
        Assert.Equal(Blocks.woodBirch, At(5, 0, 0));
    }

    [Fact]
    public void Invalid_saved_events_are_dropped()
    {
        var (cell, birch) = (Cell(0, -1, 0), Seed("birchSeed").GetID());
        // A missing list, a missing event, a fuse among hour events, unusable plants, structure 99
        // and seed 3 are all dropped. The last event is valid except for its weight, which is
        // raised to 10.
        Events.SetScheduleHours([new(7, null!), new(8,
        [
            null!, new BlowDynamiteEvent(cell), new GrowPlantEvent(cell, 400, 7), new GrowPlantEvent(cell, BlockDataBase.LavaID, 7), new GrowTreeEvent(cell, birch, 99, 7), new GrowTreeEvent(cell, 3, 0, 7),
            new GrowTreeEvent(cell, birch, 1, 7) { weight = int.MinValue },
        ])]);
        var kept = Assert.IsType<GrowTreeEvent>(Events.GetSaveDataHourEvent().Single().Value.Single());
        Assert.Equal((1, 10), (kept.structureId, kept.weight));
    }

    [Theory, InlineData(1), InlineData(100)]
    public void Dynamite_explodes_after_its_fuse_and_spares_strong_blocks(float timeSpeed)
    {
        Put(0, 0, 0, Blocks.dynamite);
        Put(4, 0, 0, Blocks.plankOak);
        Put(5, 0, 0, Blocks.plankOak);
        Put(1, 0, 0, Blocks.bedrock);
        Light(0, 0, 0);
        // After two seconds the fuse must still be burning, with its overlay shown.
        RunSeconds(2);
        Assert.Equal((Blocks.dynamiteTriggered, true), (At(0, 0, 0), BlockOverlay.Contains(Cell(0, 0, 0))));
        Clock.timeSpeed = timeSpeed;
        // The fuse follows game time: at speed 100, 0.2 seconds count as 20.
        RunSeconds(timeSpeed > 1 ? 0.2 : 2);
        // The blast takes the plank four cells away and leaves the one at five. It also digs two
        // cells into the ground.
        Assert.Equal([Blocks.air, Blocks.bedrock, Blocks.air, Blocks.plankOak, Blocks.air], [At(0, 0, 0), At(1, 0, 0), At(4, 0, 0), At(5, 0, 0), At(0, -2, 0)]);
        Assert.False(BlockOverlay.Contains(Cell(0, 0, 0)));
    }

    [Fact]
    public void An_explosion_beside_the_adventure_area_leaves_it_whole()
    {
        var world = WorldEntity.Instance!;
        (world.minAdventureArea, world.maxAdventureArea) = (Cell(2, -8, -8), Cell(8, 8, 8));
        Put(0, 0, 0, Blocks.dynamite);
        Put(-1, 0, 0, Blocks.plankOak);
        Put(2, 0, 0, Blocks.plankOak);
        Put(2, 1, 0, Blocks.dynamite);
        Light(0, 0, 0);
        RunUntil(() => At(0, 0, 0) == Blocks.air);
        // Gives a chain reaction time to show itself: the charge inside the area must not even be
        // lit.
        RunSeconds(1);
        Assert.Equal([Blocks.air, Blocks.plankOak, Blocks.dynamite], [At(-1, 0, 0), At(2, 0, 0), At(2, 1, 0)]);
    }

    [Fact]
    public void A_fuse_burns_down_in_a_biome_of_endless_night()
    {
        LeaveWorld();
        // The origin belongs to the world just left, so the commands below use positions relative
        // to the player instead of Cell.
        EnterWorld(FlatWorld.Replace("MixedForest", "Hell"));
        Drive("""
            teleport ~ ~ ~
            set-block ~2 ~ ~ dynamite
            aim ~2 ~ ~
            click right
            expect block ~2 ~ ~ = dynamiteTriggered
            wait 4.5
            """);
        Assert.DoesNotContain(SceneObject.FindAll<BlockOverlay>(), static overlay => overlay.Exists());
    }

    [Fact]
    public void Lit_dynamite_that_is_replaced_does_not_explode()
    {
        Put(0, 0, 0, Blocks.dynamite);
        Light(0, 0, 0);
        Put(0, 0, 0, Blocks.dynamite);
        // Longer than the fuse, so the old event has come due and found dynamite that is not lit.
        RunSeconds(5);
        Assert.Equal(Blocks.dynamite, At(0, 0, 0));
    }

    [Fact]
    public void A_blast_takes_buildings_and_ground_in_chunks_that_are_not_generated_yet()
    {
        Put(71, 0, 0, Blocks.brickRed);
        Assert.False(ChunkProvider.SafeGet(Cell(71, 0, 0).X, Cell(0, 0, 0).Y, Cell(0, 0, 0).Z)!.isFilledBlockData);
        Events.Explosions.Explode(Cell(70, 0, 0), Cell(70, 0, 0));
        // The blast is worked off over frames, and its edits are complete when it stops running.
        RunUntil(() => !Events.Explosions.IsRunning);
        foreach (var y in new[] { 0, -1 })
            Assert.True(WorldEntity.Instance!.Edits.GetRecordedChange(Cell(71, y, 0)) is { } change && BlockUtil.IsAir(change.Block));
    }

    [Fact]
    public void Dynamite_of_guests_destroys_no_more_buildings_than_they_may()
    {
        Put(1, 0, 0, Blocks.brickRed);
        Put(2, 0, 0, Blocks.dynamite);
        Put(0, 0, 0, Blocks.dynamite, CellState.GuestMade);
        // Uses up what guests may destroy, until the pace refuses.
        while (Events.Explosions.guestPace.TryDestroy(Cell(1, 0, 0)))
            continue;
        Events.Explosions.Explode(Cell(0, 0, 0), Cell(0, 0, 0));
        // The ground still gives way, so the blast did take place and spared just the buildings.
        Assert.Equal([Blocks.brickRed, Blocks.dynamite, Blocks.air], [At(1, 0, 0), At(2, 0, 0), At(0, -1, 0)]);
    }

    [Fact]
    public void Dynamite_of_guests_and_spikes_spare_chests()
    {
        Put(1, 0, 0, Blocks.chest);
        Put(0, 0, 0, Blocks.dynamite, CellState.GuestMade);
        Events.Explosions.Explode(Cell(0, 0, 0), Cell(0, 0, 0));
        Put(1, -1, 0, Blocks.spikeTrap);
        // The signal starts in the trap's own cell, right below the chest.
        MechanismsSystem.Instance!.ProceedSignal(Cell(1, -1, 0), isPressurePlate: false);
        Assert.Equal([Blocks.chest, Blocks.air], [At(1, 0, 0), At(0, -1, 0)]);
    }

    [Fact]
    public void A_fuse_of_guests_dynamite_leads_nowhere_far()
    {
        foreach (var (z, state) in new[] { (0, (byte)0), (10, CellState.GuestMade) })
        {
            // Each row has 18 charges, 4 cells apart and so within reach of each other, while the
            // rows are 10 apart and cannot light one another. The first burns through to x = 68;
            // the guest's goes out on the way.
            for (var x = 0; x <= 68; x += 4)
                Put(x, 0, z, Blocks.dynamite, state);
            Events.Explosions.Explode(Cell(0, 0, z), Cell(0, 0, z));
        }
        RunUntil(() => !Events.Explosions.IsRunning);
        Assert.Equal([BlockDataBase.AirID, BlockDataBase.DynamiteID], [Last(0), Last(10)]);

        // Asks for the expected block, which also works where a chunk is not generated.
        ushort Last(int z) => WorldEntity.Instance!.Edits.GetExpectedBlock(Cell(68, 0, z));
    }

    /// <summary>As after opening the world again.</summary>
    [Fact]
    public void A_guests_charge_lights_no_others_if_nobody_knows_who_has_lit_it()
    {
        // Placed as already lit, with the event added by hand, so nothing records who lit it.
        Put(0, 0, 0, Blocks.dynamiteTriggered, CellState.GuestMade);
        Put(3, 0, 0, Blocks.dynamite, CellState.GuestMade);
        Events.AddMinuteEvent(1, new BlowDynamiteEvent(Cell(0, 0, 0)));
        Events.QueueMinuteEvents((Clock.CurrentMinute + 1) % 60);
        RunFrames(2);
        Assert.Equal([Blocks.air, Blocks.dynamite], [At(0, 0, 0), At(3, 0, 0)]);
    }

    [Fact]
    public void Charges_that_explode_in_one_frame_keep_their_own_consequences()
    {
        // The long row keeps the first explosion busy while the second one starts.
        for (var x = 0; x <= 16; x++)
            Put(x, 0, 0, Blocks.dynamite);
        Put(0, 0, 16, Blocks.dynamite, CellState.GuestMade);
        foreach (var z in new[] { 0, 16 })
        {
            Put(0, 4, z, Blocks.brickRed);
            // The torch stands on the bricks and falls with them, so it shows which of the two
            // blasts took its support.
            Put(0, 5, z, Blocks.torch, CellState.Upper);
        }
        RunSeconds(2);
        Events.Explosions.Explode(Cell(0, 0, 0), Cell(0, 0, 0));
        // The second argument is where the chain began: 200 cells away, too far for a guest's
        // charge to take the bricks.
        Events.Explosions.Explode(Cell(0, 0, 16), Cell(0, 0, 216));
        RunUntil(() => !Events.Explosions.IsRunning);
        RunSeconds(2);
        Assert.Equal([Blocks.air, Blocks.torch], [At(0, 5, 0), At(0, 5, 16)]);
    }

    [Fact]
    public void What_guests_have_hidden_no_longer_explodes_once_building_is_forbidden()
    {
        Put(0, 0, 0, Blocks.dynamite);
        foreach (var x in new[] { 2, 3 })
            Put(x, 0, 0, Blocks.dynamite, CellState.GuestMade);
        // Lit while building is still allowed, so this one stays lit after the mode changes.
        NetworkManager.LightDynamite(Cell(3, 0, 0), Player.GetPlayer());
        Drive("console \"set_game_mode 2\"");
        foreach (var x in new[] { 0, 2 })
            NetworkManager.LightDynamite(Cell(x, 0, 0), Player.GetPlayer());
        // The owner's charge at 0 can still be lit, the guest's at 2 no longer.
        Assert.Equal([Blocks.dynamiteTriggered, Blocks.dynamite, Blocks.dynamiteTriggered], [At(0, 0, 0), At(2, 0, 0), At(3, 0, 0)]);
    }

    [Fact]
    public void A_large_field_of_dynamite_explodes_completely()
    {
        // These are 14 x 8 x 10 = 1120 charges, set off by a single one.
        var field = (from x in Enumerable.Range(-7, 14) from y in Enumerable.Range(0, 8) from z in Enumerable.Range(-3, 10) select (x, y, z)).ToList();
        field.ForEach(cell => WorldGeneration.bulkUpdateBlocksInstant.AddBlock(Cell(cell.x, cell.y, cell.z), 0, BlockDataBase.DynamiteID));
        WorldGeneration.bulkUpdateBlocksInstant.Execute();
        Light(0, 0, 0);
        // Nothing is running before the fuse ends either, so the lit charge has to be gone as
        // well.
        RunUntil(() => At(0, 0, 0) == Blocks.air && !Events.Explosions.IsRunning);
        Assert.All(field, cell => Assert.Equal((Blocks.air, Blocks.air), (At(cell.x, cell.y, cell.z), At(cell.x, -1, cell.z))));
    }
}
