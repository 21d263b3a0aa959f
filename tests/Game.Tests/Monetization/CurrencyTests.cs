/*
 * Checks how amounts of money are shown, that a balance cannot overflow, and that a purchase is
 * stored as a whole. The display tests cover the shortened counter and the separators of a
 * language. The purchase test reads settings.json from disk while the purchase is under way, and
 * the last test goes through the products of GameDataBase.
 */
namespace Tamberlyn.Game.Tests.Monetization;

public class CurrencyTests : GameTest
{
    /// <summary>
    /// Digits are cut off, not rounded: 1239 gives 1.23K, and 999,999 stays 999K instead of
    /// becoming 1M. A negative balance is written in full.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1239, "1.23K")]
    [InlineData(999_999, "999K")]
    [InlineData(1_234_567, "1.23M")]
    [InlineData(int.MaxValue, "2.14B")]
    [InlineData(-1234, "-1,234")]
    public void A_counter_cuts_the_balance_to_three_digits(int balance, string expected) => Assert.Equal(expected, CurrencyView.FormatValue(balance));

    /// <summary>
    /// French separates thousands with a no-break space, which looks like a normal one but would
    /// not compare equal to it.
    /// </summary>
    [Theory]
    [InlineData("en", "1,120", "1.12K")]
    [InlineData("de", "1.120", "1,12K")]
    [InlineData("fr", "1\u00A0120", "1,12K")]
    public void Amounts_have_the_separators_of_the_language(string language, string price, string balance)
    {
        LocalizationManager.SetCurrentLocale(language);
        // Both texts are made before English is restored, and compared only afterwards, so a
        // failed comparison cannot leave the language changed for other tests.
        var shown = (new Currency(CurrencyType.Gold, 1120).GetText(), CurrencyView.FormatValue(1120));
        LocalizationManager.SetCurrentLocale("en");
        Assert.Equal((price, balance), shown);
    }

    [Fact]
    public void A_balance_stops_at_the_largest_integer()
    {
        // Only 5 are left up to the limit, so adding 100 would wrap around to a negative number
        // without a check.
        CurrencyManager.SetCurrency(CurrencyType.Gold, int.MaxValue - 5);
        CurrencyManager.AddCurrency(CurrencyType.Gold, 100);
        Assert.Equal(int.MaxValue, CurrencyManager.GetCurrency(CurrencyType.Gold));
    }

    [Fact]
    public void The_price_never_reaches_the_disk_without_the_product()
    {
        PurchaseManager.Initialize();
        var product = new PetProductData { id = "test_pet", currency = new(CurrencyType.Gold, 70) };
        CurrencyManager.SetCurrency(CurrencyType.Gold, 70);
        var storedStates = new List<(int, bool)>();
        CurrencyManager.BalanceChanged += ReadFile;
        PurchaseManager.TryBuy(product);
        CurrencyManager.BalanceChanged -= ReadFile;
        ReadFile();
        // During the purchase the file still has the old balance and no product; afterwards it has
        // both changes. A pair of 0 and false would mean that a crash at that moment costs the
        // player the price.
        Assert.Equal([(70, false), (0, true)], storedStates);

        void ReadFile()
        {
            // A new store is opened each time, because the values must come from the disk and not
            // from the game's memory.
            var file = new KeyValueStore(Path.Combine(App.PersistentPath, "settings.json"));
            storedStates.Add((file.GetInt("PLAYER_CURRENCY_KEY_Gold", 0), file.GetString(PurchaseManager.PlayerPurchaseKey, "").Contains(product.id)));
        }
    }

    [Fact]
    public void Every_product_has_a_unique_id_a_title_an_icon_and_something_to_give()
    {
        UseMainContext();
        GameDataBase.Initialize();
        // Reflection finds the product lists, so a new list is covered without a change here.
        // Fields that hold something else fail the cast and count as empty.
        var products = typeof(GameDataBase).GetFields().Where(static field => field.Name != nameof(GameDataBase.imagePageViewDataList))
            .SelectMany(static field => field.GetValue(GameDataBase.Instance) as IEnumerable<BaseGameProductData> ?? []).ToArray();
        Assert.Distinct(products.Select(static product => product.id));
        // Beyond id, title and icon, each kind needs what the buyer gets: a loadable texture pack,
        // at least one slot, or a creature. A look needs a texture, an animation or a sound,
        // unless it is a hair colour.
        Assert.Empty(products.Where(static product => product.icon is null || product.GetTitleText() == "" || product switch
        {
            TextureProductData pack => BlockTextureDataBase.Load(pack.dataBaseName) is null,
            ItemProductData pack => pack.slotList.Length == 0,
            PetProductData pet => pet.creature is null,
            CharacterProductData look => look is { texture: null, animation: null, audio: null, bodyPart: not CharacterProductData.BodyPart.HairColor },
            _ => false,
        }).Select(static product => product.id));
    }
}
