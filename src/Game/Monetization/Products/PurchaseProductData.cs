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
}
