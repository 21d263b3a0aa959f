/*
 * Checks the life of things on the ground: falling, stacking, being picked up, being saved, and
 * giving way when there are too many. Every drop carries a source that decides whose drops it may
 * displace: 0 for the host, other numbers for guests, and `NaturalSource` for what falls by
 * itself. `DropEntity.All` is shared and keeps the order of spawning, which the tests use to find
 * the oldest and newest drops. Some tests imitate a reopened world by copying `GetLostItems`,
 * despawning everything and executing the rebuilt events.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

public class DropTests : SurvivalTest
{
    [Fact]
    public void A_drop_falls_rests_is_lifted_by_a_block_and_expires()
    {
        EnterSurvival();
        var cell = PlayerCell + new Vector3Int(5, 0, 0);
        // Close to a wall, which must not lift it.
        Drive("fill ~6 ~ ~ ~6 ~6 ~ stone");
        // The age of 540 shortens the test: the waits below add up to 58.4 seconds, when the drop
        // must still exist, and to 61.4, when it must be gone, which brackets a lifetime of 600.
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("stone")), (Vector3)cell + new Vector3(0.45f, 5, 0), takeDelay: 0, age: 540);
        var drop = Assert.Single(DropEntity.All);
        Drive("wait 2");
        // Cells are centred on whole coordinates, so the floor of a cell is half a block below its
        // number.
        Assert.Equal(cell.Y - 0.5f, drop.Location.Y);
        Drive("set-block ~5 ~ ~ stone\nwait 0.2");
        Assert.Equal(cell.Y + 0.5f, drop.Location.Y);
        // But not far away, if it is walled in.
        Drive("fill ~5 ~1 ~ ~5 ~6 ~ stone\nwait 0.2");
        // With the whole column above filled, the drop stays where it is instead of jumping
        // several blocks to the top.
        Assert.Equal(cell.Y + 0.5f, drop.Location.Y);
        Drive("wait 56\nexpect drops = 1\nwait 3\nexpect drops = 0");
    }

    /// <summary>Nobody looks at what lands in the hand before the next click, and it may be lava.</summary>
    [Fact]
    public void What_a_guest_drops_far_above_doesnt_reach_the_ground_even_after_the_next_opening()
    {
        // A short view distance keeps the ground 90 blocks below out of the loaded surroundings.
        SettingsManager.ViewDistance = 8;
        EnterSurvival();
        var high = Player.Transform.Position + new Vector3(9, 90, 0);
        // One drop each of the host, of a guest and of nature, in the order in which the last line
        // expects them.
        foreach (var source in (long[])[0, 7, DropEntity.NaturalSource])
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("stone")), high, takeDelay: 0, source: source);
        Drive("wait 12");
        var saved = DropEntity.GetLostItems().ToArray();
        // Despawning changes `DropEntity.All`, so the loop needs a copy, and the saved items must
        // be read before it.
        foreach (var drop in DropEntity.All.ToArray())
            drop.Runner!.Despawn(drop.Object);
        foreach (var item in saved)
            item.Rebuild()!.Execute();
        Drive("wait 12");
        // Only the host's drop may come down. The other two still hang near their height, before
        // and after being rebuilt.
        Assert.Equal([true, false, false], DropEntity.All.Select(drop => high.Y - drop.Location.Y > 80));
    }

    [Fact]
    public void Litter_makes_room_for_a_new_drop_before_rarer_things_and_those_of_a_death()
    {
        EnterSurvival();
        // Leaves the torches as the only thing that the death can drop.
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        DropEntity.Spawn(CreateSlot("sand"), Player.Transform.Position, 10, isRandom: true);
        Drive("give torch 5\nconsole \"suicide\"\nwait-for drops = 2");
        // Together with the sand and the torches this makes two drops too many, so two swords have
        // to go.
        for (var i = 0; i < DropEntity.MaxDrops; i++)
            DropEntity.Spawn(CreateSlot("swordWood"), Player.Transform.Position, 10, isRandom: true);
        Assert.Equal(("sand", "torch", DropEntity.MaxDrops), (DropEntity.All[0].drop!.baseData!.Name, DropEntity.All[1].drop!.baseData!.Name, DropEntity.All.Count));
    }

    [Fact]
    public void A_guest_who_drops_too_much_displaces_only_the_own_drops()
    {
        EnterSurvival();
        foreach (var (lost, source) in (ReadOnlySpan<(string, long)>)[("stone", 0), ("sand", 99)])
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot(lost)), Player.Transform.Position, takeDelay: 10, source: source);
        // Nor does one who comes back from other addresses.
        for (var i = 0; i < DropEntity.MaxGuestDrops * 2; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("swordWood")), Player.Transform.Position, takeDelay: 10, lostBy: new(), source: 7 + i % 4);
        // The four sources of the swords share one limit with the sand of guest 99, while the
        // host's stone does not count towards it, hence the one extra.
        Assert.Equal(("stone", "sand", DropEntity.MaxGuestDrops + 1), (DropEntity.All[0].drop!.baseData!.Name, DropEntity.All[1].drop!.baseData!.Name, DropEntity.All.Count));

        // Nor after the next opening, when another player loses something.
        var saved = DropEntity.GetLostItems().ToArray();
        // Imitates closing and opening the world; the sources must survive it, or the dirt below
        // would displace the wrong things.
        foreach (var drop in DropEntity.All.ToArray())
            drop.Runner!.Despawn(drop.Object);
        foreach (var item in saved)
            item.Rebuild()!.Execute();
        // Guest 99 is at the limit through the fault of others, so the room has to come from the
        // swords.
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("dirt")), Player.Transform.Position, takeDelay: 10, lostBy: new(), source: 99);
        Assert.Equal(["stone", "sand", "dirt"], DropEntity.All.Select(static drop => drop.drop!.baseData!.Name).Where(static name => name != "swordWood"));
    }

    /// <summary>A guest can have the host set off chests full of litter.</summary>
    [Fact]
    public void The_hosts_things_and_those_of_guests_displace_only_their_own_kind()
    {
        // The first third comes from guests 1 to 4, the rest from the host, who thereby exceeds
        // the own limit twofold.
        EnterSurvival();
        for (var i = 0; i < DropEntity.MaxDrops * 3; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("swordWood")), Player.Transform.Position, takeDelay: 10, source: i < DropEntity.MaxDrops ? 1 + i % 4 : 0);
        // Of the host's drops one half has displaced the other, and the guests' drops are all
        // still there.
        Assert.Equal((DropEntity.MaxDrops, DropEntity.MaxDrops * 2), (DropEntity.GetLostItems().Count(static item => item.source == 0), DropEntity.All.Count));
    }

    [Fact]
    public void What_the_last_master_has_dropped_takes_no_place_of_the_next_ones_things()
    {
        EnterSurvival();
        for (var i = 0; i < DropEntity.MaxDrops; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("swordWood")), Player.Transform.Position, takeDelay: 10, lostBy: new());
        // From here on the existing drops belong to the previous master and no longer use up the
        // limit, so two more come on top.
        DropEntity.TakeOver();
        foreach (var lost in (string[])["stone", "sand"])
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot(lost)), Player.Transform.Position, takeDelay: 10);
        Assert.Equal(DropEntity.MaxDrops + 2, DropEntity.All.Count);
    }

    [Fact]
    public void Whoever_litters_the_whole_world_displaces_only_the_own_things()
    {
        const int Stacks = 35;
        EnterSurvival();
        // Guest 7 uses up the whole limit on a grid with a spacing of 16, so that no place looks
        // crowded: number 300 lies at (192, 16, 32). Guest 8 then drops 35 stacks in one cell.
        for (var i = 0; i < DropEntity.MaxGuestDrops + Stacks; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot(i < DropEntity.MaxGuestDrops ? "swordWood" : "stone")), i < DropEntity.MaxGuestDrops ? new(i % 16 * 16, i / 256 * 16, i / 16 % 16 * 16) : PlayerCell,
                takeDelay: 10, lostBy: new(), source: i < DropEntity.MaxGuestDrops ? 7 : 8);
        Assert.Equal(Stacks, DropEntity.All.Count(static drop => drop.drop!.baseData!.Name == "stone"));
        // Nor does what others mine join something far away.
        for (var i = 0; i < 2; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("dirt")), PlayerCell + new Vector3Int(i * 25, 0, 0), takeDelay: -1, source: 9);
        // Two equal drops 25 blocks apart must remain two, or mined things would end up out of the
        // miner's reach.
        Assert.Equal(2, DropEntity.All.Count(static drop => drop.drop!.baseData!.Name == "dirt"));
    }

    [Fact]
    public void What_falls_by_itself_far_away_displaces_nothing_that_players_have_dropped_mined_or_lost_in_an_accident()
    {
        EnterSurvival();
        // The long delay keeps the player standing there from picking it up.
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("sand")), Player.Transform.Position, takeDelay: 100);
        var home = PlayerCell + new Vector3Int(20, 0, 20);
        // Placing the brick marks the spot as changed by a player, which protects what falls there
        // later even though its source is nature.
        NetworkManager.SendUpdateBlockOthers(home, 0, (ushort)BlockDataBase.Instance.brickRed.id, dropReplaced: true);
        DropEntity.SpawnFor(DropEntity.NaturalSource, () => Break(BlockDataBase.Instance.brickRed, home));
        // Spreads the swords 4 blocks apart in rows of 50, far above the ground; number 120 is at
        // x = 80, z = 8.
        for (var i = 0; i < DropEntity.MaxGuestDrops; i++)
            DropEntity.SpawnSoon(CreateSlot("swordWood"), new(i % 50 * 4, PlayerCell.Y + 100, i / 50 * 4), takeDelay: -1, isRandom: true, DropEntity.NaturalSource);
        Break(BlockDataBase.Instance.dirt, new(250, 100, 250));
        // `GetLostItems` includes drops that are still waiting to appear, so equal counts mean
        // that the queue is empty.
        RunUntil(static () => DropEntity.GetLostItems().Count() == DropEntity.All.Count);
        // The player's sand and brick are still the oldest drops and the mined dirt the newest;
        // swords made the room.
        Assert.Equal(("sand", "brickRed", "dirt"), (DropEntity.All[0].drop!.baseData!.Name, DropEntity.All[1].drop!.baseData!.Name, DropEntity.All[^1].drop!.baseData!.Name));

        // Nor does it keep a thrown spear from coming down.
        ProjectileEntity.Spawn(Player.EyePosition, Quaternion.Identity, speed: 10, damage: 1, CreateSlot("spearWood").baseData!.GetID(), force: 1, durability: 5, enchantment: 0, hideOnImpact: true);
        // The landed spear becomes a new drop, for which there must be room although the limit is
        // reached.
        RunUntil(static () => DropEntity.All[^1].drop!.baseData!.Name == "spearWood");

        // Spawns the first listed drop as breaking would, but leaves the block itself in the
        // world.
        static bool Break(BlockData block, Vector3Int cell)
        {
            WorldHost.Effects.SpawnDrop(block.drops[0], cell);
            return true;
        }
    }

    [Fact]
    public void What_falls_by_itself_where_a_guest_has_built_displaces_nothing_beside_it()
    {
        EnterSurvival();
        var site = PlayerCell + new Vector3Int(16, 0, 0);
        // Where nobody has changed anything since the world was opened.
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("dirt")), new(20, 100, 20), takeDelay: 10, source: DropEntity.NaturalSource);
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("sand")), Player.Transform.Position, takeDelay: 10, source: DropEntity.NaturalSource);
        // `SpawnFor` attributes the change to guest 7, so what falls at this site counts against
        // that guest.
        DropEntity.SpawnFor(7, () => NetworkManager.SendUpdateBlockOthers(site, 0, (ushort)BlockDataBase.Instance.stone.id, dropReplaced: true));
        // Every other sword falls at the guest's site, the rest at a distant place that nobody has
        // touched, twice as many in all as the limit allows.
        for (var i = 0; i < DropEntity.MaxGuestDrops * 2; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("swordWood")), i % 2 == 0 ? site : new(220, 100, 220), takeDelay: 10, source: DropEntity.NaturalSource);
        // The swords may displace each other, but neither the dirt in untouched land nor the sand
        // beside the player.
        Assert.Equal(["dirt", "sand"], DropEntity.All.Select(static drop => drop.drop!.baseData!.Name).Where(static name => name != "swordWood"));
    }

    [Fact]
    public void A_spear_counts_for_its_thrower_who_may_have_left_before_it_lands()
    {
        EnterSurvival();
        ProjectileEntity.Spawn(Player.EyePosition, Quaternion.Identity, speed: 10, damage: 1, CreateSlot("spearWood").baseData!.GetID(), force: 1, durability: 5, enchantment: 0, hideOnImpact: true);
        var spear = SceneObject.FindAll<ProjectileEntity>().Single();
        // Makes the spear a guest's, then takes away its owner as if that guest had left in
        // mid-flight.
        spear.source = 7;
        spear.Object!.AssignInputAuthority(default);
        RunUntil(static () => DropEntity.All.Count > 0);
        // The drop must take its source from the projectile, since the owner can no longer be
        // asked.
        Assert.Equal(7, DropEntity.GetLostItems().Single().source);
    }

    [Fact]
    public void Others_keep_nobody_from_shooting()
    {
        EnterSurvival();
        // New shots have source 0 and are handed to the current stranger after each round, which
        // gives nine strangers 400 shots each.
        for (var stranger = 1; stranger <= 9; stranger++)
        {
            for (var i = 0; i < 400; i++)
                Shoot();
            foreach (var shot in SceneObject.FindAll<ProjectileEntity>().Where(static shot => shot.source == 0))
                shot.source = stranger;
        }
        Shoot();
        // Despawned projectiles may still be found in the scene, but no longer have a runner.
        var shots = SceneObject.FindAll<ProjectileEntity>().Where(static shot => shot.Runner is not null).ToArray();
        // Of 3601 shots 3000 remain, and the player's single one is among them, so the 601 missing
        // ones were all strangers'.
        Assert.Equal((3000, 1), (shots.Length, shots.Count(static shot => shot.source == 0)));

        void Shoot() => ProjectileEntity.Spawn(Player.EyePosition, Quaternion.Identity, speed: 10, damage: 1, CreateSlot("spearWood").baseData!.GetID(), force: 1, durability: 5, enchantment: 0, hideOnImpact: true);
    }

    [Fact]
    public void The_guests_of_seven_addresses_displace_few_things_of_another()
    {
        const int Stacks = 500, Friend = 8;
        EnterSurvival();
        // After the friend's 500 swords come twice as many spears as the limit allows. Their
        // sources alternate between a guest's number and its complement, which marks what fell
        // from that guest's buildings: number 502 has source 6, number 501 has ~5, which is -6.
        for (var i = 0; i < Stacks + DropEntity.MaxGuestDrops * 2; i++)
            // Strangers throw things, and build what falls by itself.
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot(i < Stacks ? "swordWood" : "spearWood")), Player.Transform.Position, takeDelay: 10, source: i < Stacks ? Friend : i % 2 == 0 ? i % 7 + 1 : ~(i % 7 + 1L));
        Assert.Equal(Stacks, DropEntity.All.Count(static drop => drop.drop!.baseData!.Name == "swordWood"));
    }

    [Fact]
    public void Among_many_drops_equal_ones_gather_in_stacks()
    {
        const int Blocks = 200;
        EnterSurvival();
        // Equal drops gather only once there is a crowd, which these swords provide.
        for (var i = 0; i < DropEntity.CrowdSize; i++)
            DropEntity.Spawn(CreateSlot("swordWood"), Player.Transform.Position, 10, isRandom: true);
        // The dirt lands on six neighbouring spots, close enough to be joined.
        for (var i = 0; i < Blocks; i++)
            DropEntity.Spawn(CreateSlot("dirt"), Player.Transform.Position + new Vector3(5 + i % 3, i % 2, 5), -1, isRandom: true);
        var dirt = DropEntity.All.Where(static drop => drop.drop!.baseData!.Name == "dirt").ToArray();
        // Counts pieces for the dirt, so none may be lost in joining, and entities for the swords,
        // which must all stay separate.
        Assert.Equal((Blocks, DropEntity.CrowdSize), (dirt.Sum(static drop => drop.drop!.count), DropEntity.All.Count - dirt.Length));
        // 200 pieces need at least four stacks of 64. A few more are allowed, since not every
        // piece finds a stack with room nearby.
        Assert.InRange(dirt.Length, 4, 10);
        // A guest's own dirt stays apart, or the rest would go with it when that guest drops too much.
        DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("dirt")), Player.Transform.Position + new Vector3(6, 0, 5), takeDelay: -1, source: 7);
        Assert.Equal(dirt.Length + 1, DropEntity.All.Count(static drop => drop.drop!.baseData!.Name == "dirt"));
    }

    [Fact]
    public void What_a_large_house_leaves_when_it_burns_down_is_all_there()
    {
        const int Blocks = 1000;
        EnterSurvival();
        // Builds a cube of 10 by 10 by 10 drops with a spacing of 4: number 345 lies at (100, 78,
        // 96).
        for (var i = 0; i < Blocks; i++)
            DropEntity.SpawnOnMaster(DropStack.From(CreateSlot("dirt")), new(80 + i % 10 * 4, 66 + i / 100 * 4, 80 + i / 10 % 10 * 4), takeDelay: -1, source: DropEntity.NaturalSource);
        // Adds up the pieces rather than the drops, because some may have been joined.
        Assert.Equal(Blocks, DropEntity.All.Sum(static drop => drop.drop!.count));
    }

    [Fact]
    public void What_lies_on_the_ground_is_saved_with_its_age()
    {
        const float Wait = 15;
        EnterSurvival();
        var chest = PlayerCell + new Vector3Int(6, 0, 0);
        // The torches are dropped 15 seconds before the rest, which gives the ages something to
        // differ by.
        Drive($"set-block ~6 ~ ~ chest\ngive torch 5\nkey G\nwait-for drops = 1\nwait {Wait}");
        var contents = new[] { CreateSlot("stone", 7), new SlotItem(CreateSlot("swordIron").baseData, 1, durability: 7, enchantment: 2), CreateSlot("bread", 3) };
        WorldEntity.Instance!.chestSaveDictionary[chest] = new ChestSave(chest, Array.ConvertAll(contents, InventorySave.FromSlot));
        // Saved while the chest's contents still appear, one in each frame.
        ChestInteractEntity.TryDrop(chest);
        // Saves at once, without waiting for a frame, so that the contents still in the queue must
        // be written as well.
        Drive("save");
        string[] expected = ["bread 3", "stone 7", "swordIron 1", "torch 5"];
        // Reads the file itself, which tells a mistake in saving from one in loading. Both lists
        // are sorted, as the order of the events does not matter.
        Assert.Equal(expected, WorldState.ReadFrom(WorldSaveUtil.LoadDatFile("Survival")).MinuteEvents.SelectMany(static pair => pair.Value).OfType<LostItemEvent>()
            .Select(static lost => $"{NetworkManager.GetDataById(lost.id)!.Name} {lost.count}").Order());
        LeaveWorld();
        EnterWorld(SurvivalWorld);
        Drive($"wait-for drops = {expected.Length}");
        Assert.Equal(expected, DropEntity.All.Select(static entity => $"{entity.drop!.baseData!.Name} {entity.drop.count}").Order());
        Assert.Contains(DropEntity.All, static entity => entity.drop is SlotItem { durability: 7, enchantment: 2 });
        var ages = DropEntity.GetLostItems().Select(static lost => lost.age).Order().ToArray();
        // The torches must still be about 15 seconds older than the youngest drop. If loading
        // reset the ages, the difference would be near zero.
        Assert.InRange(ages[^1] - ages[0], Wait - 1, Wait + 3);
    }

    [Fact]
    public void Drops_that_scatter_beside_a_wall_stay_out_of_it()
    {
        EnterSurvival();
        var cell = PlayerCell + new Vector3Int(5, 0, 0);
        Drive("fill ~6 ~ ~ ~6 ~2 ~ stone");
        // The offset of 0.45 puts each drop just before the wall, which begins at 0.5, so a random
        // push sideways could easily carry it inside.
        for (var i = 0; i < 20; i++)
            DropEntity.Spawn(CreateSlot("stone"), (Vector3)cell + new Vector3(0.45f, 0, 0), -1, isRandom: true);
        Drive("wait 0.5");
        // A resting drop lies exactly on the border to the cell below; half a block upwards gives
        // an unambiguous cell.
        Assert.All(DropEntity.All, drop => Assert.Equal(cell, Vector3Int.CellOf(drop.Location + Vector3.UnitY / 2)));
    }

    [Fact]
    public void What_does_not_fit_stays_on_the_ground_until_there_is_room_and_its_delay_is_over()
    {
        EnterSurvival();
        // Fills every slot, so that the sword added next has to fall to the ground.
        while (Local.TryAddSlot(CreateSlot("rod"))) { }
        Local.AddToInventory(new SlotItem(CreateSlot("swordIron").baseData, 1, durability: 7, enchantment: 2));
        Drive("wait-for drops = 1\nteleport ~ ~ ~2");
        Local.Inventory.Clear(20);
        // There is room now, but the delay has not passed.
        Drive("wait 2\nexpect drops = 1");
        Local.Inventory.Update(CreateSlot("rod"), 20);
        // Now the slot is taken again, so time alone must not let the sword be picked up.
        Drive("wait 2\nexpect drops = 1");
        Local.Inventory.Clear(20);
        Drive("wait-for drops = 0");
        // Wear and enchantment must survive the way over the ground.
        Assert.True(Local.Inventory.SlotArray[20] is SlotItem { durability: 7, enchantment: 2 });
    }

    [Fact]
    public void Every_item_and_listed_block_has_a_model_as_a_drop_and_can_be_picked_up()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        // The databases have gaps, which `OfType` removes together with the hidden blocks' absence
        // from the list.
        foreach (var data in ItemDataBase.dataBase.Concat<BaseData?>(BlockDataBase.blockDb.Where(static block => block?.IsHideInInventory() == false)).OfType<BaseData>())
        {
            // An empty bar makes the first slot the place where the item must arrive.
            Local.QuickBar.ClearAll();
            DropEntity.Spawn(SlotProvider.Create(data, 1), Player.Transform.Position, -1, isRandom: false);
            // Also proves that the previous item disappeared when it was picked up.
            var drop = Assert.Single(DropEntity.All);
            Assert.True(drop.SceneObject.GetInChildren<MeshFilter>()?.SharedMesh is not null, $"{data.Name} has no model");
            Assert.True(drop.TriggerAction(Player) && Local.QuickBar.SlotArray[0].Holds(data), $"{data.Name} was not picked up");
        }
    }

    /// <summary>
    /// The first three cases stay straight because the tip is below the start, too steeply above it
    /// or too near.
    /// </summary>
    [Theory]
    [InlineData(6, -1, false)]
    [InlineData(6, 2.5f, false)]
    [InlineData(2, 0.5f, false)]
    [InlineData(6, 1.5f, true)]
    public void Only_a_long_flat_fishing_line_sags(float distance, float height, bool isCurved)
    {
        var (points, tip) = (new List<Vector3>(), new Vector3(distance, height, 0));
        FishingRodRenderingHelper.AddLinePoints(points, Vector3.Zero, tip);
        Assert.Equal((Vector3.Zero, tip, isCurved), (points[0], points[^1], points.Count > 2));
        // A straight line to (6, 1.5) would be 0.5 high at x = 2, whereas the sagging one dips to
        // -1/12 there, below its own start.
        Assert.Equal(isCurved, points.Exists(static point => Vector3.Distance(point, new(2, -1 / 12f, 0)) < 0.001f));
    }

    [Fact]
    public void Leaves_drop_only_seeds_that_grow_in_the_landscape()
    {
        EnterSurvival("seed=1 size=small biome=Savannah type=Flat bare=true mode=Survival");
        // Green leaves list the seeds of oaks and of baobabs.
        var drops = BlockDataBase.Instance.leafGreen.drops.Where(static drop => drop.baseData is ItemSeedData).ToArray();
        // With a single kind of seed the test could not show that one is held back.
        Assert.True(drops.Length > 1);
        // Spawns each seed in the cell above the player's, so that whatever appears is picked up.
        foreach (var drop in drops)
            WorldHost.Effects.SpawnDrop(drop, PlayerCell + new Vector3Int(0, 1, 0));
        Drive("wait 3\nexpect item-count oakSeed = 0\nexpect item-count baobabSeed = 1");
    }
}
