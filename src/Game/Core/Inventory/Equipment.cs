namespace Tamberlyn.Game;

/// <summary>Worn armor, one slot per <see cref="ItemArmorsData.ArmorType"/> except the shield.</summary>
public sealed class Equipment() : Inventory(SlotCount)
{
    public const int SlotCount = 6;

    /// <summary>The percentage of damage that the worn items absorb.</summary>
    public int GetAllDefense() => SlotArray.Sum(static slot => slot.baseData is ItemArmorsData armor ? armor.defence + ((slot as SlotItem)?.enchantment ?? 0) : 0);

    /// <summary>Wears down every item after a hit, and removes those that break.</summary>
    public void DecreaseDurability(int damage)
    {
        for (var i = 0; i < SlotCount; i++)
            if (SlotArray[i] is SlotItem { baseData: not null } item && (item.durability -= damage / 10 + 1) <= 0)
                Clear(i);
    }
}
