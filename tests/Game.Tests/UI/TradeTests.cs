/*
 * Buys from villagers through the trade window and checks gold, slots, the stock list and the
 * confirmation question. The first two tests spawn a trader two blocks away, open the window with
 * a right click and follow the balance from one purchase to the next. Another repeats the opening
 * from four blocks with different items in hand. The last one opens no window: it searches recipes
 * and block drops for a chain that would turn a good into more of itself.
 */
namespace Tamberlyn.Game.Tests.UI;

public sealed class TradeTests : SurvivalTest
{
    /// <summary>
    /// Looked up at each use, so it follows the current player interface.
    /// </summary>
    static TradeMenu Menu => Local.playerInterface.tradeMenu;

    [Fact]
    public void A_trade_takes_the_price_and_gives_one_unit_or_changes_nothing()
    {
        EnterSurvival();
        Local.Inventory.ClearAll();
        // Bread costs 10: two purchases take the balance from 25 to 5, and the third changes
        // nothing. The first click on Trade comes before a good is chosen and must cost nothing
        // either. Bread stays listed after it has become too expensive, and disappears only when
        // the window is opened again.
        Drive("""
            balance gold 25
            villager foodsTrader ~ ~ ~2
            wait-for villagers = 1
            aim ~ ~1 ~2
            click right
            wait-for object Good_bread
            expect no object Good_pieWhole
            click object Trade
            expect gold = 25
            click object Good_bread
            click object Trade
            expect slot 1 = "bread 1"
            click object Trade
            expect gold = 5
            expect slot 1 = "bread 2"
            expect object Good_bread
            click object Trade
            expect gold = 5
            key Escape
            click right
            wait-for object TradeMenu
            expect no object Good_bread
            """);

        // The condition does the work: it puts stone into the inventory, then into the quick bar,
        // until neither has an empty slot.
        while (Local.Inventory.TryAddToEmptySlot(CreateSlot("stone")) || Local.QuickBar.TryAddToEmptySlot(CreateSlot("stone")))
        {
        }
        // With no free slot the purchase must fail as a whole: the gold stays, and no carrot is
        // dropped on the ground.
        Drive("click object Good_carrot\nclick object Trade\nexpect gold = 5\nexpect item-count carrot = 0\nexpect drops = 0");

        // The handler is attached for a single attempt to buy bread with 5 gold, so exactly one
        // request for the gold shop is expected. Removing it works because two delegates for the
        // same list and method are equal.
        var requestedShops = new List<CurrencyType?>();
        CurrencyView.ShopRequested += requestedShops.Add;
        Drive("click object ShowAll\nclick object Good_bread\nclick object Trade\nexpect gold = 5\nexpect slot 1 = \"bread 2\"");
        CurrencyView.ShopRequested -= requestedShops.Add;
        Assert.Equal([CurrencyType.Gold], requestedShops);
        // False sorts before true and OrderBy keeps the order of equals, so the list matches its
        // sorted form only if the available goods come first.
        Assert.Equal(Menu.AvailableTradeEntries.OrderBy(static entry => !entry.isAvailable), Menu.AvailableTradeEntries);
    }

    [Fact]
    public void An_expensive_good_is_sold_after_a_question_and_a_cheap_one_joins_its_stack()
    {
        EnterSurvival();
        // Three arrows wait in slot 7, so that the final count shows whether the bought ones
        // joined them.
        Local.Inventory.Update(CreateSlot("arrowWood", 3), 7);
        // Holding the button over arrows spends gold without a question. Over the sword it only
        // opens the question, and the balance stays at 1000 until Yes is clicked, when the price
        // of 440 leaves 560.
        Drive("""
            balance gold 1000
            villager weaponsTrader ~ ~ ~2
            wait-for villagers = 1
            aim ~ ~1 ~2
            click right
            click object Good_arrowWood
            mouse object Trade
            hold left 2
            expect no object YesNoDialogView
            expect gold < 997
            balance gold 1000
            click object Good_swordIron
            mouse object Trade
            hold left 1
            expect gold = 1000
            click object No
            wait-for no object YesNoDialogView
            expect gold = 1000
            click object Trade
            click object Yes
            wait-for no object YesNoDialogView
            expect gold = 560
            expect item-count swordIron = 1
            """);
        Assert.True(Local.Inventory.SlotArray[7].count > 3);
    }

    [Fact]
    public void A_merchant_is_reached_equally_far_whatever_is_in_hand()
    {
        EnterSurvival();
        Drive("villager foodsTrader ~ ~ ~4\nwait-for villagers = 1\naim ~ ~1 ~4");
        foreach (var held in new[] { "stick", "daggerWood", "swordIron", "bowWood", "rod", "pickIron", "plankOak", "bread" })
        {
            // Emptied first, so that the item given next is the only one on the bar.
            Local.QuickBar.ClearAll();
            Drive($"give {held}\nclick right");
            Assert.True(Menu.SceneObject.ActiveInHierarchy, $"With {held} in hand");
            // The window has to close again, or the next item would pass on the window opened by
            // the previous one.
            Drive("key Escape\nwait 0.2");
        }

        var health = Read("villager-health foodsTrader");
        // A second of attacking with the dagger must leave the merchant's health as it was.
        Drive("give daggerWood\nhold left 1");
        Assert.Equal(health, Read("villager-health foodsTrader"));
    }

    /// <summary>Traders buy nothing back, so a profit would need a good that is free, or one that crafting and mining multiply.</summary>
    [Fact]
    public void No_good_is_free_or_can_be_converted_into_more_of_itself()
    {
        StartInLobby();
        var recipes = Directory.EnumerateFiles(Path.Combine(Assets.Root, "DataBase/Recipes"), "*.yaml").Select(Path.GetFileNameWithoutExtension)
            .Where(static name => name != "Groups").SelectMany(static name => RecipeFile.Load(name!));
        // Maps each item to what it can become and at what rate. Two of an item making one gives
        // 0.5, and the cast keeps that from becoming 0. Only ingredient sets with a single
        // ingredient count, and a block's drops count at the upper end of their range.
        var conversions = recipes
            .SelectMany(static recipe => recipe.inputs.Select(static set => set.Ingredients.ToArray()).Where(static set => set.Length == 1)
                .Select(set => (From: set[0].Data, To: recipe.outputItem!, Rate: (float)recipe.outputCount / set[0].Count)))
            .Concat(BlockDataBase.blockDb.OfType<BlockData>().SelectMany(static block => block.drops
                .Select(drop => (From: (BaseData)block, To: drop.baseData!, Rate: (float)drop.dropRange.Y))))
            .ToLookup(static conversion => conversion.From);

        Assert.All(TradeDataBase.LoadAll().SelectMany(static list => list.tradeDatas), good =>
        {
            Assert.True(good.GetCurrency().amount > 0, $"{good.Name} is free");
            // The margin above 1 allows for float rounding, as when one item becomes nine and nine
            // become one again.
            Assert.True(GetBestYield(good, good, []) <= 1.001f, $"{good.Name} can be multiplied");
        });

        // Follows each chain of conversions, multiplies the rates and returns the best product
        // that leads back to the goal. One log into 4 planks and 4 planks into one log would give
        // 4 * 0.25 = 1. Visited items are not entered again, which ends the recursion, and a dead
        // end yields 0.
        float GetBestYield(BaseData from, BaseData goal, BaseData[] visited) => conversions[from].Where(step => !visited.Contains(step.To))
            .Select(step => step.Rate * (step.To == goal ? 1 : GetBestYield(step.To, goal, [.. visited, step.To]))).DefaultIfEmpty().Max();
    }
}
