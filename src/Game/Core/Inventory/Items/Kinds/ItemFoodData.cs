namespace Tamberlyn.Game;

/// <summary>Something to eat or drink.</summary>
public sealed class ItemFoodData : ItemData
{
    public int hunger;
    public int thirst;
    public int damage;

    /// <summary>Capacity of a drink container.</summary>
    public int maxDurability;

    /// <summary>Durability consumed per use; below 1, a single use consumes the item.</summary>
    public int consumption;

    /// <summary>Texture of the particles shown while eating.</summary>
    public Texture2D? particle;

    public override string GetTranslatedDescription() => $"{localizeDescription.Get()} {(hunger >= 1 ? hunger : thirst)}";
    public override int GetMaxDurability() => maxDurability;
}
