namespace Tamberlyn.Game;

/// <summary>A piece of armor or a shield.</summary>
public sealed class ItemArmorsData : ItemData
{
    public enum ArmorType { Head, Shoulder, Armor, Gloves, Greaves, Boots, Shield }

    /// <summary>Damage reduction, in percent.</summary>
    public int defence;
    public int maxDurability;
    public ArmorType armorType;

    public override string GetTranslatedDescription() => GetTranslatedDescription(0);
    public override string GetTranslatedDescription(int enchantment) => $"{localizeDescription.Get()} {defence + enchantment}%";
    public override int GetMaxDurability() => maxDurability;
}
