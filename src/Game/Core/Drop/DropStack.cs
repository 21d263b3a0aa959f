namespace Tamberlyn.Game;

/// <summary>The contents of a slot as they travel between peers.</summary>
public readonly record struct DropStack(int Id, int Count, int Durability, int Enchantment)
{
    public static DropStack From(Slot slot) => slot is SlotItem item && item.baseData?.GetMaxDurability() > 0
        ? new(item.baseData.GetID(), item.count, item.durability, item.enchantment)
        : new(slot.baseData?.GetID() ?? -1, slot.count, 0, 0);

    /// <summary>Null if no slot could hold these values.</summary>
    public Slot? ToSlot()
    {
        if (NetworkManager.GetDataById(Id) is not { } data || Count < 1 || Count > data.GetStack())
            return null;
        if (Durability == 0)
            return new Slot { baseData = data, count = Count };
        return Durability > 0 && Durability <= data.GetMaxDurability() && Enchantment is >= 0 and <= ushort.MaxValue
            ? new SlotItem { baseData = data, count = Count, durability = Durability, enchantment = Enchantment }
            : null;
    }
}
