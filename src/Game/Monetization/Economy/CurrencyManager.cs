namespace Tamberlyn.Game;

/// <summary>The player's balances, which are kept only in <see cref="PlayerPrefs"/>. Main thread only.</summary>
public static class CurrencyManager
{
    public const string PlayerCurrencyKey = "PLAYER_CURRENCY_KEY";

    static readonly (CurrencyType Type, string EventPrefix, int[] Balances)[] thresholds =
    [
        (CurrencyType.Gold, "gold", [100_000, 10_000, 1_000]),
        (CurrencyType.Diamonds, "diamond", [100_000, 10_000, 1_000]),
        (CurrencyType.Keys, "key", [10_000, 1_000, 100]),
    ];

    public static event Action? BalanceChanged;

    /// <summary>Raised for a grant through <see cref="AddCurrency(CurrencyType, int)"/>.</summary>
    public static event Action<CurrencyType>? Gained;

    public static int GetCurrency(CurrencyType type) => PlayerPrefs.GetInt(GetKey(type));

    public static void SetCurrency(CurrencyType type, int value)
    {
        PlayerPrefs.SetInt(GetKey(type), value);
        SafeEvent.Raise(BalanceChanged);
    }

    public static void AddCurrency(Currency currency) => AddCurrency(currency.type, currency.amount);

    /// <summary>A negative value lowers the balance without animation or sound.</summary>
    public static void AddCurrency(CurrencyType type, int value)
    {
        PlayMetricsManager.Instance.persistent.AddReceiveCurrency(type, value);
        ChangeBalance(type, value);
        if (value < 0)
            return;
        SafeEvent.Raise(Gained, type);
        AudioManager.Instance.PlaySound(GetSound(type));
    }

    /// <summary>Adds a reward and reports it to the play metrics.</summary>
    /// <param name="offerId">Defaults to the source.</param>
    public static void GrantReward(Currency reward, string source, CurrencySourceType sourceType, string? offerId = null)
    {
        AddCurrency(reward);
        PlayMetricsManager.Instance.SendCurrencyReceived(source, sourceType, offerId ?? source, OfferType.Currency, reward.type);
    }

    /// <summary>Does not check the balance; call <see cref="CanBuy"/> first.</summary>
    public static void RemoveCurrency(CurrencyType type, int value)
    {
        PlayMetricsManager.Instance.persistent.AddSpendCurrency(type, value);
        ChangeBalance(type, -(long)value);
    }

    public static bool CanBuy(Currency price) => GetCurrency(price.type) >= price.amount;

    public static void Buy(Currency price) => RemoveCurrency(price.type, price.amount);

    /// <summary>Tells the player that the balance is too low for the price.</summary>
    public static void CantBuy(Currency price, string itemName = "")
    {
        if (CanvasUtil.GetCanvasTransform() is { } canvas)
            DialogView.Show(canvas, static texts => texts.dialogNeedCurrencyTitle, static texts => texts.notEnoughCurrency).SetImage(price.GetIcon());
    }

    public static Sprite? GetIcon(CurrencyType type) => GameDataBase.Instance.currencyList.Find(entry => entry.type == type)?.icon;

    public static string GetName(CurrencyType type, LocalizationData texts) => type switch
    {
        CurrencyType.Gold => texts.gold,
        CurrencyType.Diamonds => texts.diamonds,
        _ => texts.keys,
    };

    /// <summary>The sprite of the largest pack that does not exceed the amount, or else that of the first pack.</summary>
    public static Sprite? GetCurrencyImage(Currency currency)
    {
        var tiers = GetPacks(currency.type);
        return tiers.FindLast(tier => tier.currencies is [var first, ..] && first.amount <= currency.amount)?.icon ?? tiers.FirstOrDefault()?.icon;
    }

    /// <summary>
    /// For gold, the sprite of the first pack whose limit covers the amount, or else that of the pack after the last limit.
    /// The other currencies come in smaller amounts and use <see cref="GetCurrencyImage"/>.
    /// </summary>
    public static Sprite? GetPackImage(Currency currency, int[] limits) => currency.type == CurrencyType.Gold
        ? GetPacks(currency.type).Take(limits.Count(limit => currency.amount > limit) + 1).LastOrDefault()?.icon
        : GetCurrencyImage(currency);

    public static void InitDefaultCurrency() => PlayerPrefs.Batch(static () =>
    {
        foreach (var entry in GameDataBase.Instance.currencyList)
            SetCurrency(entry.type, entry.initAmount);
    });

    /// <summary>Logs the highest threshold that each balance has reached.</summary>
    public static void LogCurrencyThresholds()
    {
        foreach (var (type, prefix, balances) in thresholds)
            if (Array.Find(balances, balance => GetCurrency(type) >= balance) is > 0 and var reached)
                AnalyticsManager.LogEvent($"{prefix}_more_than_{reached}");
    }

    static List<PurchaseProductData> GetPacks(CurrencyType type) => type switch
    {
        CurrencyType.Gold => GameDataBase.Instance.goldPurchaseList,
        CurrencyType.Diamonds => GameDataBase.Instance.diamondPurchaseList,
        CurrencyType.Keys => GameDataBase.Instance.keysPurchaseList,
        _ => [],
    };

    static string GetKey(CurrencyType type) => $"{PlayerCurrencyKey}_{type}";

    static void ChangeBalance(CurrencyType type, long change) =>
        SetCurrency(type, (int)Math.Clamp(GetCurrency(type) + change, int.MinValue, int.MaxValue));

    static AudioClip? GetSound(CurrencyType type) => type switch
    {
        CurrencyType.Gold => GameDataBase.Instance.currencyGoldSound,
        CurrencyType.Diamonds => GameDataBase.Instance.currencyDiamondSound,
        CurrencyType.Keys => GameDataBase.Instance.currencyKeysSound,
        _ => null,
    };
}
