/*
 * Pairs a currency, whose enum value also indexes CurrencyView's arrays, with an amount.
 */
namespace Tamberlyn.Game;

public enum CurrencyType { Gold, Diamonds, Keys }

/// <summary>A price.</summary>
public sealed class Currency
{
    public CurrencyType type;
    public int amount;
}
