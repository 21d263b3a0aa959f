namespace Tamberlyn.Game;

/// <summary>One of the game's currencies.</summary>
public sealed class CurrencyData
{
    public string name = "";

    /// <summary>A new player's starting balance.</summary>
    public int initAmount;
    public CurrencyType type;
    public Sprite? icon;
}
