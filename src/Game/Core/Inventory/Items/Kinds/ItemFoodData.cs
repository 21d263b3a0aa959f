namespace Tamberlyn.Game;

/// <summary>Something to eat or drink.</summary>
public sealed class ItemFoodData : ItemData
{
    public int hunger;
    public int thirst;
    public int damage;

    /// <summary>How much a drink container holds.</summary>
    public int maxDurability;

    /// <summary>What each use takes of it; below 1 the item is used up at once.</summary>
    public int consumption;

    /// <summary>The texture of the crumbs.</summary>
    public Texture2D? particle;

    public override string GetTranslatedDescription() => $"{localizeDescription.Get()} {(hunger >= 1 ? hunger : thirst)}";
    public override int GetMaxDurability() => maxDurability;
}
