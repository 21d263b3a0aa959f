namespace Tamberlyn.Game;

/// <summary>The lucky box's costs, reward tables and draw, from DataBase/LuckyBox.yaml. <see cref="LuckyBlockMenu"/> shows the roll.</summary>
public sealed class LuckyBlockManager : EngineObject
{
    public enum RollType { Common, Rare, Epic }

    public sealed class Reward
    {
        /// <summary>A weight among the rewards of its list.</summary>
        public float probability = 1;
        public Currency currencyReward = new();

        /// <summary>The id of a look, which is granted instead of the currency.</summary>
        public string look = "";
        public Sprite? customSprite;

        public CharacterProductData? characterProductData => look.Length == 0 ? null : field ??= FindLook(look);

        public Sprite? Icon => customSprite ?? characterProductData?.icon ?? currencyReward.GetIcon();

        public void ApplyReward()
        {
            if (look.Length > 0)
                PurchaseManager.AddPurchase(look);
            else
                CurrencyManager.GrantReward(currencyReward, MetricsId, CurrencySourceType.Purchase);
        }
    }

    /// <summary>The motion of the strip, in canvas units and units per second.</summary>
    public sealed class RollData
    {
        public float velocity, minVelocity, beginSlowingDistance, endSlowingDistance, totalDistance;
    }

    public sealed class CommonChestTimer
    {
        public int rewardDelayInHours, rewardDelayInMinutes, rewardDelayInSeconds;
    }

    const string AssetPath = "DataBase/LuckyBox";
    const string MetricsId = "lucky_box";

    /// <summary>Holds the reward of a roll that is paid for but not finished, so that a crash during the roll does not lose it.</summary>
    const string PendingRewardKey = "LUCKY_BOX_PENDING_REWARD";

    public int rareKeyCost = 5;
    public int epicKeyCost = 15;
    public CommonChestTimer commonChestTimer = new();
    public RollData rollData = new();
    public List<Reward> commonRewards = [], rareRewards = [], epicRewards = [];

    public static LuckyBlockManager Instance => Assets.Load<LuckyBlockManager>(AssetPath) ?? throw new InvalidOperationException($"{AssetPath}.yaml is missing");

    public static void Register() => Assets.Register(AssetPath, Load);

    /// <summary>The first candidate whose weight reaches the roll, which is between 0 and the total weight. Rounding errors go to the last.</summary>
    public static Reward Draw(IReadOnlyList<Reward> candidates, float roll) =>
        candidates.FirstOrDefault(reward => (roll -= reward.probability) <= 0) ?? candidates[^1];

    public List<Reward> GetRewards(RollType type) => type switch { RollType.Common => commonRewards, RollType.Rare => rareRewards, _ => epicRewards };

    /// <summary>The rewards without the looks that the player owns.</summary>
    public List<Reward> GetCandidates(RollType type) => GetRewards(type).FindAll(static reward => !PurchaseManager.IsPurchased(reward.look));

    /// <summary>The common roll is paid for by watching a video.</summary>
    public Currency GetCost(RollType type) => new(CurrencyType.Keys, type switch { RollType.Common => 0, RollType.Rare => rareKeyCost, _ => epicKeyCost });

    /// <summary>Takes the cost and draws a reward, which <see cref="OnRollCompleted"/> grants. Null, at no cost, if the keys or the candidates are lacking.</summary>
    public Reward? StartRolling(RollType type)
    {
        if (GetCandidates(type) is not { Count: > 0 } candidates || !CurrencyManager.CanBuy(GetCost(type)))
            return null;
        OnRollCompleted();
        var reward = Draw(candidates, Random.Shared.NextSingle() * candidates.Sum(static candidate => candidate.probability));
        PlayerPrefs.Batch(() =>
        {
            if (type == RollType.Common)
                TimeManager.LuckyBox.Time_SetWaitTime(new TimeSpan(commonChestTimer.rewardDelayInHours, commonChestTimer.rewardDelayInMinutes, commonChestTimer.rewardDelayInSeconds));
            else
                CurrencyManager.Buy(GetCost(type));
            PlayerPrefs.SetString(PendingRewardKey, GetRewardId(reward));
        });
        if (type != RollType.Common)
            PlayMetricsManager.Instance.SendCurrencySpend(MetricsId, BaseGameProductData.Type.LuckyBox, CurrencyType.Keys);
        return reward;
    }

    /// <summary>Grants the pending reward, if there is one. Also runs at start-up.</summary>
    public void OnRollCompleted()
    {
        if (PlayerPrefs.GetString(PendingRewardKey) is not { Length: > 0 } id)
            return;
        PlayerPrefs.Batch(() =>
        {
            PlayerPrefs.DeleteKey(PendingRewardKey);
            Enum.GetValues<RollType>().SelectMany(GetRewards).FirstOrDefault(reward => GetRewardId(reward) == id)?.ApplyReward();
        });
    }

    static string GetRewardId(Reward reward) => reward.look.Length > 0 ? reward.look : $"{reward.currencyReward.amount} {reward.currencyReward.type}";

    static CharacterProductData? FindLook(string id) =>
        PlayerSaveUtil.LookKeys.Append(PlayerSaveUtil.CURRENT_ANIMATION).SelectMany(PlayerSaveUtil.GetProducts).FirstOrDefault(product => product.id == id);

    static LuckyBlockManager? Load()
    {
        if (DatabaseFile.Load<LuckyBlockManager>(AssetPath) is not { } box)
            return null;
        var root = DataNode.Load(Assets.FindFile(AssetPath, ".yaml")!);
        if (Enum.GetValues<RollType>().Any(type => box.GetRewards(type).Count == 0))
            throw root.Error("each of the three reward lists needs at least one reward");
        if (Enum.GetValues<RollType>().SelectMany(box.GetRewards).FirstOrDefault(static reward => reward is { look.Length: > 0, characterProductData: null }) is { } unknown)
            throw root.Error($"there is no look '{unknown.look}'");
        if (box.rollData.velocity * box.rollData.minVelocity <= 0)
            throw root.Error("velocity and minVelocity must have the same sign and not be 0");
        return box;
    }
}
