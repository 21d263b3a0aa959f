/*
 * Plays through what the mouse buttons and touches do to blocks, items, bodies and stations. Enter
 * starts a world with empty slots; the tests then give items, aim and click through Drive scripts,
 * and read the result from the script's expectations or from the local player. Ahead, the cell two
 * in front of the player, is where most of it happens. Waits between the steps matter, because a
 * hit has a cooldown that would swallow or delay the next click.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>The mouse buttons in a survival world. The player stands on flat ground and faces +z.</summary>
public class ActionTests : SurvivalTest
{
    /// <summary>
    /// Worked out anew at each use, so it moves along when a test teleports the player.
    /// </summary>
    static Vector3Int Ahead => PlayerCell + new Vector3Int(0, 0, 2);

    /// <summary>
    /// The cast fails if the hand is empty or holds something without durability, so a tool must be
    /// in hand.
    /// </summary>
    static int Durability => ((SlotItem)Local.HandSlot!).durability;

    /// <summary>
    /// Adds up the quick bar and the inventory, so it doesn't matter where an item ended up.
    /// </summary>
    static int Count(string name) => Local.QuickBar.Stacks.Concat(Local.Inventory.Stacks).Where(slot => slot.baseData!.Name == name).Sum(static slot => slot.count);

    /// <summary>
    /// Clears what a player starts with, so that counts and the held item depend on the test alone.
    /// </summary>
    void Enter(string options = SurvivalWorld)
    {
        EnterSurvival(options);
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        Drive("teleport ~ ~ ~");
    }

    [Fact]
    public void The_end_of_the_world_is_announced_at_each_approach()
    {
        Enter();
        // The places form one walk. At 10 the player is out of the announcing range but not far
        // enough away for a return to 5 to count as new; only after the middle of the world is the
        // far edge announced again.
        foreach (var (place, expected) in new[] { ("5 66 120", true), ("10 66 120", false), ("5 66 120", false), ("120 66 120", false), ("120 66 252", true) })
        {
            // Clears the last message, which would otherwise be taken for a new one.
            Local.playerInterface.ShowToolTip("");
            Drive($"teleport {place}\nwait-for loaded = true\nwait 0.1");
            Assert.Equal((place, expected), (place, Local.playerInterface.tipsView.Message == "The world ends here."));
        }
    }

    [Fact]
    public void The_right_tool_breaks_a_block_in_fewer_hits_and_wears_by_each()
    {
        Enter();
        // Stone has 16 hit points. A sword loses two points to the block, and two more to its area swing.
        foreach (var (tool, enchantment, wear) in new[] { ("pickIron", 0, 3), ("pickIron", 1, 2), ("axeWood", 1, 16), ("swordIron", 0, 64) })
        {
            Drive($"give {tool}\nset-block ~ ~ ~2 stone\naim ~ ~ ~2\nwait 1");
            ((SlotItem)Local.HandSlot!).enchantment = enchantment;
            // The wear gives the number of hits: the iron pick needs 3, or 2 when enchanted, and
            // the axe 16 at one hit point each. The sword also needs 16, at 4 points a hit, which
            // makes 64.
            var before = Durability;
            HoldUntilBroken();
            Assert.Equal((tool, wear), (tool, before - Durability));
        }

        Drive("give pickIron\nset-block ~ ~ ~2 stone\nwait 1");
        ((SlotItem)Local.HandSlot!).durability = 1;
        // The hit uses up the last point of durability. The tool is gone and the stone stands, yet
        // the damage to the stone must remain.
        Drive("click left\nexpect held = none\nexpect block ~ ~ ~2 = stone");
        Assert.Equal(3, BlockDamageSystem.Instance.GetOrCreateBlockDamage(Ahead).materialId);
    }

    [Fact]
    public void A_click_ends_at_the_first_body_and_operates_only_what_is_in_front_of_it()
    {
        Enter();
        // The chest is opened once with nothing in the way. This shows that it is within reach, so
        // that the later failure to open is due to the villager.
        Drive("set-block ~ ~ ~5 chest\nset-block ~ ~1 ~5 chest\naim ~ ~1 ~5\nclick right\nwait-for chest-open = true\nkey Escape\nwait-for chest-open = false");
        var villager = CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(0, 0, 3), CharacterDataBase.Find("citizenIdle")!.id)!;
        villager.ChangeState(CharacterSystem.traderState);
        // The villager stands between player and chest. The click must neither open the chest, nor
        // place the plank, nor pour out the water.
        Drive("wait 0.2\nclick right\nwait 0.5\nexpect chest-open = false\ngive plankOak\nclick right\nexpect held = plankOak 1\ngive bucketWater\nclick right\nexpect held = bucketWater 1");

        // The lever is nearer than the villager, so it is operated although a body stands behind
        // it and a block is in hand.
        Drive("give plankOak\nset-block ~ ~ ~2 dirt\nset-block ~ ~1 ~2 lever\naim ~ ~1 ~2 bottom\nclick right");
        Assert.NotEqual("0", Read("block-state ~ ~1 ~2"));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.4f, false)]
    [InlineData(0.8f, true)]
    public void A_friend_covers_a_station_unless_too_near_to_be_seen(float offset, bool covers)
    {
        Enter();
        Drive("set-block ~2 ~ ~2 workbench\naim ~2 ~ ~2");
        // The component is switched off so that the friend stays where it is put. It stands on the
        // diagonal towards the workbench: an offset of 0.4 is about 0.57 away, and 0.8 about 1.13.
        var friend = new SceneObject("Friend").Add<PlayerEntity>();
        (friend.Enabled, friend.Transform.Position) = (false, Player.Transform.Position + new Vector3(offset, 0, offset));
        // The centre is at half the height, so the capsule stands with its feet at the friend's
        // position.
        var body = friend.SceneObject.Add<CapsuleCollider>();
        (body.Center, body.Radius, body.Height) = (new(0, 0.9f, 0), 0.3f, 1.8f);
        Drive($"click right\nwait-for {(covers ? "\"Wave\"" : "\"Workbench\"")}");
    }

    [Fact]
    public void A_bed_is_sown_row_after_row_from_one_place()
    {
        Enter();
        // A tuft of grass stands between the player and the bed.
        Drive("fill ~-1 ~-1 ~2 ~1 ~-1 ~4 dirt\nset-block ~ ~ ~1 herbGreen\ngive wheatSeed 10");
        // The nearest row is sown first, so its sprouts stand in the line of sight to the rows
        // behind. The aim must pass through them to the soil.
        for (var z = 2; z <= 4; z++)
            for (var x = -1; x <= 1; x++)
            {
                Drive($"aim ~{x} ~-1 ~{z} top");
                Assert.Equal(PlayerCell + new Vector3Int(x, -1, z), Local.Actions.blockSelector!.Cell);
                Drive($"click right\nexpect block ~{x} ~ ~{z} = sprout");
            }
        // Nine cells used nine of the ten seeds. The player now stands on the bed, before its last
        // row.
        Drive("expect held = wheatSeed 1\nteleport ~ ~ ~3\naim ~ ~-1 ~1 top");
        foreach (var plant in new[] { "sprout", "herbGreen", "bushWheat" })
        {
            // The message is the same for each plant, so an old one would end the wait too early.
            Local.playerInterface.ShowToolTip("");
            Drive($"set-block ~ ~ ~1 {plant}\nclick right\nwait-for \"Something is already growing here.\"\nexpect held = wheatSeed 1");
        }
        // Over a plant the selector marks the plant and not the soil, so the hit below removes the
        // plant and leaves the soil as it is.
        Assert.Equal(PlayerCell + new Vector3Int(0, 0, 1), Local.Actions.blockSelector!.Cell);
        Drive("hold left 0.5\nexpect block ~ ~ ~1 = air\nexpect block ~ ~-1 ~1 = dirtCult");
    }

    [Fact]
    public void A_plant_tells_when_it_will_be_grown()
    {
        Enter();
        // Watermelons take 44 hours in this biome.
        Drive("console \"set_time 0.5\"\nset-block ~ ~-1 ~2 dirt\ngive watermelonSeed 2\naim ~ ~-1 ~2 top\nclick right");
        Assert.Equal("It will be fully grown in 2 days.", Local.playerInterface.tipsView.Message);
        Drive("click right");
        Assert.Equal("Something is already growing here. It will be fully grown in 2 days.", Local.playerInterface.tipsView.Message);
        // Of the 44 hours 20 are left after this, which moves the message from two days to
        // tomorrow.
        LightDayNight.Instance!.PassTime(24);
        // Another slot is chosen, so the click asks about the plant without trying to sow; the
        // first sentence of the message is then missing.
        Drive("key Digit2\nclick right");
        Assert.Equal("It will be fully grown tomorrow.", Local.playerInterface.tipsView.Message);
    }

    [Fact]
    public void A_click_during_the_cooldown_still_hits_once()
    {
        Enter();
        Drive("give pickIron\nset-block ~ ~ ~2 stone\naim ~ ~ ~2\nwait 1");
        var before = Durability;
        // The second click falls within the cooldown of the first. It must be carried out
        // afterwards, once: two hits cost the pick 2 points.
        Drive("click left\nwait 0.05\nclick left\nwait 1");
        Assert.Equal(2, before - Durability);
    }

    [Theory]
    [InlineData(SurvivalWorld)]
    [InlineData(FlatWorld + " mode=Building")]
    public void No_tool_or_weapon_breaks_blocks_more_slowly_than_the_bare_hand(string world)
    {
        Enter(world);
        // Enter has emptied the slots, so the first measurement is that of the bare hand.
        var seconds = Measure();
        // One of each family; hitDelay is what tells them apart.
        foreach (var name in new[] { "pickWood", "axeWood", "shovelWood", "hammerWood", "daggerWood", "swordWood", "warHammerWood" })
        {
            Local.QuickBar.ClearAll();
            Drive($"give {name}");
            Assert.True(Measure() <= seconds + 0.05f, name);
        }

        float Measure()
        {
            // Two blocks in a row, so that the time includes the pause between hits and the change
            // to the next block. The wait lets the cooldown of the last measurement run out.
            Drive("set-block ~ ~ ~2 clay\nset-block ~ ~ ~3 clay\naim ~ ~ ~2\nwait 1.5");
            var start = Time.Now;
            Input.FeedButton(0, true);
            RunUntil(static () => BlockUtil.IsAir(BlockProvider.Get(Ahead + new Vector3Int(0, 0, 1))));
            Input.FeedButton(0, false);
            RunFrames(2);
            return Time.Now - start;
        }
    }

    [Fact]
    public void Hitting_with_a_granted_item_that_does_not_wear_keeps_it()
    {
        Enter();
        Drive("set-block ~ ~ ~2 stone\naim ~ ~ ~2");
        foreach (var name in new[] { "bread", "arrowIron" })
        {
            Local.QuickBar.ClearAll();
            // These items have no durability to lose, and a hit must not take one from the stack
            // instead.
            Local.AddToInventory(CreateSlot(name, 3));
            Drive($"hold left 0.8\nexpect held = {name} 3");
        }
    }

    [Fact]
    public void Picking_a_block_in_god_mode_keeps_the_held_stack()
    {
        Enter();
        // The picked block takes the hand, and the pick that was there must be moved and not
        // overwritten.
        Drive("set-block ~ ~ ~2 dirt\naim ~ ~ ~2\ngive pickIron\nconsole \"god\"\nclick middle\nexpect held = dirt 1\nexpect item-count pickIron = 1");
    }

    [Fact]
    public void Each_button_keeps_to_its_own_actions()
    {
        Enter();
        State.hunger = 10;
        // Hunger is below its maximum, so eating is possible throughout and would show. First, the
        // right button must not mine.
        Drive("set-block ~ ~ ~2 dirt\naim ~ ~ ~2\ngive pickIron\nhold right 2\nexpect block ~ ~ ~2 = dirt");
        Assert.Equal(Ahead, Local.Actions.blockSelector!.Cell);
        Drive("click middle\nexpect held = pickIron 1");
        // The left button mines even with food in hand; the right one eats on the next line.
        Drive("give bread 2\nhold left 1.6\nexpect block ~ ~ ~2 = air\nexpect hunger <= 10\nexpect held = bread 2");
        Drive("hold right 1.5\nexpect hunger > 10\nexpect held = bread 1");
        // The gate takes the right button before the bread does, so nothing is eaten however long
        // it is held.
        Drive("wait 1\nset-block ~ ~ ~2 gateWood\naim ~ ~ ~2\nhold right 1.5\nexpect block-state ~ ~ ~2 = 8\nexpect held = bread 1");
        Drive("aim ~ ~9 ~2");
        RunFrames(2);
        Assert.Null(Local.Actions.blockSelector.Cell);
    }

    [Fact]
    public void With_touch_a_tap_places_or_operates_and_a_hold_mines_eats_or_shoots()
    {
        // The setting is needed just while the world is entered. It is shared, so it is put back
        // even if entering fails.
        Keys.Instance.touchControls = true;
        try
        {
            Enter();
        }
        finally
        {
            Keys.Instance.touchControls = false;
        }
        SettingsManager.CrosshairToggle = false;
        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        Drive("give dirt 2\naim ~ ~-1 ~2 top");
        Touch(TouchPhase.Began);
        Touch(TouchPhase.Ended);
        Drive("expect block ~ ~ ~2 = dirt\nexpect held = dirt 1");
        // Without a mouse nothing is aimed at between touches, so the selector is empty once the
        // finger is lifted.
        Assert.Null(Local.Actions.blockSelector!.Cell);
        Touch(TouchPhase.Began);
        RunUntil(static () => Local.Actions.blockSelector.Cell == Ahead);
        Drive("wait-for block ~ ~ ~2 = air");
        Touch(TouchPhase.Ended);

        State.hunger = 10;
        Drive("give bread 2");
        Touch(TouchPhase.Began);
        Drive("wait-for held = bread 1");
        Touch(TouchPhase.Ended);

        Local.Inventory.Add(CreateSlot("arrowWood"));
        Drive("give bowIron");
        Touch(TouchPhase.Began);
        // Holding draws the bow and keeps the arrow; lifting the finger shoots it.
        Drive("wait-for activity = charging\nexpect item-count arrowWood = 1");
        Touch(TouchPhase.Ended);
        // A tap on the chest opens it although a bow is in hand.
        Drive("expect item-count arrowWood = 0\nset-block ~ ~ ~2 chest\naim ~ ~ ~2");
        Touch(TouchPhase.Began);
        Touch(TouchPhase.Ended);
        Drive("expect chest-open = true");

        void Touch(TouchPhase phase)
        {
            // The same finger id joins the beginning and the end into one touch. The frames in
            // between let the game see each phase.
            Input.FeedTouch(1, center, phase);
            RunFrames(2);
        }
    }

    [Fact]
    public void Only_a_real_placement_uses_up_the_block_and_is_reported()
    {
        Enter();
        var placed = new List<Vector3Int>();
        Local.Actions.BlockBuildByPlayer += (_, cell) => placed.Add(cell);
        // The glass takes the cell of the door's upper half, so nothing may be placed, used up or
        // reported.
        Drive("give door 2\nset-block ~ ~1 ~2 glassBlue\naim ~ ~-1 ~2 top\nclick right\nexpect held = door 2");
        Drive("set-block ~ ~1 ~2 air\nwait 0.2\nclick right\nexpect block ~ ~1 ~2 = door\nexpect held = door 1");
        // A door fills two cells but is reported once, with its lower cell, and the failed attempt
        // not at all.
        Assert.Equal([Ahead], placed);
    }

    [Fact]
    public void Every_cell_of_a_large_block_breaks_all_of_it_for_one_drop()
    {
        Enter();
        // One block for each combination of direction and number of parts is enough.
        foreach (var block in BlockDataBase.blockDb.OfType<BlockData>().Where(static block => block.isPartBlock).DistinctBy(static block => (block.isPartVertical, block.additionalParts.Length)))
        {
            var hit = new HitInfo { isHitBlockBuilding = true, blockBuildPos = PlayerCell + new Vector3Int(0, 0, 6), side = 1 }.WithBlock(PlayerCell + new Vector3Int(0, -1, 6));
            // Planned before building, while the cells are free, to learn which cells the block
            // will take.
            var cells = Array.ConvertAll(BlockPlacement.Plan(hit, block, static _ => false), static change => change.Position);
            Local.Actions.BuildBlock(hit, block, destroyItemInHands: false);
            RunFrames(5);
            Assert.All(cells, cell => Assert.Equal(block.id, BlockProvider.Get(cell)));
            // The hits go round the cells from the last to the first: with two cells they fall on
            // the last, the first, the last again. Their damage must add up as if it were one
            // block.
            for (var i = 0; i < block.durability; i++)
                Local.Actions.ActionHitBlock(new HitInfo().WithBlock(cells[^(i % cells.Length + 1)]));
            Drive("wait 1");
            Assert.All(cells, static cell => Assert.True(BlockUtil.IsAir(BlockProvider.Get(cell))));
            // The drop may lie on the ground or have been picked up already, so both are counted
            // together.
            Assert.Equal((block.Name, 1), (block.Name, DropEntity.All.Count(drop => drop.Stack.Id == block.id) + Count(block.Name)));
        }
    }

    [Fact]
    public void Every_block_with_a_model_or_without_a_collider_can_be_aimed_at()
    {
        Enter();
        foreach (var block in BlockDataBase.blockDb.OfType<BlockData>().Where(static block => block is { shape: BlockShape.Custom, isPartBlock: false } or { id: BlockDataBase.PortalID }))
        {
            // If the aim passed through the block, the stone behind it would be selected, and the
            // cell would be wrong.
            Drive($"set-block ~ ~ ~3 stone\nset-block ~ ~ ~2 {block.Name} 2\naim ~ ~ ~2");
            Assert.Equal((block.Name, Ahead), (block.Name, Local.Actions.blockSelector!.Cell));
        }
    }

    [Fact]
    public void Beds_and_stations_hold_their_pose_until_they_are_left()
    {
        Enter();
        Drive("give stone\nset-block ~ ~ ~2 anvil\naim ~ ~ ~2\nclick right");
        Assert.True(Player.animator.GetModelBool(PlayerEntity.ModelBool.IsSmithing));
        // Closing the window is what ends the pose, so no other step may be needed.
        Local.playerInterface.CloseAllWindows();
        Assert.False(Player.animator.GetModelBool(PlayerEntity.ModelBool.IsSmithing));

        // The magic table has no block id, so it can't be placed and aimed at.
        Local.Actions.InteractBlock(new HitInfo { interactedBlockData = BlockDataBase.Instance.magicTable });
        Assert.True(Local.playerInterface.magicTableCraftMenu.SceneObject.ActiveSelf);
        Local.playerInterface.CloseAllWindows();

        // The bed is placed by a click, not by a command, and is then used with a second one.
        Drive("set-block ~ ~ ~2 air\ngive bedRed\naim ~ ~-1 ~2 top\nclick right\nwait 0.2\naim ~ ~ ~2\nclick right");
        Assert.True(Local.restInBedInteraction.IsResting);
        Drive("wait 0.3\nclick left");
        Assert.False(Local.restInBedInteraction.IsResting);
    }

    [Fact]
    public void Containers_are_exchanged_one_for_one()
    {
        Enter();
        Drive("set-block ~ ~-1 ~2 air\naim ~ ~-1 ~2 top\ngive bucketWater");
        // The block in front is removed too, which opens the view down into the hole.
        Drive("set-block ~ ~-1 ~1 air\naim ~ ~-2 ~2 top\nclick right\nexpect block ~ ~-1 ~2 = water\nexpect held = bucketEmpty 1");
        // One bucket of the stack is filled and goes elsewhere, while the other stays in hand
        // empty.
        Drive("give bucketEmpty 2\nclick right\nexpect held = bucketEmpty 1");
        Assert.Equal(1, Count("bucketWater"));
        Drive("give smallSpeedPotion\nhold right 1.5\nexpect held = bottleEmpty 1");

        // In god mode the potion isn't used up, so there must be no empty bottle either.
        Player.ChangeGodModeLPC(true);
        Drive("wait 1.1\ngive smallSpeedPotion\nhold right 1.5\nexpect held = smallSpeedPotion 1");
        Assert.Equal(0, Count("bottleEmpty"));
    }

    [Fact]
    public void Nothing_changes_a_world_that_forbids_building()
    {
        Enter(FlatWorld + " mode=Adventure");
        // Covers the blocks around the player, so a change beside the aimed cell is noticed as
        // well.
        const string Hash = "world-hash ~-3 ~-2 ~-3 ~3 ~3 ~3";
        var before = Read(Hash);
        Drive("aim ~ ~-1 ~2 top");
        // One item for each way to change the world: placing, lighting, pouring, sowing and
        // spawning. None may be used up.
        foreach (var item in new[] { "plankOak", "flint", "bucketWater", "birchSeed", ItemDataBase.dataBase.OfType<ItemEggData>().First().Name })
            Drive($"give {item}\nclick right\nwait 0.2\nexpect held = {item} 1");
        Drive("expect \"You can't place blocks in adventure mode.\"\nhold left 3");
        Assert.Equal(before, Read(Hash));
    }

    [Fact]
    public void Overlays_replace_each_other_and_end_when_their_cell_is_filled()
    {
        Enter();
        var hint = BlockOverlay.Spawn(BlockOverlay.OverlayType.TutorialPlaceBlock, 5, Ahead, requireBlock: false);
        // Same cell as the hint, which has to give way although its time isn't over.
        var preview = BlockOverlay.Spawn(BlockOverlay.OverlayType.BlockPreview, 4, Ahead, requireBlock: true);
        RunFrames(2);
        Assert.Equal((false, true), (hint.Exists(), preview.Exists()));
        Drive("set-block ~ ~ ~2 stone");
        RunFrames(2);
        Assert.False(BlockOverlay.Contains(Ahead));
    }

    /// <summary>
    /// The button is released only when the block is gone, and two more frames let the game notice,
    /// so the next tool doesn't start with a held button.
    /// </summary>
    static void HoldUntilBroken()
    {
        Input.FeedButton(0, true);
        RunUntil(static () => BlockUtil.IsAir(BlockProvider.Get(Ahead)));
        Input.FeedButton(0, false);
        RunFrames(2);
    }
}
