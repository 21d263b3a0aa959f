namespace Tamberlyn.Game;

/// <summary>Currencies, owned products and the screens that sell them.</summary>
sealed class EconomyArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.Economy, "CurrencyManager.InitDefaultCurrency", GrantStartingBalances, IsRequired: false),
        new(StartOrder.Economy, "PurchaseManager.Initialize", PurchaseManager.Initialize),
        new(StartOrder.Economy, "CurrencyManager.LogCurrencyThresholds", CurrencyManager.LogCurrencyThresholds, IsRequired: false),
    ];

    public override void RegisterDriveCommands()
    {
        foreach (var type in Enum.GetValues<CurrencyType>())
            DriveValues.Register(type.ToString().ToLowerInvariant(), () => CurrencyManager.GetCurrency(type));
    }

    static void GrantStartingBalances()
    {
        if (LaunchManager.IsFirstLaunch())
            CurrencyManager.InitDefaultCurrency();
    }
}
