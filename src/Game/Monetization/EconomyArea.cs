/*
 * Connects the economy to the game's start-up, screen samples, content loading and drive commands.
 * The overrides mostly hand over delegates, so the work happens when those are invoked, not when
 * the lists are read. The private helpers open a menu at a given page for the samples, or grant
 * the first launch's balances.
 */
namespace Tamberlyn.Game;

/// <summary>Currencies, owned products and the screens that sell them.</summary>
sealed class EconomyArea : GameArea
{
    /// <summary>
    /// The starting balances overwrite what is stored, so they come before steps that can add
    /// currency, such as the pending lucky box reward. That reward can also be a look, which is
    /// granted through PurchaseManager and so comes after its initialization.
    /// </summary>
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.Economy, "CurrencyManager.InitDefaultCurrency", GrantStartingBalances, IsRequired: false),
        new(StartOrder.Economy, "PurchaseManager.Initialize", PurchaseManager.Initialize),
        new(StartOrder.Economy, "WorldPurchase.RefundUnsaved", WorldPurchase.RefundUnsaved, IsRequired: false),
        new(StartOrder.Economy, "CurrencyManager.LogCurrencyThresholds", CurrencyManager.LogCurrencyThresholds, IsRequired: false),
        new(StartOrder.Economy, "LuckyBlockManager.OnRollCompleted", static () => LuckyBlockManager.Instance.OnRollCompleted(), IsRequired: false),
    ];

    /// <summary>
    /// Samples that use [^1] show the last entry of a list and throw if that list is empty.
    /// </summary>
    public override IEnumerable<ScreenSample> Screens =>
    [
        new("character", static canvas => CharacterMenu.Build(canvas).Show()),
        new("character-clothes", static canvas => CharacterMenu.Build(canvas).Show(GameDataBase.Instance.shirtTextureList[^1])),
        new("character-moves", static canvas => CharacterMenu.Build(canvas).Show(GameDataBase.Instance.danceAnimationList[^1])),
        new("nickname", static canvas => NicknameDialog.Build(canvas).ShowDialog(static () => Log.Info("Chosen: confirm"))),
        new("danger", static canvas => DangerDialog.Build(canvas).Show(DangerDialog.DangerType.Seed)),
        new("rate-us", static canvas => RateUsDialog.Build(canvas).Show()),
        .. ((string[])["video", "audio", "control", "support", "account"]).Select(static (name, index) =>
            new ScreenSample($"settings-{name}", canvas => OpenSettings(canvas, index))),
        new("market", static canvas => OpenMarket(canvas).OpenMainMenu()),
        new("market-skins", static canvas => OpenMarket(canvas).OpenCategoryMenu(2)),
        new("market-addons", static canvas => OpenMarket(canvas).OpenCategoryMenu(4)),
        new("market-product", static canvas => OpenMarket(canvas).OpenItemMenu(GameDataBase.Instance.textureProductDataList[^1])),
        new("shop-items", static canvas => InGameShopMenu.Build(canvas).FillItems()),
        new("shop-pets", static canvas => InGameShopMenu.Build(canvas).FillPets()),
        new("lucky-box", static canvas => LuckyBlockMenu.Build(canvas).Show()),
        new("lucky-box-reward", static canvas => LuckyBlockDialog.ShowReward(canvas, LuckyBlockManager.Instance.epicRewards[^1])),
    ];

    /// <summary>
    /// Has to run before LuckyBlockManager.Instance is first used, since that loads its asset
    /// through the loader registered here.
    /// </summary>
    public override void RegisterContent() => LuckyBlockManager.Register();

    public override void RegisterDriveCommands()
    {
        // Gives the values "gold", "diamonds" and "keys". Each lambda captures its own type and
        // reads the balance anew at every call.
        foreach (var type in Enum.GetValues<CurrencyType>())
            DriveValues.Register(type.ToString().ToLowerInvariant(), () => CurrencyManager.GetCurrency(type));
        DriveValues.Register("owns", static line =>
        {
            // The id is taken from the line once, while the returned function checks ownership
            // each time it is called.
            var id = line.Word(1);
            return () => PurchaseManager.IsPurchased(id);
        });
        DriveValues.Register("texture-pack", static () => BlockTextureManager.GetCurrentTexturePack().dataBaseName);
        DriveValues.Register("view-distance", static () => SettingsManager.ViewDistance);
        DriveCommands.RegisterAction("balance CURRENCY AMOUNT", static line =>
        {
            // Parsed before the action is returned, so an unknown currency is reported without any
            // balance being changed.
            var type = Enum.TryParse(line.Word(1), ignoreCase: true, out CurrencyType parsed) ? parsed : throw line.Error($"'{line.Word(1)}' is not a currency");
            var amount = (int)line.Number(2);
            // Replaces the balance instead of adding to it. The counters update, but there is no
            // sound, pulse or entry in the play metrics.
            return () => CurrencyManager.SetCurrency(type, amount);
        });
    }

    /// <summary>
    /// The category is the name's position in the settings list of Screens, so "support" selects 3.
    /// That list has to follow the menu's own order.
    /// </summary>
    static void OpenSettings(Transform canvas, int category)
    {
        var menu = SettingsMenu.Build(canvas);
        menu.Show();
        menu.SelectCategory(category);
    }

    static MarketMenu OpenMarket(Transform canvas)
    {
        var menu = MarketMenu.Build(canvas);
        menu.Show();
        return menu;
    }

    static void GrantStartingBalances()
    {
        // Without this check, every start would reset the player's balances to the initial
        // amounts.
        if (LaunchManager.IsFirstLaunch())
            CurrencyManager.InitDefaultCurrency();
    }
}
