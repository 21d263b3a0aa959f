namespace Tamberlyn.Game;

/// <summary>A product that is sold for the game's own currencies.</summary>
public abstract class BaseGameProductData : BaseProductData
{
    public enum Type { World, Texture, Character, Building, Item, Pet, Addon, LuckyBox }

    public enum Badge { None, New, Best, Popular, Soon }

    /// <summary>The price; nothing makes it free.</summary>
    public Currency currency = new();
    public Type type;

    /// <summary>The label in the corner.</summary>
    public Badge badge;

    /// <summary>Announced, but not on sale yet.</summary>
    public bool soon;

    /// <summary>A look that counts as owned without being bought.</summary>
    public bool premium;
}
