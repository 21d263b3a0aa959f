/*
 * Crafts in a running survival game through the same windows and buttons that a player uses, and
 * compares what is carried before and after. A typical test fills the containers with Hold, opens
 * a station with Open, selects a recipe, clicks Create and reads the result with DescribeCarried.
 * Stacks are written as text, such as "pickCopper 1 +3" for name, count and enchantment, both for
 * the input and for the expected result. Hold has to come before Open where the list should
 * reflect the new stacks from the start. The recipe file reader is tested directly, without a
 * world.
 */
namespace Tamberlyn.Game.Tests.UI;

public sealed class CraftingTests : SurvivalTest
{
    [Fact]
    public void A_craft_takes_one_held_set_and_gives_the_product_or_changes_nothing()
    {
        // An empty station means crafting by hand, and an empty tab keeps the one that is open.
        // The three cases with split oak planks hold five in different stacks. A workbench takes
        // four, so one is left however they are spread. Where the expected text equals the held
        // one, apart from its order, the craft must be refused without using anything up.
        EnterSurvival();
        (string Station, string Tab, string Held, string Recipe, string Expected)[] cases =
        [
            ("", "", "woodBirch 2", "PlankBirch", "plankBirch 4, woodBirch 1"),
            ("", "", "plankAcacia 5", "Workbench", "plankAcacia 1, workbench 1"),
            ("", "", "plankOak 3, plankOak 2", "Workbench", "plankOak 1, workbench 1"),
            ("", "", "plankOak 1, plankOak 4", "Workbench", "plankOak 1, workbench 1"),
            ("", "", "plankOak 1, plankOak 1, plankOak 3", "Workbench", "plankOak 1, workbench 1"),
            ("workbench", "Tab3", "plankOak 3, stick 2", "PickWood", "pickWood 1"),
            ("grinder", "", "oreLapisLazuli 1", "GemLapisLazuli", "gemLapisLazuli 1"),
            // The player's level is too low.
            ("anvil", "Tab1", "ingotTitanium 3, stick 2", "PickTitanium", "ingotTitanium 3, stick 2"),
            ("anvil", "Tab1", "pickCopper 1 +3, ingotIron 2", "PickIron", "pickIron 1 +3"),
            ("enchantmentTable", "Tab2", "swordIron 1, gemAmethyst 2", "swordIron+gemAmethyst", "gemAmethyst 1, swordIron 1 +2"),
            ("enchantmentTable", "Tab2", "swordIron 1 +2, gemLapisLazuli 1", "swordIron+gemLapisLazuli", "gemLapisLazuli 1, swordIron 1 +2"),
            ("alchemyTable", "", "bottleEmpty 1, appleRed 2", "SmallHealthPotion", "smallHealthPotion 1"),
            ("magicTable", "", "bottleEmpty 1, appleRed 2", "SmallHealthPotion", "smallHealthPotion 1"),
        ];
        foreach (var (station, tab, held, recipe, expected) in cases)
        {
            Hold(held);
            var menu = Open(station);
            if (tab != "")
                Drive($"click object {tab}");
            // Looked up after the tab was clicked, since the entries belong to the open tab. First
            // throws if the recipe isn't listed.
            menu.SelectEntry(menu.AvailableCraftEntries.First(entry => entry.data!.Name == recipe));
            Drive("click object Create");
            // The recipe stands on both sides so that a failure names the case.
            Assert.Equal((recipe, expected), (recipe, DescribeCarried()));
            Local.playerInterface.CloseAllWindows();
        }
    }

    [Fact]
    public void The_enchantment_table_says_why_an_enchanted_sword_takes_no_better_gem()
    {
        EnterSurvival();
        // The sword has the lower enchantment +1, while an amethyst would give +2. Even this
        // improvement is refused.
        Hold("swordIron 1 +1, gemAmethyst 1");
        var menu = Open("enchantmentTable");
        Drive("click object Tab2");
        menu.SelectEntry(menu.AvailableCraftEntries.First(static entry => entry.data!.outputItem!.Name == "swordIron"));
        const string Reason = "Already enchanted. It takes only one gem.";
        Assert.Contains(Reason, menu.data.outputDescription.Value);
        // The reason is shown twice: in the description on selection, and as a tip after the
        // click, which must leave sword and gem as they were.
        Drive("wait 0.2\nclick object Create");
        Assert.Equal((Reason, "gemAmethyst 1, swordIron 1 +1"), (Local.playerInterface.tipsView.Message, DescribeCarried()));
    }

    [Fact]
    public void The_selected_recipe_stays_selected_while_the_player_carries_other_things()
    {
        EnterSurvival();
        Hold("woodBirch 1");
        var menu = Open("");
        Drive("click object RecipeWorkbench");
        // Four planks are just enough for a workbench. They land in the quick bar, so clearing
        // that one makes the recipe unavailable again, while the log stays in the inventory.
        Local.PickUpBlock(CreateSlot("plankOak", 4));
        RunFrames(2);
        Assert.True(menu.GetSelectedEntry() is { isAvailable: true, data.Name: "Workbench" });
        Local.QuickBar.ClearAll();
        RunFrames(2);
        Assert.True(menu.GetSelectedEntry() is { isAvailable: false, data.Name: "Workbench" });
    }

    [Fact]
    public void Holding_the_button_crafts_ever_faster_until_the_ingredients_run_out_and_moves_no_recipe()
    {
        EnterSurvival();
        Hold("woodBirch 9");
        var menu = Open("");
        Drive("click object RecipePlankBirch");
        // Taken before any crafting, for the comparison at the end: a recipe that moved under the
        // resting pointer would make the held button craft something else.
        var order = menu.AvailableCraftEntries.ConvertAll(static entry => entry.data!.Name);
        // The right button must craft nothing, even when held for a second on the button.
        Drive("mouse object Create\nhold right 1");
        Assert.Equal("woodBirch 9", DescribeCarried());
        // Two crafts fit into 1.2 seconds: 9 - 2 = 7 logs and 2 * 4 = 8 planks. The next press
        // uses up the other seven, which gives 9 * 4 = 36 planks.
        Drive("hold left 1.2");
        Assert.Equal("plankBirch 8, woodBirch 7", DescribeCarried());
        Drive("hold left 4");
        Assert.Equal("plankBirch 36", DescribeCarried());
        Assert.Equal(order, menu.AvailableCraftEntries.ConvertAll(static entry => entry.data!.Name));
    }

    [Fact]
    public void Recipes_of_a_short_list_are_where_they_were_whatever_the_player_carries()
    {
        EnterSurvival();
        Hold("plankBirch 8");
        var menu = Open("");
        var order = menu.AvailableCraftEntries.ConvertAll(static entry => entry.data!.Name);
        Local.playerInterface!.CloseAllWindows();
        Hold("woodBirch 1");
        Open("");
        // Reads the menu of the first visit again, so the comparison relies on Open bringing back
        // the same menu object.
        Assert.Equal(order, menu.AvailableCraftEntries.ConvertAll(static entry => entry.data!.Name));
    }

    [Fact]
    public void What_could_be_made_at_the_last_visit_is_in_the_same_places_again()
    {
        EnterSurvival();
        Hold("plankOak 20");
        var menu = Open("workbench");
        Drive("click object Tab2");
        var known = GetAvailable();
        Local.playerInterface!.CloseAllWindows();
        Hold("plankOak 20, stone 40");
        Open("workbench");
        Assert.Equal(known, GetAvailable().Take(known.Count));
        // Makes sure that the stone did add recipes. Otherwise the comparison above would hold
        // without showing that new ones are placed behind the known ones.
        Assert.NotEqual(known.Count, GetAvailable().Count);

        List<string> GetAvailable() => menu.AvailableCraftEntries.Where(static entry => entry.isAvailable).Select(static entry => entry.data!.Name).ToList();
    }

    [Theory]
    [InlineData("enchantmentTable", "helmetIron", "gemAmethyst 1", "helmetIron+gemAmethyst", "helmetIron 1 +2")]
    [InlineData("anvil", "helmetCopper", "ingotIron 3", "HelmetIron", "helmetIron 1")]
    public void Worn_armor_is_improved_without_taking_it_off(string station, string worn, string held, string recipe, string expected)
    {
        EnterSurvival();
        Hold(held);
        // Hold doesn't touch the equipment, so the helmet is put on separately.
        Local.Equipment.Update(CreateSlot(worn), Equipment.HEAD);
        var menu = Open(station);
        Drive("click object Tab3");
        menu.SelectEntry(menu.AvailableCraftEntries.First(entry => entry.data!.Name == recipe));
        Drive("click object Create\nexpect no object YesNoDialogView");
        // CarriedStacks includes worn armor, so the first value shows that the ingredients are
        // used up and no second helmet exists. The other one shows that the product is still on
        // the head.
        Assert.Equal((expected, expected), (DescribeCarried(), Describe(Local.Equipment.SlotArray[Equipment.HEAD])));
    }

    [Fact]
    public void A_station_that_somebody_removes_closes_its_window()
    {
        EnterSurvival();
        Hold("oreIron 1, oreCoal 1");
        Open("furnace");
        // The block is removed during the second that smelting takes. The wait of 1.2 seconds goes
        // past its end, so a craft that was still running would have used up the ore and the coal.
        Drive("click object RecipeIngotIron\nclick object Create\nset-block ~ ~ ~2 air\nwait 1.2\nexpect no object FurnaceCraftMenu");
        Assert.Equal("oreCoal 1, oreIron 1", DescribeCarried());
    }

    [Fact]
    public void The_list_opens_at_its_top()
    {
        EnterSurvival();
        var list = Open("workbench").data.craftList;
        // Zero is the lower end of the list. The position of the content differs from zero there,
        // which is checked below so that the test can't pass with a list too short to scroll.
        list.VerticalPosition = 0;
        var bottom = list.Content.AnchoredPosition;
        // The player still aims at the workbench, so a right click opens it again.
        Drive("key Escape\nwait 0.1\nclick right\nwait 0.1");
        Assert.True(list.SceneObject.ActiveInHierarchy && bottom != Vector2.Zero);
        Assert.Equal(Vector2.Zero, list.Content.AnchoredPosition);
    }

    [Theory]
    [InlineData("", "", "plankBirch 3, woodBirch 1", "PlankBirch", "plankBirch 7")]
    [InlineData("enchantmentTable", "Tab2", "swordIron 1, gemAmethyst 1", "swordIron+gemAmethyst", "swordIron 1 +2")]
    [InlineData("anvil", "Tab1", "pickCopper 1 +3, ingotIron 2", "PickIron", "pickIron 1 +3")]
    public void A_product_joins_its_stack_or_takes_the_slot_of_what_it_was_made_from(string station, string tab, string held, string recipe, string expected)
    {
        EnterSurvival();
        // Slot 4 of both containers is tried, as the product has to return to where its ingredient
        // or its stack was, in the quick bar as well as in the inventory.
        foreach (var container in (Inventory[])[Local.QuickBar, Local.Inventory])
        {
            Hold(held);
            // Out of the slot that a new stack would take.
            var made = Local.Inventory.SlotArray[0];
            Local.Inventory.Clear(0);
            container.Update(made, 4);
            var menu = Open(station);
            if (tab != "")
                Drive($"click object {tab}");
            menu.SelectEntry(menu.AvailableCraftEntries.First(entry => entry.data!.Name == recipe));
            Drive("click object Create");
            // For the planks, 3 + 4 = 7 end up in slot 4. Comparing everything carried as well
            // rules out a second stack elsewhere.
            Assert.Equal((expected, expected), (DescribeCarried(), Describe(container.SlotArray[4])));
            Local.playerInterface.CloseAllWindows();
        }
    }

    [Theory]
    [InlineData(2, "woodOak 2")]
    [InlineData(1, "plankOak 4")]
    public void Without_room_nothing_is_consumed_unless_the_last_ingredient_makes_room(int logs, string expected)
    {
        EnterSurvival();
        Hold($"woodOak {logs}");
        // Fills the inventory first and then the quick bar. The loop ends when both refuse another
        // stack.
        while (Local.Inventory.TryAddToEmptySlot(CreateSlot("stone")) || Local.QuickBar.TryAddToEmptySlot(CreateSlot("stone")))
        {
        }
        Drive("key J\nclick object RecipePlankOak\nclick object Create\nexpect drops = 0");
        // Split into whole stacks, so that the name and the count have to match exactly. With two
        // logs, one would keep its slot and four planks would find no room. With a single log, its
        // slot becomes free for them.
        Assert.Contains(expected, DescribeCarried().Split(", "));
        Assert.Equal(logs > 1, Local.playerInterface!.tipsView.Message == "Inventory is full");
    }

    [Theory]
    [InlineData("plankAcacia 10", "BedWhite", "plankAcacia")]
    [InlineData("limestone 6", "Furnace", "limestone")]
    [InlineData("dirt 1", "Furnace", "stone")]
    public void A_recipe_that_cannot_be_made_shows_the_ingredients_that_the_player_is_closest_to(string held, string recipe, string expected)
    {
        EnterSurvival();
        Hold(held);
        var menu = Open("workbench");
        Drive("click object Tab2");
        menu.SelectEntry(menu.AvailableCraftEntries.First(entry => entry.data!.Name == recipe));
        // Only the beginning is compared, because more text may follow the title. With dirt, which
        // doesn't help with a furnace, stone is shown.
        Assert.StartsWith(BlockDataBase.blockDb.First(block => block?.Name == expected)!.GetTranslatedTitle(), menu.data.inputTitles[0].Value);
    }

    [Fact]
    public void The_furnace_takes_a_second_and_checks_again_at_its_end()
    {
        EnterSurvival();
        Hold("oreIron 3, oreCoal 2");
        Open("furnace");
        // The first click yields an ingot after about a second. The second one is followed by a
        // change of recipe, so its smelting must end without a result: one ore and one coal are
        // gone in total, not two.
        Drive("""
            click object RecipeIngotIron
            click object Create
            wait 0.5
            expect item-count ingotIron = 0
            wait-for item-count ingotIron = 1
            click object Create
            click object RecipeIngotCopper
            wait 1.2
            """);
        Assert.Equal("ingotIron 1, oreCoal 1, oreIron 2", DescribeCarried());
    }

    [Fact]
    public void Holding_the_button_smelts_until_the_fuel_runs_out()
    {
        EnterSurvival();
        Hold("oreIron 4, oreCoal 3");
        Open("furnace");
        // Three pieces of coal allow three ingots at one second each, so five seconds are enough,
        // and the fourth ore stays.
        Drive("click object RecipeIngotIron\nmouse object Create\nhold left 5");
        Assert.Equal("ingotIron 3, oreIron 1", DescribeCarried());
    }

    /// <summary>
    /// The count 65 is just above the limit. In the last case the second recipe differs in count
    /// and in the order of its ingredients, and has wool as an alternative, yet one of its
    /// alternatives equals the first recipe.
    /// </summary>
    [Theory]
    [InlineData("{make: nothing, from: {stick: 1}}", "no item or block named 'nothing'")]
    [InlineData("{make: torch}", "needs 'from'")]
    [InlineData("{make: torch, from: {stick: 65}}", "from 1 to 64")]
    [InlineData("{make: torch, from: {stick: 1, bone: 1, wool: 1}}", "one or two ingredients")]
    [InlineData("{make: torch, from: {stick: 1, bone: 1}}\n- {make: torch, count: 2, from: [{wool: 1}, {bone: 1, stick: 1}]}", "same ingredients twice")]
    public void A_faulty_recipe_is_reported(string recipe, string expected)
    {
        var error = Assert.Throws<DataException>(() => RecipeFile.Read(DataNode.Parse(new StringReader($"- {recipe}"), "test"), groups: null));
        Assert.Contains(expected, error.Reason);
    }

    /// <summary>
    /// Crafting by hand opens with a key, a station with a right click on a block that is placed
    /// two cells away. A later call replaces the block in that cell. The two frames let the window
    /// fill its list before a test reads it.
    /// </summary>
    static CraftMenuBase Open(string station)
    {
        var hub = Local.playerInterface;
        if (station == "")
            Drive("key J");
        else
            Drive($"set-block ~ ~ ~2 {station}\naim ~ ~ ~2\nwait 0.2\nclick right");
        RunFrames(2);
        return hub.currentView!.Get<CraftMenuBase>()!;
    }

    /// <summary>Puts the stacks into the inventory and the quickbar in turn.</summary>
    static void Hold(string stacks)
    {
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        // The stack with index 0 goes to the inventory, 1 to the quick bar, 2 to the inventory
        // again. Using empty slots keeps equal stacks apart, which the cases with split planks
        // need.
        foreach (var (index, words) in stacks.Split(", ").Select(static stack => stack.Split(' ')).Index())
        {
            var slot = CreateSlot(words[0], int.Parse(words[1]));
            // The third word is optional and may have its plus sign, which int.Parse accepts: "+3"
            // gives 3. The cast means that only items, not blocks, can be given one.
            if (words is [_, _, var enchantment])
                ((SlotItem)slot).enchantment = int.Parse(enchantment);
            (index % 2 == 0 ? Local.Inventory : Local.QuickBar).TryAddToEmptySlot(slot);
        }
    }

    /// <summary>
    /// Sorted as text, so the result doesn't depend on slots or containers. Expected strings have
    /// to be in this order too: "gemAmethyst 1, swordIron 1 +2".
    /// </summary>
    static string DescribeCarried() =>
        string.Join(", ", Local.CarriedStacks.Select(Describe).Order());

    static string Describe(Slot slot) => $"{slot.baseData?.Name} {slot.count}{(slot.EnchantmentLevel > 0 ? $" +{slot.EnchantmentLevel}" : "")}";
}
