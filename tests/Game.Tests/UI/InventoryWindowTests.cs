/*
 * Clicks, drags and types in the inventory, chest, equipment and catalogue windows of a running
 * game, then checks where the items ended up. Tests put stacks directly into Local.Inventory and
 * Local.QuickBar, act through the window, and read the slots back as text. Parse and Describe
 * translate between a slot and text such as "stone 20", with empty text for an empty slot. Object
 * names count from 1 and slot arrays from 0, so InventorySlot12 shows index 11.
 */
namespace Tamberlyn.Game.Tests.UI;

public class InventoryWindowTests : SurvivalTest
{
    static PlayerInterface Hud => Local.playerInterface;

    static string Describe(Slot slot) => slot.baseData is null ? "" : $"{slot.baseData.Name} {slot.count}";

    /// <summary>
    /// Text without exactly two parts gives an empty slot: "" splits into one part, "stone 20" into
    /// a name and a count.
    /// </summary>
    static Slot Parse(string stack) => stack.Split(' ') is [var name, var count] ? CreateSlot(name, int.Parse(count)) : new Slot();

    /// <summary>
    /// Builds one script with a click line per name, so the clicks happen in the given order.
    /// </summary>
    static void Click(params string[] names) => Drive(string.Join('\n', names.Select(static name => $"click object {name}")));

    [Fact]
    public void Health_stays_in_view_while_a_window_is_open()
    {
        EnterSurvival();
        foreach (var key in "IUJ")
        {
            Drive($"key {key}\nwait 0.1");
            // The main view is hidden behind a window, so the health icons have to be shown by
            // something outside it.
            Assert.False(Hud.mainView.SceneObject.ActiveSelf);
            Assert.Contains(Hud.SceneObject.GetAllInChildren<Image>(), static icon => icon is { SceneObject.ActiveInHierarchy: true, Transform.Parent.SceneObject.Name: "Health" });
            Drive($"key {key}\nwait 0.1");
        }
    }

    [Fact]
    public void The_second_click_stacks_or_swaps_and_the_drop_zone_throws()
    {
        EnterSurvival();
        Drive("key I");
        (string First, string Second, string FirstAfter, string SecondAfter)[] cases =
        [
            ("stone 20", "", "", "stone 20"),
            ("stone 20", "stone 30", "", "stone 50"),
            ("stone 50", "stone 40", "stone 64", "stone 26"),
            ("swordIron 1", "swordIron 1", "swordIron 1", "swordIron 1"),
            ("stone 5", "bread 2", "bread 2", "stone 5"),
        ];
        // A stack holds 64 stones: 50 on 40 fills the target to 64 and leaves 90 - 64 = 26 in the
        // source. Swords do not stack and change places, which looks like no change, and different
        // items are swapped.
        foreach (var (first, second, firstAfter, secondAfter) in cases)
        {
            Local.Inventory.Update(Parse(first), 11);
            Local.QuickBar.Update(Parse(second), 0);
            Click("InventorySlot12", "BarSlot1");
            Assert.Equal((firstAfter, secondAfter), (Describe(Local.Inventory.SlotArray[11]), Describe(Local.QuickBar.SlotArray[0])));
        }
        // The pointer stays on the slot while its content changes, so the tool tip has to follow
        // the slot and not only the pointer.
        Drive("mouse object InventorySlot12");
        foreach (var (stack, title) in new[] { ("bread 1", "Bread"), ("stone 5", "Stone") })
        {
            Local.Inventory.Update(Parse(stack), 11);
            RunUntil(() => Hud.tipsView.Message?.StartsWith(title, StringComparison.Ordinal) == true, static () => $"The tool tip is {Hud.tipsView.Message}");
        }
        // The bar slot still holds the 5 stones of the last case. The click near the corner of the
        // screen is outside the window and throws them as one drop.
        Click("BarSlot1");
        EventSystem.Click(new(5, 5));
        Drive("wait-for drops = 1\nexpect held = none\nkey I\nexpect no object InventoryMenu");
    }

    [Fact]
    public void Dragging_and_shift_clicks_move_a_stack_and_escape_only_closes_the_window()
    {
        EnterSurvival();
        Local.Inventory.Update(Parse("stone 20"), 11);
        Local.QuickBar.ClearAll();
        Drive("key I\ndrag object InventorySlot12 object BarSlot2 0.2\nexpect slot 2 = stone 20\nexpect no object DraggedIcon");
        Drive("drag object BarSlot2 object BarSlot3 0.2\nexpect slot 3 = stone 20");
        // The shift click sends the stack back to the inventory, so slot 3 is empty but the count
        // stays 20. Escape must be used up by closing the window and not open the pause menu as
        // well.
        Drive("press LeftShift\nclick object BarSlot3\nrelease LeftShift\nexpect slot 3 = none\nexpect item-count stone = 20\nkey Escape\nwait 0.1\nexpect no object InventoryMenu\nexpect no object PauseMenu");
    }

    [Fact]
    public void What_a_shift_click_takes_from_a_chest_joins_a_stack_in_the_quickbar()
    {
        EnterSurvival();
        // With no bread in the inventory, the only stack to join is the one in the quickbar.
        Local.Inventory.ClearAll();
        Local.QuickBar.Update(Parse("bread 3"), 2);
        Drive("set-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nclose-chest bread 2\nopen-chest ~2 ~ ~\nwait-for object ChestMenu");
        // 3 in the quickbar and 2 from the chest make 5.
        Drive("press LeftShift\nclick object ChestSlot1\nrelease LeftShift\nexpect slot 3 = \"bread 5\"");
    }

    [Fact]
    public void The_hud_and_the_open_inventory_follow_god_mode_and_the_game_mode()
    {
        EnterSurvival();
        Local.QuickBar.Update(CreateSlot("swordIron"), 0);
        Drive("key I\nexpect object ThrowAll\nexpect no object BuildingTab");
        // The sword in the first slot has a durability bar, which must be hidden in god mode,
        // where the window also offers building tabs in place of ThrowAll.
        var bar = Hud.quickbarView!.quckbarEntryArray[0].durabilityGO;
        foreach (var isGod in new[] { true, false })
        {
            Player.ChangeGodModeLPC(isGod);
            Drive(isGod ? "wait-for object BuildingTab\nexpect no object ThrowAll" : "wait-for object ThrowAll\nexpect no object BuildingTab");
            Assert.Equal(!isGod, bar.ActiveSelf);
        }
        WorldEntity.Instance!.ChangeWorldMode(WorldMode.Battle);
        // In battle mode there is no crafting: the inventory opens without its button and the key
        // for the craft menu does nothing.
        Drive("expect no object Left\nkey I\nexpect no object CraftButton\nkey J\nexpect no object PlayerCraftMenu");
        WorldEntity.Instance.ChangeWorldMode(WorldMode.Survival);
        // The inventory is still open from before, so the button has to come back without opening
        // the window again.
        Drive("wait-for object CraftButton\nkey J\nexpect object PlayerCraftMenu");
    }

    [Fact]
    public void A_search_never_touches_the_slots_that_it_hides()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        foreach (var (index, stack) in new[] { (0, "bread 2"), (1, "bone 3"), (7, "ingotIron 4"), (9, "ingotGold 5") })
            Local.Inventory.Update(Parse(stack), index);
        Drive("give stone 6\nkey I\nclick object Search\ntype \"INGOT\"");
        // The search leaves the two ingots in the first two cells, so InventorySlot3 is a blank
        // cell in front of a hidden slot. Putting the stone there must not write to the inventory,
        // and ThrowAll may throw only the two stacks that are shown.
        Click("BarSlot1", "InventorySlot3", "ThrowAll");
        Drive("click \"Yes\"\nwait-for drops = 2");
        Assert.Equal(["bread 2", "bone 3", "stone 6"], Local.CarriedStacks.Select(Describe));
    }

    [Fact]
    public void Armor_goes_only_into_its_own_cell_and_is_thrown_when_taken_off_without_room()
    {
        EnterSurvival();
        Local.Inventory.Update(Parse("helmetIron 1"), 30);
        Drive("give swordIron\nkey U");
        // The sword is refused by the helmet's cell, and the helmet ends up at index 0 although
        // the last click is on WornSlot6.
        Click("BarSlot1", "WornSlot1", "ArmorSlot1", "WornSlot6");
        Assert.Equal(["helmetIron 1", "", "", "", "", ""], Local.Equipment.SlotArray.Select(Describe));
        Assert.Equal(((ItemArmorsData)Parse("helmetIron 1").baseData!).defence, State.armor);

        // Fills every free slot with rods, so that the helmet has nowhere to go when it is taken
        // off and must drop.
        while (Local.TryAddSlot(CreateSlot("rod"))) { }
        Click("WornSlot1", "ArmorSlot1");
        Drive("wait-for drops = 1");
        Assert.Equal(0, State.armor);
    }

    [Fact]
    public void The_equipment_window_exchanges_any_things_between_inventory_and_quickbar()
    {
        EnterSurvival();
        Local.Inventory.Update(Parse("swordIron 1"), 0);
        Drive("give swordWood\nkey U");
        Click("InventorySlot1", "BarSlot1");
        Assert.Equal(("swordIron 1", "swordWood 1"), (Describe(Local.QuickBar.SlotArray[0]), Describe(Local.Inventory.SlotArray[0])));

        // Three ways to put on armor: a shift click, a right click and two clicks on the same
        // cell. Each must replace the boots worn before.
        foreach (var (armor, click) in ((string, string)[])
        [
            ("bootsIron 1", "press LeftShift\nclick object ArmorSlot1\nrelease LeftShift"), ("bootsCopper 1", "click object ArmorSlot1 right"),
            ("bootsGold 1", "click object ArmorSlot1\nclick object ArmorSlot1"),
        ])
        {
            // This also overwrites the pair that the previous round moved back to index 1.
            Local.Inventory.Update(Parse(armor), 1);
            // Each piece is shown once: as spare armor, and not in the inventory below.
            Assert.Equal(1, Hud.equipmentMenu.SceneObject.GetAllInChildren<SlotEntry>().Count(cell => cell.SceneObject.ActiveInHierarchy && Describe(cell.slot) == armor));
            Drive(click);
            Assert.Equal(["", "", "", "", "", armor], Local.Equipment.SlotArray.Select(Describe));
        }
        // Putting on the gold boots returned the copper ones to the slot they came from.
        Assert.Equal("bootsCopper 1", Describe(Local.Inventory.SlotArray[1]));
        // A right click takes the boots off, which frees the cell for a pair coming from the
        // quickbar.
        Drive("click object WornSlot6 right");
        Local.QuickBar.Update(Parse("bootsIron 1"), 2);
        Drive("click object BarSlot3 right");
        Assert.Equal("bootsIron 1", Describe(Local.Equipment.SlotArray[Equipment.BOOTS]));
        Drive("click object WornSlot6 right");
        Assert.Equal(0, Local.Equipment.GetItemCount());

        // A shield is held, not worn, so it lies with the other things.
        Local.Inventory.Update(Parse("shieldWood 1"), 2);
        Assert.DoesNotContain(Hud.equipmentMenu.armorList.InventoryEntryArray, static cell => cell.slot.baseData?.Name == "shieldWood");
    }

    [Fact]
    public void The_catalogue_copies_into_the_quickbar_and_never_writes_the_inventory()
    {
        EnterWorld($"{FlatWorld} mode=Building");
        var before = Local.Inventory.SlotArray.Select(Describe).ToArray();
        // The search finds what is on another page than the open one.
        Drive("key I\nclick object NaturalTab\nclick object Search\ntype \"iron helm\"");
        // The first two clicks copy the helmet into the bar. The others go between a bar slot and
        // the catalogue and back and forth within it, and must neither add a second helmet nor use
        // up the plank.
        Click("InventorySlot1", "BarSlot2", "BarSlot1", "InventorySlot1", "InventorySlot1", "InventorySlot2");
        Drive("expect slot 2 = helmetIron 1\nexpect item-count helmetIron = 1\nexpect item-count plankOak = 1");
        // The catalogue is drawn in the inventory's cells, so a careless click handler could store
        // its items there.
        Assert.Equal(before, Local.Inventory.SlotArray.Select(Describe));

        // The lever is found by a word that does not occur in its Name. Control+A replaces the old
        // search text, while the later "board" is added to it and makes "switchboard", which
        // matches nothing.
        Drive("click object Search\nkey Control+A\ntype \"switch\"");
        Assert.Contains(Hud.inventoryMenu.InventoryEntryArray, static cell => cell.slot.baseData?.Name == "lever");
        Drive("expect no \"Nothing found\"\ntype \"board\"\nexpect \"Nothing found\"");
    }

    [Fact]
    public void Random_clicks_across_inventory_chest_and_equipment_never_change_the_number_of_items()
    {
        EnterSurvival();
        // A fixed seed repeats the same clicks on every run, so a failure can be reproduced.
        var random = new Random(5);
        string[] stacks = ["stone 50", "stone 9", "bread 2", "helmetIron 1", "helmetCopper 1", "bootsIron 1", "swordIron 1", "shieldIron 1"];
        // 24 stacks from a list of 8 put each kind in three times, which gives the clicks stacks
        // to join and armor to exchange.
        for (var i = 0; i < 24; i++)
            Local.Inventory.TryAddToEmptySlot(Parse(stacks[i % stacks.Length]));
        // A wearing item in a plain slot, which its cell replaces.
        Local.QuickBar.Update(new Slot(CreateSlot("cuirassIron").baseData, 1), 0);
        Drive("set-block ~2 ~ ~ chest");
        // The tally is taken before any click and must hold after each one. Worn pieces have to be
        // part of CarriedStacks, or putting on armor would look like a loss.
        var (chestCell, expected) = (PlayerCell + new Vector3Int(2, 0, 0), Tally(Local.CarriedStacks));
        var wornCount = 0;
        for (var round = 0; round < 90; round++)
        {
            Hud.CloseAllWindows();
            Action[] open = [Hud.ShowInventory, Hud.ShowEquipment, () => ChestInteractEntity.TryOpen(chestCell)];
            // The window changes every round in a cycle of 3 and the search text in a cycle of 2,
            // so each window is clicked both with and without a search.
            open[round % open.Length]();
            Hud.currentView!.GetInChildren<InputField>()?.Text = round % 2 == 0 ? "" : "o";
            var grids = Hud.currentView.GetAllInChildren<InventoryMenuBase>().ToArray();
            for (var click = 0; click < 40; click++)
            {
                var cells = grids[random.Next(grids.Length)].InventoryEntryArray;
                cells[random.Next(cells.Count)].button.Click();
                // Reads the chest from the world's saved data instead of the window, so an item
                // that is shown but not stored counts as lost. A chest without an entry counts as
                // empty.
                var stored = new Inventory(WorldEntity.Instance!.chestSaveDictionary.GetValueOrDefault(chestCell)?.inventory);
                Assert.Equal(expected, Tally([.. Local.CarriedStacks, .. stored.Stacks]));
            }
            // Each worn piece must lie at the index meant for its kind, however the clicks brought
            // it there.
            Assert.All(Local.Equipment.Stacks, static slot => Assert.Equal(Equipment.GetIndexForAutoPlace(slot.baseData), Local.Equipment.GetIndex(slot)));
            wornCount += Local.Equipment.GetItemCount();
        }
        // The checks above would also pass if no click ever moved anything, so this makes sure
        // that armor was worn and the chest was used.
        Assert.True(wornCount > 0 && WorldEntity.Instance!.chestSaveDictionary[chestCell].inventory is not null, "The clicks reached neither equipment nor chest");

        // Sums by name and sorts, so moving, splitting or joining stacks changes nothing: "stone
        // 50" and "stone 9" count as "stone 59".
        static string Tally(IEnumerable<Slot> slots) =>
            string.Join(", ", slots.GroupBy(static slot => slot.baseData!.Name).Select(static group => $"{group.Key} {group.Sum(static slot => slot.count)}").Order());
    }

    [Fact]
    public void What_is_picked_up_joins_a_stack_that_has_room()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        Local.Inventory.Update(Parse("stone 60"), 11);
        Local.PickUpBlock(Parse("stone 10"));
        // Of the 10 stones, 4 fill the stack from 60 to 64 and the other 6 start a new stack in
        // the first quickbar slot.
        Assert.Equal(["stone 64", "stone 6"], Local.CarriedStacks.Select(Describe));
        Assert.Equal("stone 6", Describe(Local.QuickBar.SlotArray[0]));
    }

    [Fact]
    public void The_question_before_throwing_everything_closes_with_the_inventory()
    {
        EnterSurvival();
        Drive("key I\nclick object ThrowAll\nwait-for object YesNoDialogView");
        // Closing the windows from code leaves the question unanswered, and it must not stay
        // behind without its inventory.
        Hud.CloseAllWindows();
        Drive("wait 0.1\nexpect no object YesNoDialogView");
    }

    [Fact]
    public void The_inventory_button_is_framed_until_it_has_been_opened_once()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        Drive("wait 0.1\nexpect no object InventoryButton/Highlight");
        // The first item brings the frame; opening and closing the window once removes it, while
        // the button itself stays.
        Local.Inventory.Add(Parse("bread 1"));
        Drive("wait 0.1\nexpect object InventoryButton/Highlight\nkey I\nwait 0.1\nkey I\nwait 0.1\nexpect object InventoryButton\nexpect no object InventoryButton/Highlight");
    }

    [Fact]
    public void The_equipment_button_is_framed_until_the_player_has_looked_at_new_armor()
    {
        EnterSurvival();
        // A sword is not armor and brings no frame, but boots do.
        Drive("give swordWood\nwait 0.1\nexpect no object EquipmentButton/Highlight\ngive bootsLeather\nwait 0.1\nexpect object EquipmentButton/Highlight");
        // Looking clears the frame only for armor owned so far, so the helmet given afterwards
        // brings it back.
        Drive("key U\nwait 0.1\nkey U\nwait 0.1\nexpect no object EquipmentButton/Highlight\nkey 2\ngive helmetLeather\nwait 0.1\nexpect object EquipmentButton/Highlight");
    }
}
