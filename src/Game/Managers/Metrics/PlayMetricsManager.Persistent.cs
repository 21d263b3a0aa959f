/*
 * Holds the counters that outlive a run; PlayMetricsManager loads them from JSON, raises them as
 * things happen and writes them back. The currency, item and ad methods raise related counters
 * together through Add, which takes a missing key as zero. Validate has to run after loading,
 * because a stored null replaces a map's empty default and the next count would throw.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayMetricsManager
{
    /// <summary>The counters of all runs. The fields are stored as JSON, in this order.</summary>
    public sealed class PersistentMetrics
    {
        public int sessionCount;

        /// <summary>The number of calendar days with a launch.</summary>
        public int playDay;
        public int gameCount;
        public int allOffersInteractionsCount;

        /// <summary>Foreground time in seconds.</summary>
        public int userPlayTime;
        public int allAdImpressionsCount;
        /// <summary>
        /// The plain maps sum amounts and the Count maps sum calls: receiving 50 and then 20 of one
        /// currency gives 70 and 2.
        /// </summary>
        public Dictionary<CurrencyType, int> currencyReceived = [], currencyReceivedCount = [], currencySpent = [], currencySpentCount = [];
        public Dictionary<string, int> spendItemInteractions = [];
        public Dictionary<BaseGameProductData.Type, int> spendTypeInteractions = [];
        public Dictionary<OfferType, int> offerTypeInteractionsCount = [];
        public Dictionary<string, int> offerInteractionsCount = [];
        public Dictionary<AdType, int> adTypeImpressionsCount = [];
        public Dictionary<string, int> adPlacementImpressionsCount = [];
        public DateTime lastLoginDate;

        public void AddSession() => sessionCount++;

        /// <summary>
        /// Compares local calendar dates, not elapsed hours: launches at 23:50 and 00:10 count as
        /// two days, two launches on one date as one. The default lastLoginDate lies in year 1, so
        /// the first launch counts.
        /// </summary>
        public void TryAddPlayDay()
        {
            var today = TimeManager.Now.LocalDateTime.Date;
            if (today == lastLoginDate.Date)
                return;
            lastLoginDate = today;
            playDay++;
        }

        public void AddReceiveCurrency(CurrencyType type, int amount)
        {
            Add(currencyReceived, type, amount);
            Add(currencyReceivedCount, type);
        }

        public void AddSpendCurrency(CurrencyType type, int amount)
        {
            Add(currencySpent, type, amount);
            Add(currencySpentCount, type);
        }

        public void AddSpendItem(string id, BaseGameProductData.Type type)
        {
            Add(spendItemInteractions, id);
            Add(spendTypeInteractions, type);
        }

        public void AddAdShow(AdType type, string placement)
        {
            allAdImpressionsCount++;
            Add(adTypeImpressionsCount, type);
            Add(adPlacementImpressionsCount, placement);
        }

        /// <summary>Replaces maps that were stored as null.</summary>
        public void Validate()
        {
            currencyReceived ??= [];
            currencyReceivedCount ??= [];
            currencySpent ??= [];
            currencySpentCount ??= [];
            spendItemInteractions ??= [];
            spendTypeInteractions ??= [];
            offerTypeInteractionsCount ??= [];
            offerInteractionsCount ??= [];
            adTypeImpressionsCount ??= [];
            adPlacementImpressionsCount ??= [];
        }

        /// <summary>
        /// The sum is made in long and clamped to the int range, so a counter at int.MaxValue stays
        /// there instead of wrapping to a negative number.
        /// </summary>
        static void Add<TKey>(Dictionary<TKey, int> counters, TKey key, int amount = 1) where TKey : notnull =>
            counters[key] = int.CreateSaturating((long)counters.GetValueOrDefault(key) + amount);
    }
}
