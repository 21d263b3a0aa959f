/*
 * Tests the shops, trader, buildings and settings of a real game that runs inside the test
 * process. Scripts passed to Drive click through the menus, while the test reads or calls the
 * game's objects directly where a script is too coarse. Several tests share one rule: a purchase
 * made in a world notes its price under a refund key, the entry falls to 0 once the goods are
 * saved, and a start before that pays the gold back. RunUntil waits for such changes, since they
 * come some frames after the click.
 */
namespace Tamberlyn.Game.Tests.Monetization;

public class WorldShopTests : RealGameTest
{
    /// <summary>
    /// The price of the first item pack, which has to be miner_crate, because the scripts click
    /// that one. Taking it from the game's data keeps the sums right when the price changes.
    /// </summary>
    static int CratePrice => GameDataBase.Instance.equipmentItemDataList[0].currency.amount;

    [Fact]
    public void An_item_pack_is_paid_for_only_if_it_fits_and_a_pet_only_once()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        // The balance is the price plus 840, so 840 must be left. The pack doesn't count as owned
        // afterwards, which is why it can be bought again below.
        Drive($"""
            wait-for loaded = true
            balance gold {CratePrice + 840}
            key L
            wait 0.2
            click object miner_crate
            click "Yes"
            click "OK"
            expect gold = 840
            expect item-count pickIron = 1
            expect owns miner_crate = false
            wait-for no object InGameShopMenu
            """);

        // Fills the slots with single items from the pack until at most three are free, which is
        // too few for the whole pack.
        while (Local.Inventory.GetFreeCount() + Local.QuickBar.GetFreeCount() > 3)
            Local.TryAddSlot(SlotProvider.Create(GameDataBase.Instance.equipmentItemDataList[0].slotList[1].baseData!, 1));
        // The gold now matches the price exactly, so the refusal can come from the lack of room
        // alone. The pet then costs 400, which takes 840 down to 440.
        Drive($"""
            balance gold {CratePrice}
            key L
            wait 0.2
            click object miner_crate
            wait-for "Make room in your inventory first."
            click "OK"
            expect gold = {CratePrice}
            balance gold 840
            wait-for no object InGameShopMenu
            key L
            wait 0.2
            click object PetsTab
            wait-for "Your biggest fan. Protects you."
            click object dog_pet
            wait 0.2
            expect gold = 840
            expect "Do you want to buy Dog (400 Gold)?"
            click "Yes"
            wait-for no object InGameShopMenu
            expect gold = 440
            """);
        RunUntil(static () => Player.PetList.Count == 1);

        // Calling a pet again replaces it.
        var first = Player.PetList.Values.Single();
        // The dot product of the way to the pet and the owner's forward direction is positive in
        // front of the owner and negative behind.
        Assert.True(Vector3.Dot(first.Transform.Position - Player.Transform.Position, Player.Transform.Forward) > 0, "The pet stands behind its owner");
        // No question is answered here, because the pet is already owned: the click calls it at
        // once and the gold stays at 440.
        Drive("key L\nwait 0.2\nclick object PetsTab\nclick object dog_pet\nexpect gold = 440");
        // The count is already 1 before the click, so it proves nothing without the check that the
        // first pet is gone.
        RunUntil(() => !first.Exists() && Player.PetList.Count == 1);
    }

    [Fact]
    public void A_click_on_an_impossible_recipe_names_what_is_missing_and_leads_to_the_shop_only_when_asked()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        Drive($"""
            wait-for loaded = true
            balance gold {CratePrice}
            give plankOak 3
            key J
            wait 0.2
            click object RecipeWorkbench
            click object Create
            """);
        // The dialog names the difference and not the whole recipe: a workbench takes four planks
        // and three were given.
        Assert.StartsWith("You still need: 1 × Oak planks.", SceneObject.FindFirst<YesNoDialogView>()!.descriptionText.Value);
        // Escape closes the question but leaves the crafting menu open, and doesn't lead to the
        // shop. The second attempt accepts, and the unchanged gold shows that opening the shop
        // buys nothing.
        Drive($"""
            key Escape
            expect object PlayerCraftMenu
            expect no object InGameShopMenu
            click object Create
            click "Yes"
            wait-for object InGameShopMenu
            expect gold = {CratePrice}
            """);
    }

    [Fact]
    public void The_empty_vehicles_tab_leads_to_the_add_on_that_fills_it()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        // The first click on ProductAction merely asks, so the add-on isn't owned until the
        // answer. It must also be turned on before the tab lists the roadster in place of the
        // button to the market.
        Drive("""
            wait-for loaded = true
            balance gold 1000
            key L
            wait 0.2
            click object VehiclesTab
            click object OpenMarket
            wait 0.2
            click object ProductAction
            expect owns vehicle_addon = false
            click "Yes"
            click "Turn on"
            wait 0.2
            click object MarketMenu/Close
            wait-for no object MarketMenu
            key L
            wait 0.2
            click object VehiclesTab
            wait-for object roadster
            expect no object OpenMarket
            """);
    }

    [Fact]
    public void Every_pet_of_the_shop_appears_when_it_is_bought()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        Drive("wait-for loaded = true\nbalance gold 100000\nbalance diamonds 10000");
        foreach (var pet in GameDataBase.Instance.petsItemDataList)
        {
            Drive($"key L\nwait 0.2\nclick object PetsTab\nclick object {pet.id}\nclick \"Yes\"\nwait-for no object InGameShopMenu");
            // PetList is keyed by the creature's title, while the shop's buttons are named by the
            // id of the product.
            RunUntil(() => Player.PetList.ContainsKey(pet.creature!.title));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_crash_refunds_an_item_pack_unless_its_items_were_saved(bool isSaved)
    {
        EnterWorld($"{FlatWorld} mode=survival");
        Drive($"wait-for loaded = true\nbalance gold {CratePrice + 840}");
        Begin(static () => Task.FromResult(WorldPurchase.TryBuy(GameDataBase.Instance.equipmentItemDataList[0], Local)));
        // Waits for the save in one of the two cases. In the other the refund entry is still open
        // when the restart is played below.
        if (isSaved)
            RunUntil(static () => PlayerPrefs.GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold)) == 0);
        // The price is gone in both cases, since a refund is paid at the next start and not during
        // the session.
        Assert.Equal(840, CurrencyManager.GetCurrency(CurrencyType.Gold));

        // Twice, because a second start must not refund again.
        for (var start = 0; start < 2; start++)
        {
            // Closing the preferences and asking for refunds plays a restart within this process.
            // With saved items the gold stays at 840. Without them the first round adds the price,
            // and the second must find nothing left to refund.
            PlayerPrefs.Close();
            WorldPurchase.RefundUnsaved();
            Assert.Equal(isSaved ? 840 : CratePrice + 840, CurrencyManager.GetCurrency(CurrencyType.Gold));
        }
    }

    [Fact]
    public void A_crash_refunds_what_a_trader_was_paid_until_the_good_is_saved()
    {
        EnterWorld($"{FlatWorld} mode=survival");
        Drive("wait-for loaded = true\nbalance gold 25\nvillager foodsTrader ~ ~ ~2\nwait-for villagers = 1\naim ~ ~1 ~2\nclick right\nwait-for object Good_bread");
        var menu = Local.playerInterface.tradeMenu;
        UseMainContext();
        // Calls the menu directly instead of through a script, so that the checks follow the
        // purchase at once, before a save clears the refund entry. Of 25 gold, 10 go for the
        // bread: 15 remain and 10 are refundable.
        menu.SelectEntry(menu.AvailableTradeEntries.Find(static entry => entry.data?.Name == "bread"));
        menu.OnClickBuyButton();
        Assert.Equal(15, CurrencyManager.GetCurrency(CurrencyType.Gold));
        Assert.Equal(10, PlayerPrefs.GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold)));
        RunUntil(static () => PlayerPrefs.GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold)) == 0);
    }

    [Fact]
    public void A_building_is_refundable_until_all_of_its_blocks_are_saved()
    {
        EnterWorld($"name=Home {FlatWorld} mode=survival");
        Drive("wait-for loaded = true\nbalance gold 100000");
        // Takes the gold building with the most data, so that writing its blocks is still going on
        // when BuildStructure returns.
        var building = GameDataBase.Instance.buildingsItemDataList.Where(static building => building.currency.type == CurrencyType.Gold)
            .MaxBy(static building => building.structure!.dataV2.Length)!;
        Assert.True(BuildingPlacement.TryBegin(building, () => WorldPurchase.TryBuy(building)));
        Local.playerInterface.templatePlacingView.BuildStructure();
        Assert.True(TemplatePreviewMesher.instance!.IsWriting);
        Assert.Equal(building.currency.amount, GetRefund());

        RunUntil(static () => GetRefund() == 0);
        Assert.False(TemplatePreviewMesher.instance.IsWriting);
        // Counted before the explicit save. If the refund entry had been cleared too early, that
        // save would add the missing blocks and the two counts would differ.
        var savedCount = CountSavedBlocks();
        Drive("save");
        Assert.Equal(CountSavedBlocks(), savedCount);

        // Reads the world's file from disk, under the name given to EnterWorld, and not the blocks
        // in memory.
        static int CountSavedBlocks() => WorldSaveUtil.LoadDatFile("Home").blocks!.Length;
        static int GetRefund() => PlayerPrefs.GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold));
    }

    [Fact]
    public void A_world_bought_inside_a_world_opens_its_preview_in_the_lobby()
    {
        EnterWorld();
        var market = MarketMenu.Instance;
        market.Show();
        // The product is made up here and handed straight to the market, so the test needs no such
        // entry in the catalogue. It costs 200, and the 50 left over mean that the player starts
        // with 250. The first confirmed click buys the world, the second leaves for the lobby.
        market.OpenItemMenu(new WorldProductData { id = "test_world", description = { en = "A quiet harbor." }, currency = new(CurrencyType.Gold, 200) });
        Drive("""
            wait-for loaded = true
            wait 0.2
            click object ProductAction
            click "Yes"
            wait-for gold = 50
            click object ProductAction
            click "Yes"
            wait-for scene LobbyScene
            wait-for "A quiet harbor."
            expect object WorldMenu
            expect no object MarketMenu
            """);
    }

    [Fact]
    public void Settings_apply_on_save_only()
    {
        EnterWorld();
        // The first visit changes the fog and cancels, the second changes other settings and stays
        // open. The view must still be First at the end, since nothing has been saved yet.
        Drive("""
            wait-for loaded = true
            key Escape
            click object Settings
            wait 0.2
            click object Fog
            click object CancelSettings
            wait-for no object SettingsMenu
            click object Settings
            wait 0.2
            click object Shadows
            click object CloudShadows
            click object PreviousQuality
            click object PreviousCameraView
            expect view = First
            """);
        // Sets the value on the slider itself. It comes back below as the chunk radius, once the
        // settings are saved.
        SceneObject.FindAll<Slider>().Single(static slider => slider.Name == "ViewDistance").Value = 3;
        Drive("""
            click object SaveSettings
            wait-for no object SettingsMenu
            key Escape
            expect no object PauseMenu
            expect view != First
            """);
        Assert.True(SettingsManager.IsFogEnabled && SettingsManager.IsShadowsEnabled);
        Assert.False(SettingsManager.IsWeatherEnabled);
        Assert.Equal(3, WorldConstants.RadiusDrawChunk);
        Assert.True(RenderSettings.ShadowDistance > 0);
        var clouds = SceneObject.FindAll<CloudEntity>();
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(clouds);
        Assert.All(clouds, static cloud => Assert.True(cloud.Get<MeshRenderer>()!.CastShadows));
    }
}
