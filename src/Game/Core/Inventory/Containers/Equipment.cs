namespace Tamberlyn.Game;

/// <summary>Worn armor. A slot's index is its <see cref="ItemArmorsData.ArmorType"/>; shields are held instead.</summary>
public sealed class Equipment() : Inventory(SlotCount)
{
    public new const int SlotCount = 6;
    public const int HEAD = 0, SHOULDER = 1, ARMOR = 2, GLOVES = 3, GREAVES = 4, BOOTS = 5;

    int cachedArmor;

    /// <summary>The percentage of damage that the worn items and the local player's defense potion absorb.</summary>
    public int GetAllDefense()
    {
        cachedArmor = SlotArray.Sum(static slot => slot.baseData is ItemArmorsData armor ? armor.defence + slot.EnchantmentLevel : 0);
        if (LocalPlayer.Instance is { } player && player.IsEffectActive(ItemPotionData.PotionType.Defence))
            cachedArmor += player.GetEffectValue(ItemPotionData.PotionType.Defence);
        return cachedArmor;
    }

    /// <summary>The last result of <see cref="GetAllDefense"/>.</summary>
    public int GetCachedDefense() => cachedArmor;

    public override bool IsCanPlaceAt(BaseData? baseData, int index) => index >= 0 && GetIndexForAutoPlace(baseData) == index;

    /// <summary>Shields aren't: they protect while they are held.</summary>
    public static bool IsWearable(BaseData? baseData) => GetIndexForAutoPlace(baseData) >= 0;

    /// <summary>The slot in which the definition is worn; -1 if it cannot be worn.</summary>
    public static int GetIndexForAutoPlace(BaseData? baseData) => baseData is ItemArmorsData armor && (int)armor.armorType is >= HEAD and <= BOOTS and var index ? index : -1;

    /// <summary>Wears down every item after a hit. Worn-out armor stays equipped and keeps its defense.</summary>
    public void DecreaseDurability(int damage)
    {
        foreach (var slot in SlotArray)
            if (slot is SlotItem { baseData: not null } item)
                item.durability -= damage / 10 + 1;
        RaiseChanged();
    }
}
