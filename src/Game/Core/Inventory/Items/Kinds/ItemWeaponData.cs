/*
 * Holds the combat stats that melee weapons, ammunition and, by inheritance, ItemRangedData share.
 */
namespace Tamberlyn.Game;

/// <summary>A melee weapon or a type of ammunition.</summary>
public class ItemWeaponData : ItemData
{
    /// <summary>Seconds between hits.</summary>
    public float hitDelay;
    public float hitRange;
    public int hitDamage;
    public float hitRadius;
    public float hitForce;
    public int maxDurability;

    public override string GetTranslatedDescription() => GetTranslatedDescription(0);
    /// <summary>
    /// Each enchantment level adds one point: hitDamage 7 at enchantment 2 shows 9.
    /// </summary>
    public override string GetTranslatedDescription(int enchantment) => $"{localizeDescription.Get()} {hitDamage + enchantment}{DescribeDurability()}";
    public override int GetMaxDurability() => maxDurability;
}
