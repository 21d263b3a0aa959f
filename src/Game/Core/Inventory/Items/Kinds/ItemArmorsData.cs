namespace Tamberlyn.Game;

/// <summary>A piece of armor or a shield.</summary>
public sealed class ItemArmorsData : ItemData
{
    public enum ArmorType { Head, Shoulder, Armor, Gloves, Greaves, Boots, Shield }

    /// <summary>Damage reduction, in percent.</summary>
    public int defence;
    public int maxDurability;
    public ArmorType armorType;

    /// <summary>Tints <see cref="WornTexture"/>.</summary>
    public Color color = Color.White;

    /// <summary>The piece on a person, in the layout of the person's textures. Null for shields.</summary>
    public Texture2D? WornTexture => armorType == ArmorType.Shield ? null : Texture2D.Find($"Textures/Looks/Armor/{material}{armorType}");

    public override string GetTranslatedDescription() => GetTranslatedDescription(0);
    public override string GetTranslatedDescription(int enchantment) => $"{localizeDescription.Get()} {defence + enchantment}%{DescribeDurability()}";
    public override int GetMaxDurability() => maxDurability;
}
