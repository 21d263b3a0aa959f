namespace Tamberlyn.Game;

/// <summary>A product that is sold for the game's own currencies.</summary>
public abstract partial class BaseGameProductData : BaseProductData
{
    public enum Type { World, Texture, Character, Building, Item, Pet, Addon, LuckyBox }

    public enum Badge { None, New, Best, Popular, Soon }

    /// <summary>The price; an amount of 0 means free.</summary>
    public Currency currency = new();
    public Type type;

    /// <summary>The label in the corner of the product's card.</summary>
    public Badge badge;

    /// <summary>Announced, but not on sale yet.</summary>
    public bool soon;

    /// <summary>An appearance option that counts as owned without being bought.</summary>
    public bool premium;

    public override string GetId() => id;

    public override string GetTitleText() => title.Get();

    public override string GetDescriptionText() => description.Get();

    public override string GetPriceText() => currency.GetText();

    /// <summary>Takes no currency itself; the callback does. Shops use <see cref="PurchaseManager.TryBuy"/>.</summary>
    public override void Buy(Action<bool, string>? callback) => callback?.Invoke(true, id);

    public virtual bool IsUsed() => false;

    public virtual void Use() { }

    /// <summary>The player may use the product without paying.</summary>
    public virtual bool IsUnlock() => IsPurchased() || IsFree();

    public virtual bool IsComingSoon() => soon;

    public bool CanBuy() => CurrencyManager.CanBuy(currency);

    public bool IsPurchased() => PurchaseManager.IsPurchased(id);

    public bool IsFree() => currency.IsZeroAmount();
}
