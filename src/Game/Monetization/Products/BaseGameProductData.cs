namespace Tamberlyn.Game;

/// <summary>A product that is sold for the game's own currencies.</summary>
public abstract class BaseGameProductData : BaseProductData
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
}
