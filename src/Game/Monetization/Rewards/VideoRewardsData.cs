/*
 * Reads what rewarded videos give from a YAML database and checks it on loading, so that callers
 * can index ShopOffers and shopVideosPerDay by currency. Register ties the asset path to Load, and
 * Instance asks Assets for that path on every access, throwing if it gets null.
 */
namespace Tamberlyn.Game;

/// <summary>What rewarded videos give, from DataBase/VideoRewards.yaml.</summary>
public sealed class VideoRewardsData : EngineObject
{
    const string AssetPath = "DataBase/VideoRewards";

    public Currency[] series = [];

    // The free entries of the currency shop.
    public PurchaseProductData rewardGoldData = new(), rewardDiamondData = new(), rewardKeysData = new();

    /// <summary>Indexed by <see cref="CurrencyType"/>.</summary>
    public int[] shopVideosPerDay = [];
    public int starterPacksPerDay;

    public static VideoRewardsData Instance => Assets.Load<VideoRewardsData>(AssetPath) ?? throw new InvalidOperationException($"{AssetPath}.yaml is missing");

    /// <summary>Indexed by <see cref="CurrencyType"/>.</summary>
    public PurchaseProductData[] ShopOffers => [rewardGoldData, rewardDiamondData, rewardKeysData];

    public static void Register() => Assets.Register(AssetPath, Load);

    static VideoRewardsData? Load()
    {
        var data = DatabaseFile.Load<VideoRewardsData>(AssetPath);
        // A null result skips both checks and is left for Instance to report. The file is opened
        // again as a DataNode only on failure, to build the error from it.
        if (data is not null && data.ShopOffers.Any(static offer => offer.currencies.Length == 0))
            throw DataNode.Load(Assets.FindFile(AssetPath, ".yaml")!).Error("each of the three shop offers needs at least one currency");
        // An array that stays empty fails too, since 0 differs from the 3 offers.
        if (data is not null && data.shopVideosPerDay.Length != data.ShopOffers.Length)
            throw DataNode.Load(Assets.FindFile(AssetPath, ".yaml")!).Error("shopVideosPerDay needs three numbers: for gold, diamonds and keys");
        return data;
    }
}
