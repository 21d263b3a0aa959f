/*
 * Checks how quests start, count, complete and are saved, and where the guidance sends the player.
 * Tests enter a world, change it or the inventory with scripted commands, and then compare the
 * state of the quest system, which is static and shared, with what the player should see. Some
 * events are raised directly on QuestSystem to test counting without real crafting or building.
 * The guidance reacts over several frames, so its targets are awaited with wait-for or RunUntil,
 * while a fixed wait before an expectation proves that something stays as it is.
 */
namespace Tamberlyn.Game.Tests.Core.Quests;

public sealed class QuestTests : SurvivalTest
{
    static QuestSystem Quests => QuestSystem.Instance;

    static PlayerInterface Hub => Local.playerInterface;

    [Fact]
    public void The_quest_and_the_pointer_switch_are_saved_and_a_typed_command_locks_the_world()
    {
        // With the tutorial marked as done, the world opens without a quest. Quest 2 in the
        // reopened world can then only come from the save.
        PlayerPrefs.SetBool(TutorialManager.COMPLTE_TUTORIAL, true);
        EnterSurvival();
        Drive("expect quest = none\nexpect no object QuestMessage\nexpect no object QuestsButton\nstart-quest 2");
        Hub.questMessageView.TogglePointers();
        LeaveWorld();

        EnterSurvival();
        Drive("expect quest = 2\nwait-for \"Make a workbench\"\nexpect no object QuestCompleted");
        Assert.False(QuestSystem.PointersEnabled);
        // A command that comes from a script leaves the quest alone, however often it runs.
        ConsoleManager.OnEnterCommand("set_time 12", isScript: true);
        // The first typed command only warns.
        ChatSender.Send("set_time 12");
        Drive("expect quest = 2");
        ChatSender.Send("set_time 12");
        // Quest 2 asks for this workbench, so without the lock the event would complete it and
        // show the window.
        QuestSystem.RaiseCraft(CreateSlot("workbench"));
        Drive("expect no object QuestMessage\nexpect no object QuestCompleted");
        LeaveWorld();

        EnterSurvival();
        // The lock is stored with the world in place of a quest number, so it outlasts leaving and
        // entering.
        Assert.Equal(QuestSystem.Locked, QuestSystem.questId);
        LeaveWorld();

        EnterWorld();
        Drive("start-quest 0");
        Assert.Equal(QuestSystem.Locked, QuestSystem.questId);
    }

    /// <summary>
    /// The player stands at 116 66 116. The buried log is about 3.6 blocks away, yet the one in the
    /// open at 8 blocks is marked. A new log at 5 blocks does not take the mark over, but one at 2
    /// blocks does, so small gains do not make the target jump while the player walks. The last
    /// part leaves a tamed cow as the only creature, and the hunting quest then has no target.
    /// </summary>
    [Fact]
    public void The_marked_tree_stays_marked_on_the_way_and_an_own_animal_is_no_prey()
    {
        EnterSurvival();
        Drive("""
            teleport 116 66 116
            # Nobody would find a nearer one under the ground.
            set-block 118 63 116 woodOak
            set-block 124 66 116 woodOak
            start-quest 0
            wait-for quest-target = 124 66 116
            set-block 111 66 116 woodOak
            wait 3
            expect quest-target = 124 66 116
            set-block 118 66 116 woodOak
            wait-for quest-target = 118 66 116
            spawn cow 120 66 120
            wait-for creatures = 1
            tame cow
            start-quest 6
            wait 1
            expect quest-target = none
            """);
    }

    /// <summary>
    /// The rock in the open is 15 blocks away and still wins over the one 2 blocks below the
    /// player's feet, which becomes the target only once the open one is gone. The coal and the
    /// iron touch no air of the cave, so the guidance has to accept buried ore. Inside the cave,
    /// the stone at 118 62 117 borders on its air, while the one at 117 61 116 meets it only at an
    /// edge and is passed over.
    /// </summary>
    [Fact]
    public void Rock_in_the_open_comes_before_nearer_rock_under_the_lawn_and_only_ores_that_nobody_sees_are_dug_out()
    {
        EnterSurvival();
        Drive("""
            teleport 116 66 116
            fill 90 61 90 142 64 142 dirt
            # Under the lawn: stone in the earth, and in the wall of a dark cave.
            set-block 116 64 116 stone
            fill 118 62 116 120 63 116 air
            set-block 118 62 117 stone
            set-block 131 66 116 stone
            start-quest 22
            wait-for quest-target = 131 66 116
            wait 2
            expect quest-target = 131 66 116
            set-block 131 66 116 air
            wait-for quest-target = 116 64 116
            set-block 121 63 118 oreCoal
            set-block 112 62 112 oreIron
            start-quest 23
            wait-for quest-target = 121 63 118
            start-quest 27
            wait-for quest-target = 112 62 112
            # In the cave, its own walls come first.
            set-block 117 61 116 stone
            teleport 119 62 116
            start-quest 22
            wait-for quest-target = 118 62 117
            """);
    }

    [Fact]
    public void The_guidance_for_a_door_stays_at_the_gap_in_the_wall_wherever_the_player_looks()
    {
        EnterSurvival();
        // Two wooden columns, three blocks high, leave a gap of one block at x = 113. Commands
        // record them as changes, so that record has to be emptied before they can pass for
        // natural.
        Drive("teleport 116 66 116\nfill 114 66 114 114 68 114 woodOak\nfill 112 66 114 112 68 114 woodOak\nwait 0.5");
        // These trees were always there, and the gap between them is no doorway.
        WorldEntity.Instance!.Edits.changedDuringPlayBlocks.Clear();
        // The room is one block wide, closed at z = 124 and open at z = 120, which is the doorway.
        // Its cell stays the target while the player turns away, and also from the inside at z =
        // 122. The last click aims at the floor at z = 121, one cell behind the gap, and the door
        // must still stand at z = 120.
        Drive("""
            # Without a doorway, they follow the view.
            give door
            start-quest 20
            aim 118 65 116 top
            wait-for quest-target = 118 66 116
            # A narrow room without a roof, whose doorway faces the player.
            fill 115 66 120 117 67 124 dirt
            fill 116 66 120 116 67 123 air
            aim 116 65 118 top
            wait-for quest-target = 116 66 120
            look 900 0 0.5
            wait 1
            expect quest-target = 116 66 120
            teleport 116 66 122
            wait 1
            expect quest-target = 116 66 120
            teleport 116 66 116
            # Through the gap, the crosshair is on the floor of the room.
            aim 116 65 121 top
            click right
            wait-for quest = 21
            expect block 116 66 120 = door
            """);
    }

    /// <summary>
    /// Aiming at the top of the dirt puts the ghost into the empty cell above it. The second aim is
    /// at that empty cell, where the crosshair may meet no block at all, so the click has to go by
    /// the ghost and not by a block that was hit.
    /// </summary>
    [Fact]
    public void A_click_on_the_ghost_places_the_block_there_also_in_front_of_the_sky()
    {
        EnterSurvival();
        Drive("""
            teleport 116 66 116
            set-block 116 66 119 dirt
            give workbench
            start-quest 3
            aim 116 66 119 top
            wait-for quest-target = 116 67 119
            aim 116 67 119
            click right
            wait-for quest = 4
            expect block 116 67 119 = workbench
            """);
    }

    [Fact]
    public void A_quest_whose_reward_was_paid_stays_completed_after_a_crash()
    {
        EnterSurvival();
        // The world file now holds quest 2. The completion that follows is deliberately not saved
        // with the world.
        Drive("start-quest 2\nsave");
        UseMainContext();
        // This moves the quest to 3. The world file still says 2, so the missing step has to come
        // from progress recorded elsewhere.
        Quests.CompleteQuest();
        // The files are what a crash in this moment leaves.
        AssertReopensWith(3);

        // Now the world file says 3 by itself, and restoring must not add the step a second time.
        Drive("save");
        AssertReopensWith(3);
        // After that save, nothing is left to restore, so a world that loads quest 0 stays at 0.
        QuestSystem.Load(0, enablePointers: true);
        QuestSystem.RestoreUnsavedProgress("Survival");
        Assert.Equal(0, QuestSystem.questId);

        static void AssertReopensWith(int quest)
        {
            // Closing the preferences first keeps values in memory from standing in for what has
            // reached their file.
            PlayerPrefs.Close();
            QuestSystem.Load(WorldSaveUtil.LoadDatFile("Survival").questId, enablePointers: true);
            QuestSystem.RestoreUnsavedProgress("Survival");
            Assert.Equal(quest, QuestSystem.questId);
        }
    }

    [Fact]
    public void What_is_done_of_a_quest_still_counts_when_the_world_is_continued()
    {
        PlayerPrefs.SetBool(TutorialManager.COMPLTE_TUTORIAL, true);
        EnterSurvival();
        Drive("start-quest 1");
        // The event alone adds the 4 planks. None are put into the inventory, so the 4 in the
        // reopened world must come from the saved count and not from a look at the player's goods.
        QuestSystem.RaiseCraft(CreateSlot("plankOak", 4));
        Drive("wait-for \"4/20\"");
        LeaveWorld();
        EnterSurvival();
        // Quest 4 starts at 0, which shows that the restored count belongs to quest 1 only.
        Drive("wait-for \"4/20\"\nstart-quest 4\nwait-for \"0/12\"");
    }

    [Fact]
    public void Only_matching_events_count_and_the_chain_can_end()
    {
        EnterSurvival();
        Drive("give woodOak 3\nstart-quest 0\nwait-for \"3/5\"");
        Local.Inventory.Add(CreateSlot("woodBirch", 2));
        // Starting the quest again counts the stock: 3 oak logs and 2 birch logs together make the
        // 5, because any wood will do.
        Drive("start-quest 0\nexpect quest = 1");
        // Quest 1 wants planks to be crafted. Sticks are the wrong product and placing a plank is
        // the wrong event, so only the third call moves the count, to 4.
        QuestSystem.RaiseCraft(CreateSlot("stick", 4));
        QuestSystem.RaisePlace(CreateSlot("plankOak").baseData!);
        QuestSystem.RaiseCraft(CreateSlot("plankOak", 4));
        Drive("wait-for \"4/20\"");

        var enchantment = Array.FindIndex(QuestDatabase.questDb, static quest => quest.questType == QuestData.QuestType.Enchant);
        Drive($"start-quest {enchantment}");
        var sword = (SlotItem)CreateSlot("swordIron");
        // The same sword is reported twice. Without an enchantment it must not count, and with one
        // it completes the quest.
        QuestSystem.RaiseCraft(sword);
        Drive($"expect quest = {enchantment}");
        sword.enchantment = 1;
        QuestSystem.RaiseCraft(sword);
        Assert.NotEqual(enchantment, QuestSystem.questId);

        var last = QuestDatabase.questDb.Length - 1;
        // Without the cycle, completing the last quest leaves the id one past the end of the array
        // instead of going back to 0. Code that looks up the current quest has to cope with that
        // id.
        Quests.cycleQuests = false;
        Drive($"start-quest {last}");
        Quests.CompleteQuest();
        // Gold is read after the last reward has been paid. A further event must neither pay again
        // nor bring a message back.
        var gold = Read("gold");
        QuestSystem.RaiseCraft(sword);
        Drive($"wait-for \"All quests completed!\"\nexpect no object QuestMessage\nexpect gold = {gold}");
        Assert.Equal(last + 1, QuestSystem.questId);
    }

    [Fact]
    public void The_quest_list_opens_at_the_current_quest()
    {
        EnterSurvival();
        Drive("start-quest 22\nkey Tab\nwait 0.3");
        var menu = Hub.questsMenu;
        var list = menu.SceneObject.GetInChildren<ScrollView>()!;
        var position = list.VerticalPosition;
        // Scrolling to entry 22 again must not move the list, which proves that opening it had
        // already brought the entry into view.
        list.ScrollIntoView((RectTransform)menu.entries[22].Transform);
        Assert.Equal(position, list.VerticalPosition, 0.001f);
    }

    [Fact]
    public void What_the_player_already_has_or_has_built_and_one_sip_complete_a_quest()
    {
        // One flask completes quests 11 and 12 in a row, and a single sip then completes 13.
        EnterSurvival();
        // The start equipment has a full flask.
        Drive("start-quest 11\nexpect quest = 13\ngive leatherFlaskWater\nhold right 1.4\nwait-for quest = 14");
        // The box of planks has 3 × 3 × 2 = 18 blocks and completes quests 15 and 16 without any
        // event. The standing door likewise covers both 19 and 20, although the player has none in
        // the inventory.
        Drive("fill ~5 ~ ~5 ~7 ~2 ~6 plankOak\nstart-quest 15\nexpect quest = 17\nset-block ~3 ~ ~3 door\nstart-quest 19\nexpect quest = 21");
        // With the door gone, quest 20 stays open. What counts is what stands in the world now,
        // not that a door was once placed.
        Drive("give pickCopper\nstart-quest 21\nexpect quest = 22\nset-block ~3 ~ ~3 air\nstart-quest 20\nexpect quest = 20");
    }

    [Fact]
    public void Goods_that_were_made_early_count_for_their_quest()
    {
        EnterSurvival();
        // Each pair is tried twice: with empty slots the quest must stay, and with the full amount
        // it must be passed. The id is only compared as greater, because the same goods may
        // complete the next quests too.
        foreach (var (quest, goods) in new[] { (1, "plankOak"), (4, "stick"), (6, "meatFried"), (7, "bonfire"), (9, "meatFried"), (18, "plankOak"), (19, "door"), (27, "ingotIron") })
        {
            Local.Inventory.ClearAll();
            Local.QuickBar.ClearAll();
            Drive($"start-quest {quest}\nexpect quest = {quest}\ngive {goods} {QuestDatabase.questDb[quest].amount}\nstart-quest {quest}\nexpect quest > {quest}");
        }
        Local.QuickBar.ClearAll();
        // Stock and events add up: 8 sticks in hand and 4 newly crafted ones make the 12.
        Drive("give stick 8\nstart-quest 4\nwait-for \"8/12\"");
        QuestSystem.RaiseCraft(CreateSlot("stick", 4));
        Drive("expect quest = 5");
    }

    [Fact]
    public void After_the_tutorial_the_first_quest_counts_with_and_without_a_look_at_the_list()
    {
        EnterSurvival();
        // Quest 0 is loaded and then shown as a step of the tutorial, so counting has to work
        // while the message still has its tutorial form.
        QuestSystem.Load(0, enablePointers: true);
        Hub.questMessageView.InitializeAsTutorialStep();
        Drive("wait-for \"Chop wood\"\nexpect object QuestMessage/Highlight");
        Local.PickUpBlock(CreateSlot("woodOak", 2));
        // The list shows three hints on its first opening only. Looking at it also ends the
        // highlight on the message, but the 2 logs counted before must survive.
        Drive("""
            expect "2/5"
            key Tab
            click object NextHint
            click object NextHint
            click object NextHint
            expect no object NextHint
            key Tab
            expect no object QuestMessage/Highlight
            expect quest = 0
            key Tab
            wait-for "Chop wood 2/5"
            expect no object NextHint
            key Escape
            """);
        // These complete the 5 logs, so the check moves to quest 0 and the highlight to quest 1.
        Local.PickUpBlock(CreateSlot("woodOak", 3));
        Drive("key Tab\nexpect object Quest0/Check\nexpect object Quest1/Highlight\nexpect no object Quest1/Check");
        Assert.Equal($"Completed 1/{QuestDatabase.questDb.Length}", Hub.questsMenu.completedTitle.Value);
        Assert.StartsWith("Reward 5/", Hub.questsMenu.rewardsTitle.Value);
    }

    [Fact]
    public void The_guidance_finds_the_closest_target_and_clears_up()
    {
        EnterSurvival();
        // The near log is about 6.7 blocks away and the far one 9. They are of different wood, so
        // both kinds must be found by one search.
        var (near, far) = (PlayerCell + new Vector3Int(6, 0, 3), PlayerCell + new Vector3Int(-9, 0, 0));
        Drive("set-block ~6 ~ ~3 woodOak\nset-block ~-9 ~ ~ woodBirch\nstart-quest 0");
        RunUntil(() => QuestSystem.currentQuestTarget == near);
        Drive("set-block ~6 ~ ~3 air");
        RunUntil(() => QuestSystem.currentQuestTarget == far);
        Drive("wait-for object QuestArrow");
        Assert.True(BlockOverlay.Contains(far) && !BlockOverlay.Contains(near));
        // The far log lies towards negative x, and the marker's Forward has to point the other
        // way, with an x between 0.95 and 1.
        Assert.InRange(-Local.questTargetMarker!.Forward.X, -1, -0.95f);
        // Switching the pointers off has to remove the arrow and the frame around the block, not
        // just stop updating them.
        Hub.questMessageView.TogglePointers();
        Drive("wait 0.1\nexpect no object QuestArrow");
        Assert.False(BlockOverlay.Contains(far));

        // The cat is nearest at 2 blocks but is no target of this quest. The pig at 6 comes before
        // the cow at 12.
        Drive("spawn cow ~ ~ ~12\nspawn pig ~ ~ ~6\nspawn cat ~ ~ ~2\nstart-quest 6\nwait-for quest-target != none");
        Assert.Equal(["pig"], GetHighlighted());
        // The meat comes before the next animal.
        Drive("hit pig 100\nwait-for drops > 0\nwait 0.1");
        Assert.Equal((Vector3Int.CellOf(DropEntity.All[0].Location), 0), (QuestSystem.currentQuestTarget, GetHighlighted().Count()));
        Drive("teleport ~ ~ ~6\nwait-for drops = 0");
        // The meat just collected would count for the quest when it starts again, so it has to go
        // first.
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        Drive("start-quest 6\nwait-for quest-target != none");
        Assert.Equal(["cow"], GetHighlighted());

        // The workbench lies in the inventory and not in the quickbar, so the guidance leads
        // through the inventory button to the slot. Opening and closing the inventory beforehand
        // removes the button's own first-time frame, which would otherwise satisfy the wait.
        Local.Inventory.Add(CreateSlot("workbench"));
        Drive("key I\nwait 0.1\nkey I\nstart-quest 3\nwait-for object InventoryButton/Highlight\nkey I\nwait 0.1");
        Assert.True(Hub.Transform.Find("HighlightHand")!.SceneObject.ActiveSelf);
        Assert.Empty(GetHighlighted());
        Assert.Equal("workbench", Hub.inventoryMenu.SceneObject.GetInChildren<Highlightable>()!.SceneObject.GetInParents<SlotEntry>()!.slot.baseData!.Name);
        // Dying puts the guidance back to its first step.
        Hub.ShowDeathScreen(true);
        Assert.Equal(0, Quests.Guidance.questStep);

        // A creature without an entity in the scene counts as not highlighted.
        static IEnumerable<string> GetHighlighted() => CreatureSystem.AllActiveCreatures
            .Where(static creature => creature.creatureEntity is { IsHighlighted: true }).Select(static creature => creature.CreatureData.Name);
    }

    [Fact]
    public void Whoever_loses_the_workbench_is_led_to_another_or_to_a_new_one()
    {
        EnterSurvival();
        var (near, far, tree) = (PlayerCell + new Vector3Int(6, 0, 0), PlayerCell + new Vector3Int(-9, 0, 0), PlayerCell + new Vector3Int(0, 0, -4));
        Local.Inventory.ClearAll();
        // These goods are enough while a workbench stands somewhere, so the guidance goes straight
        // to it.
        Local.Inventory.Add(CreateSlot("stick", 2));
        Local.Inventory.Add(CreateSlot("plankOak", 2));
        Drive("set-block ~6 ~ ~ workbench\nset-block ~-9 ~ ~ workbench\nset-block ~ ~ ~-4 woodOak\nstart-quest 5");
        // Each pair names the expected target and the command that takes it away. Without a
        // workbench, 2 planks are too few for a new one, which leads to the tree, and 4 more
        // planks end that step.
        foreach (var (target, next) in new[] { (near, "set-block ~6 ~ ~ air"), (far, "set-block ~-9 ~ ~ air"), (tree, "give plankOak 4") })
        {
            RunUntil(() => QuestSystem.currentQuestTarget == target);
            Drive(next);
        }
        // Crafting by hand happens at no place, so there is no target until the new workbench can
        // be set down.
        Drive("wait-for object CraftButton/Highlight\nwait-for \"first: Workbench. Press [J] to craft\"\nexpect quest-target = none\ngive workbench\nwait-for \"first: Workbench. Select it\"\naim ~ ~-1 ~2 top");
        var place = PlayerCell + new Vector3Int(0, 0, 2);
        RunUntil(() => QuestSystem.currentQuestTarget == place);
        Drive("wait 2\nexpect \"place it with\"\nclick right\nwait 2\nexpect \"Open the station\"");
        // The cell stays the target after the click, first as the place for the workbench and then
        // as the station to open.
        Assert.Equal(place, QuestSystem.currentQuestTarget);
        Assert.Equal("workbench", Read("block ~ ~ ~2"));
    }

    [Fact]
    public void A_station_that_the_player_has_packed_up_must_be_placed_first()
    {
        EnterSurvival();
        // Ore and coal are given so that only the furnace decides the next step. At the end the
        // player still carries one, but a furnace that stands nearby makes placing it unnecessary.
        Local.Inventory.Add(SlotProvider.Create(ItemDataBase.Instance!.oreIron, 5));
        Local.Inventory.Add(CreateSlot("oreCoal", 5));
        Drive("start-quest 28\nwait-for \"Open the station\"\ngive furnace\nwait-for \"place it with\"\nset-block ~ ~ ~3 furnace\nwait-for \"Open the station\"");
        RunUntil(() => QuestSystem.currentQuestTarget == PlayerCell + new Vector3Int(0, 0, 3));
    }

    [Fact]
    public void The_guidance_leads_to_missing_wood_before_it_leads_to_a_workbench_even_a_distant_one()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        var (workbench, tree) = (PlayerCell + new Vector3Int(0, 0, -40), PlayerCell + new Vector3Int(4, 0, 0));
        // The inventory is empty, so the tree at 4 blocks comes first. Logs lead to crafting by
        // hand, planks alone still do, and only planks together with sticks lead to the workbench
        // 40 blocks away.
        Drive("set-block ~ ~ ~-40 workbench\nset-block ~4 ~ ~ woodOak\nstart-quest 5");
        RunUntil(() => QuestSystem.currentQuestTarget == tree);
        Drive("wait-for \"Aim at the block\"\ngive woodOak 2\nwait-for \"to craft\"\nexpect object CraftButton/Highlight\nexpect quest-target = none");
        Local.Inventory.Add(CreateSlot("plankOak", 4));
        Drive("wait 1\nexpect \"to craft\"");
        Local.Inventory.Add(CreateSlot("stick", 4));
        RunUntil(() => QuestSystem.currentQuestTarget == workbench);

        // Who has used up the logs is led to a tree again.
        Drive("give woodOak\nstart-quest 1\nwait-for object CraftButton/Highlight\nexpect quest-target = none");
        // Nothing restarts the quest here, so the guidance itself has to notice that the logs are
        // gone and step back.
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        RunUntil(() => QuestSystem.currentQuestTarget == tree);
    }

    [Fact]
    public void The_guidance_leads_to_ore_and_furnace_while_a_product_lacks_ingots()
    {
        EnterSurvival();
        var (ingot, grinder, spellBook) = (FindQuest("ingotIron"), FindQuest("grinder"), FindQuest("bookMagic"));
        var workbench = PlayerCell + new Vector3Int(0, 0, 3);
        // Whoever has lost the ore that an earlier quest asked for needs new ore.
        Drive($"set-block ~3 ~ ~ oreIron\nset-block ~ ~ ~-3 furnace\nstart-quest {ingot}");
        RunUntil(() => QuestSystem.currentQuestTarget == PlayerCell + new Vector3Int(3, 0, 0));
        Drive("wait-for \"You need this first: Rough iron\"");
        Drive($"set-block ~ ~ ~-3 air\nset-block ~ ~ ~3 workbench\nstart-quest {grinder}");
        // With stone and coal at hand, the ore is the first thing that is missing. Once that is
        // there, the furnace is missing, and it is made at the workbench.
        Local.Inventory.Add(CreateSlot("stone", 20));
        Local.Inventory.Add(CreateSlot("oreCoal", 2));
        RunUntil(() => QuestSystem.currentQuestTarget == PlayerCell + new Vector3Int(3, 0, 0));
        Local.Inventory.Add(SlotProvider.Create(ItemDataBase.Instance!.oreIron, 2));
        Drive("wait-for \"You need this first: Furnace. Open the station\"");
        RunUntil(() => QuestSystem.currentQuestTarget == workbench);
        // A carried furnace has to be placed. As soon as one stands, the next thing missing is the
        // ingot, which is made there.
        Drive("give furnace\nwait-for \"You need this first: Furnace. Select it\"\nset-block ~-3 ~ ~ furnace\nwait-for \"You need this first: Iron ingot\"");
        RunUntil(() => QuestSystem.currentQuestTarget == PlayerCell + new Vector3Int(-3, 0, 0));
        Drive("give ingotIron 2");
        RunUntil(() => QuestSystem.currentQuestTarget == workbench);

        // Books are made. Nobody has to plunder a village for them.
        Drive($"set-block ~ ~ ~-2 bookshelf\nstart-quest {spellBook}");
        RunUntil(() => QuestSystem.currentQuestTarget == workbench);

        // This matches only quests with exactly one product of that name. If there is none, the
        // access to the id throws and the test fails.
        static int FindQuest(string product) => Array.Find(QuestDatabase.questDb, quest => quest.data is [{ } made] && made.Name == product)!.id;
    }

    [Fact]
    public void The_guidance_leads_to_an_animal_while_a_product_lacks_leather()
    {
        EnterSurvival();
        var book = Array.Find(QuestDatabase.questDb, static quest => quest.data is [{ Name: "book" }])!;
        // With the paper supplied, leather is the only ingredient that is missing.
        Local.Inventory.Add(CreateSlot("paper", 3));
        Drive($"set-block ~ ~ ~3 workbench\nspawn cow ~ ~ ~8\nstart-quest {book.id}\nwait-for \"You need this first: Leather\"");
        // The target is the cell one block above the animal's position, so it lies at its body and
        // not at its feet.
        Assert.Equal(Vector3Int.CellOf(CreatureSystem.AllActiveCreatures[0].Position + Vector3.UnitY), QuestSystem.currentQuestTarget);
    }

    [Fact]
    public void Invalid_quests_are_reported()
    {
        StartInLobby();
        (string Quest, string Error)[] cases =
        [
            ("text: quest1ChopWood, type: GetResourcesAny, data: log", "at least one quest must ask for more"),
            ("text: quest1ChopWood, type: GetResourcesAll, data: log", "'GetResourcesAll' is not one of"),
            ("text: noSuchText, type: Craft, data: stick", "No link for data"),
            ("text: quest1ChopWood, type: Place, data: stick", "no block named 'stick'"),
            ("text: quest1ChopWood, type: Craft, data: []", "'data' is missing"),
            ("text: quest1ChopWood, type: Craft, data: stick, amount: 0", "at least 1"),
            ("text: quest1ChopWood, type: Craft, data: stick, targets: [{type: Creature, ids: yeti}]", "no creature 'yeti'"),
        ];
        // Each text becomes a list with that single quest. Three braces in the interpolated string
        // yield one literal brace around the inserted text. Every case has one defect, and the
        // message must name it.
        foreach (var (quest, error) in cases)
            Assert.Contains(error, Assert.Throws<DataException>(() => QuestDatabase.Read(DataNode.Parse(new StringReader($"quests: [{{{quest}}}]"), "test"))).Message);
    }
}
