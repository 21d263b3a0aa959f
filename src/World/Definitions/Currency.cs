namespace Tamberlyn.World;

public enum CurrencyType { Gold, Diamonds, Keys }

/// <summary>An amount of one currency: a price or a reward.</summary>
public sealed partial class Currency
{
    public CurrencyType type;
    public int amount;

    public Currency() { }

    public Currency(CurrencyType type, int amount) => (this.type, this.amount) = (type, amount);

    public Currency Doubled => new(type, 2 * amount);

    public bool IsZeroAmount() => amount == 0;

    public string GetText() => LocalizationManager.FormatNumber(amount);
}
