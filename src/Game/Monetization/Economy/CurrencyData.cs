namespace Tamberlyn.Game;

/// <summary>One of the game's currencies.</summary>
public sealed class CurrencyData
{
    public string name = "";

    /// <summary>What a new player gets.</summary>
    public int initAmount;
    public CurrencyType type;
    public Sprite? icon;
}
