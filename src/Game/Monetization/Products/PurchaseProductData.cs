namespace Tamberlyn.Game;

/// <summary>A currency pack.</summary>
public sealed class PurchaseProductData : BaseProductData
{
    public enum Badge { NONE, Best, Popular }

    /// <summary>The first one is the reward.</summary>
    public Currency[] currencies = [];

    /// <summary>Shown as a bonus; 0 for none.</summary>
    public int discount;
    public Badge badge;

    public override string GetId() => id;

    public override string GetTitleText() => title.Get();

    public override string GetDescriptionText() => description.Get();

    /// <summary>Empty: currency packs are never sold for money.</summary>
    public override string GetPriceText() => "";

    public override void Buy(Action<bool, string>? callback) => callback?.Invoke(false, id);
}
