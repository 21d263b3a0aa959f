namespace Tamberlyn.Game;

/// <summary>An axe, pick, shovel or hammer, with its damage against each block material.</summary>
public sealed class ItemToolsData : ItemData
{
    /// <summary>Seconds between hits.</summary>
    public float hitDelay;
    public int dirtDamage;
    public int woodDamage;
    public int stoneDamage;
    public int metalDamage;
    public int maxDurability;

    public override string GetTranslatedDescription() => $"{localizeDescription.Get()} {BestDamage}{DescribeDurability()}";
    public override string GetTranslatedDescription(int enchantment) => $"{localizeDescription.Get()} {BestDamage + 2 * enchantment}{DescribeDurability()}";
    public override int GetMaxDurability() => maxDurability;

    int BestDamage => woodDamage > 1 ? woodDamage : stoneDamage > 1 ? stoneDamage : metalDamage > 1 ? metalDamage : dirtDamage;
}
