/*
 * Checks the shared content tables: which numbers lead to which data, the order of buildings, and
 * whether products, crates and look parts are complete. The static constructor loads everything
 * once for the class, registering the content first, then initializing GameDataBase and the
 * add-ons. The tests therefore share the same instances, and the one that changes add-ons must put
 * them back.
 */
namespace Tamberlyn.Game.Tests.Managers.Database;

public class GameDataBaseTests
{
    static GameDataBaseTests()
    {
        GameStart.RegisterContent();
        GameDataBase.Initialize();
        AddonDataBase.Instance.Init();
    }

    static GameDataBase Content => GameDataBase.Instance;

    [Fact]
    public void Ids_from_512_on_are_items_and_from_1000_on_half_blocks()
    {
        // 511 is the last number that leads to a block, and both lookups must return the same
        // object, not a copy; 512 is already an item.
        Assert.Same(BlockDataBase.Get(511), GameDataBase.GetDataById(511));
        Assert.Equal("axeWood", GameDataBase.GetDataById(512)!.GetTitle());
        // A number without content gives null, both below 1000 and among the half blocks, so
        // callers have to expect it.
        Assert.Null(GameDataBase.GetDataById(999));
        Assert.Null(GameDataBase.GetDataById(1001));
        Assert.Equal("stone_half", GameDataBase.GetDataById(1040)!.Name);
    }

    [Fact]
    public void Buildings_of_enabled_content_packs_come_first()
    {
        var (x, y, a, b, c) = (Building("X"), Building("Y"), Building("A"), Building("B"), Building("C"));
        // This registry is private to the test and holds only X and Y; the add-ons it reads are
        // the shared ones.
        var registry = new GameDataBase { buildingsItemDataList = [x, y] };
        var (on, off) = (AddonDataBase.Instance.Database!["building_addon"], AddonDataBase.Instance.Database["techno_addon"]);
        var original = on.buildingsData;
        (on.buildingsData, off.buildingsData) = ([a, b, c], [Building("D")]);
        // The same call in the finally block turns the add-on back, so the test relies on it being
        // off at the start.
        AddonManager.TurnAddon(on.id);
        try
        {
            // The enabled pack's buildings come first and in reverse, C, B, A, followed by X and Y
            // in their own order. D is absent because its pack is off.
            Assert.Equal([c, b, a, x, y], registry.GetBuildingsListIncludeActiveAddons());
        }
        finally
        {
            AddonManager.TurnAddon(on.id);
            (on.buildingsData, off.buildingsData) = (original, []);
        }

        static BuildingProductData Building(string id) => new() { id = id };
    }

    [Fact]
    public void Every_product_has_a_unique_id_a_title_and_an_icon()
    {
        var products = Content.resourcesItemDataList.Concat<BaseProductData>(Content.equipmentItemDataList).Concat(Content.otherItemDataList).Concat(Content.petsItemDataList)
            .Concat(Content.textureProductDataList).Concat(Content.goldPurchaseList).Concat(Content.diamondPurchaseList).Concat(Content.keysPurchaseList).Concat(Content.addonDataList).ToArray();
        // "&&" binds more tightly than "||", so only the title check spares PurchaseProductData;
        // id and icon are required of all products. Selecting the ids makes a failure name the
        // culprits.
        Assert.Empty(products.Where(product => product.id.Length == 0 || product is not PurchaseProductData && product.title.en.Length == 0 || product.icon is null).Select(product => product.id));
        // Ids must differ across all these lists together, not just within one.
        Assert.Equal(products.Length, products.Select(product => product.id).Distinct().Count());
    }

    [Fact]
    public void A_crate_costs_less_than_its_contents()
    {
        // The contents are worth the sum of price times count over the slots. If that is 100 gold,
        // the crate may cost from 60 to 100, both included. Crates with another currency are
        // skipped.
        foreach (var crate in Content.resourcesItemDataList.Concat(Content.equipmentItemDataList).Concat(Content.otherItemDataList).Where(crate => crate.currency.type == CurrencyType.Gold))
            Assert.InRange(crate.currency.amount, crate.slotList.Sum(slot => slot.baseData!.GetCurrency().amount * slot.count) * 0.6, crate.slotList.Sum(slot => slot.baseData!.GetCurrency().amount * slot.count));
    }

    [Fact]
    public void The_first_texture_pack_is_the_one_that_always_exists()
    {
        Assert.Equal(("default_texture_pack", "Default"), (Content.textureProductDataList[0].id, Content.textureProductDataList[0].dataBaseName));
    }

    [Fact]
    public void Every_look_part_has_valid_entries_and_a_free_first_one()
    {
        Assert.All(Content.SkinsCount, count => Assert.True(count > 0));
        var looks = new[] { Content.skinTextureList, Content.eyesTextureList, Content.hairTextureList, Content.hatTextureList, Content.shirtTextureList, Content.pantsTextureList, Content.glovesTextureList, Content.shoesTextureList, Content.cloakTextureList }.SelectMany(list => list).ToArray();
        // Besides texture, icon and English title, this limits an id to 32 characters.
        Assert.Empty(looks.Where(look => look.texture is null || look.icon is null || look.title.en.Length == 0 || look.id.Length > 32).Select(look => look.id));
        // Hair colours are not in the combined list above; here they need only an icon.
        Assert.All(Content.hairColorsList, color => Assert.NotNull(color.icon));
        // What everybody starts with costs nothing.
        Assert.All([Content.skinTextureList[0], Content.eyesTextureList[0], Content.hairTextureList[0], Content.hairColorsList[0], Content.shirtTextureList[0], Content.pantsTextureList[0]], look => Assert.Equal(0, look.currency.amount));
    }
}
