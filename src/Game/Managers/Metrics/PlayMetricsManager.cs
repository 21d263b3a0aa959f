/*
 * Joins the stored counters and the clocks of the current run into metric events, which go out
 * through PlayMetricsService. Initialize loads the counters when the singleton is created, and
 * StartSession then counts the launch. Counts change in memory first; SaveMetrics writes them on
 * focus loss, on quitting and in FinishGame. Methods that both count and report raise the counter
 * first, so the event includes the occurrence it describes.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tamberlyn.Game;

public enum CurrencySourceType { Purchase, RewardVideo, RewardBonus }

public enum OfferType { Currency, Bundle }

/// <summary>Keeps the counters and clocks that play metrics carry, and builds the metric events. Main thread only.</summary>
public sealed partial class PlayMetricsManager : BehaviourSingleton<PlayMetricsManager>
{
    public const string SAVE_KEY = "BBMetrics";

    public SessionMetrics session = new();
    public PersistentMetrics persistent = new();

    (string, object)[] SessionParameters => [("SessionCount", persistent.sessionCount), ("SessionTime", session.SessionTime), ("PlayDay", persistent.playDay)];

    /// <summary>
    /// Read anew for each event, so a balance includes a currency change only if that change was
    /// made before the event is sent.
    /// </summary>
    static (string, object)[] Balances =>
    [
        ("CurrencyBalanceGold", CurrencyManager.GetCurrency(CurrencyType.Gold)),
        ("CurrencyBalanceDiamond", CurrencyManager.GetCurrency(CurrencyType.Diamonds)),
        ("CurrencyBalanceKey", CurrencyManager.GetCurrency(CurrencyType.Keys)),
    ];

    /// <summary>Counts the launch and starts the provider.</summary>
    public void StartSession()
    {
        persistent.AddSession();
        persistent.TryAddPlayDay();
        // Comes back before the provider is ready; until then LogEvent drops events, while the
        // counters keep counting.
        PlayMetricsService.Initialize();
    }

    /// <summary>Prepares <see cref="LoadMetrics"/>, whose first call takes 100 ms otherwise. Any thread may call it.</summary>
    internal static void LoadSerializer() => JsonSerializer.Deserialize("{}", MetricsJson.Default.PersistentMetrics);

    /// <summary>
    /// Replaces both objects, so counts that were not saved are lost and the session clocks
    /// restart.
    /// </summary>
    public void LoadMetrics()
    {
        (session, persistent) = (new(), new());
        try
        {
            // A missing or empty entry keeps the fresh zero counters. The JSON text "null"
            // deserializes to null, which the fallback turns into fresh counters as well. If
            // parsing throws, the assignment never happens and the new object from above stays.
            if (PlayerPrefs.GetString(SAVE_KEY) is { Length: > 0 } json)
                persistent = JsonSerializer.Deserialize(json, MetricsJson.Default.PersistentMetrics) ?? new();
        }
        catch (JsonException error)
        {
            Log.Warning($"The stored play metrics are corrupt and start again from zero: {error.Message}");
        }
        persistent.Validate();
    }

    public void SaveMetrics()
    {
        // Taking the time also moves its mark, so no second is added twice: saves 60 s and 90 s
        // after gaining focus add 60 and 30. In the background the mark is null and this adds 0.
        persistent.userPlayTime += session.TakeUnsavedSessionTime();
        PlayerPrefs.SetString(SAVE_KEY, JsonSerializer.Serialize(persistent, MetricsJson.Default.PersistentMetrics));
    }

    public void ClearMetrics()
    {
        // The key has to go first, because LoadMetrics would otherwise read the old counters back.
        PlayerPrefs.DeleteKey(SAVE_KEY);
        LoadMetrics();
    }

    /// <summary>Counts a world that the player leaves through the pause menu.</summary>
    public void FinishGame()
    {
        // Raised before saving and sending, so both the stored value and the event's GameCount
        // include this world.
        persistent.gameCount++;
        SaveMetrics();
        SendLevelStatus();
    }

    /// <summary>
    /// An empty map name, as before the first SetPlayData, is reported under the fixed fallback
    /// name.
    /// </summary>
    public void SendLevelStatus() => PlayMetricsService.LogEvent("LevelStatus",
    [
        .. SessionParameters, .. Balances,
        ("Name", session.mapName is { Length: > 0 } name ? name : "CustomSurvivalOnline"), ("GameCount", persistent.gameCount), ("PlayTime", session.PlayTime),
    ]);

    /// <summary>Call after the currency has been added.</summary>
    public void SendCurrencyReceived(string source, CurrencySourceType sourceType, string offerId, OfferType offerType, CurrencyType currencyType)
    {
        // An offer without recorded interactions has no map entry, so these lookups fall back to 0
        // instead of throwing.
        PlayMetricsService.LogEvent("CurrencyReceived",
        [
            .. SessionParameters, .. Balances,
            ("Source", source), ("SourceType", sourceType), ("OfferID", offerId), ("OfferType", offerType),
            ("OfferInteractionCount", persistent.allOffersInteractionsCount),
            ("OfferTypeInteractionCount", persistent.offerTypeInteractionsCount.GetValueOrDefault(offerType)),
            ("OfferIDInteractionCount", persistent.offerInteractionsCount.GetValueOrDefault(offerId)),
        ]);
        SendCurrencyTotal(currencyType);
    }

    /// <summary>Counts and reports a purchase. Call after the currency has been taken.</summary>
    public void SendCurrencySpend(string itemId, BaseGameProductData.Type itemType, CurrencyType currencyType)
    {
        // Has to precede the event: it creates the two entries that the indexers below read
        // without a fallback. A first purchase of an item therefore reports 1.
        persistent.AddSpendItem(itemId, itemType);
        PlayMetricsService.LogEvent("CurrencySpent",
        [
            .. SessionParameters, .. Balances,
            ("ItemID", itemId), ("ItemType", itemType),
            ("SpentTypeInteractionCount", persistent.spendTypeInteractions[itemType]), ("SpentIDInteractionCount", persistent.spendItemInteractions[itemId]),
        ]);
        SendCurrencyTotal(currencyType);
    }

    /// <summary>
    /// Pairs the current balance with the lifetime sums and call counts of one currency; a currency
    /// without entries reports 0.
    /// </summary>
    public void SendCurrencyTotal(CurrencyType type) => PlayMetricsService.LogEvent("CurrencyTotal",
    [
        .. SessionParameters,
        ("CurrencyType", type), ("CurrencyAmount", CurrencyManager.GetCurrency(type)),
        ("CurrencyReceived", persistent.currencyReceived.GetValueOrDefault(type)), ("CurrencyReceivedCount", persistent.currencyReceivedCount.GetValueOrDefault(type)),
        ("CurrencySpent", persistent.currencySpent.GetValueOrDefault(type)), ("CurrencySpentCount", persistent.currencySpentCount.GetValueOrDefault(type)),
    ]);

    /// <summary>Counts and reports a full-screen ad.</summary>
    public void SendAdImpression(string placement, AdType type, int levelId, string levelName, string levelType)
    {
        // Creates the type and placement entries that the event reads by indexer, so it has to run
        // first.
        persistent.AddAdShow(type, placement);
        PlayMetricsService.LogEvent("AdImpression",
        [
            ("AdPlacement", placement), ("AdType", type), ("AdCount", persistent.allAdImpressionsCount),
            ("AdTypeCount", persistent.adTypeImpressionsCount[type]), ("AdPlacementCount", persistent.adPlacementImpressionsCount[placement]),
            ("LevelID", levelId), ("LevelName", levelName), ("LevelType", levelType),
            ("SessionCount", persistent.sessionCount), ("SessionTime", session.SessionTime), ("UserPlaytime", persistent.userPlayTime + session.PlayTime),
            .. Balances,
            ("Status", ""), ("eCPM", ""), ("Revenue", ""), ("Network", ""),
        ]);
    }

    internal void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus)
            session.Resume();
        else
        {
            // Saving has to come before Suspend, which clears the mark that the unsaved foreground
            // time is measured from. Resume later sets a new mark, so background time is not
            // counted.
            SaveMetrics();
            session.Suspend();
        }
    }

    protected override void Initialize()
    {
        Scenes.MakePersistent(SceneObject);
        LoadMetrics();
        App.Quitting += SaveMetrics;
        App.FocusChanged += OnFocusChanged;
    }

    protected override void OnDestroy()
    {
        // Undoes the subscriptions of Initialize; a handler left behind would still be called for
        // the destroyed object.
        App.Quitting -= SaveMetrics;
        App.FocusChanged -= OnFocusChanged;
    }

    /// <summary>Generated code starts faster than reflection.</summary>
    [JsonSourceGenerationOptions(IncludeFields = true, WriteIndented = true)]
    [JsonSerializable(typeof(PersistentMetrics))]
    sealed partial class MetricsJson : JsonSerializerContext;
}
