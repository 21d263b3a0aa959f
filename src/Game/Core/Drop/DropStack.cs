using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The contents of a slot as they travel between peers. Durability and enchantment are 0 for what does not wear out.</summary>
public readonly record struct DropStack(int Id, int Count, int Durability, int Enchantment) : ICallArgument
{
    /// <summary>The largest count that a save can store.</summary>
    const int MaxCount = byte.MaxValue;

    public bool IsValid => Id is >= 0 and <= ushort.MaxValue && Count is >= 1 and <= MaxCount && Durability >= 0 && Enchantment is >= 0 and <= ushort.MaxValue;

    public static DropStack From(Slot slot)
    {
        var save = InventorySave.FromSlot(slot);
        return new(slot.baseData?.GetID() ?? -1, Math.Min(slot.count, MaxCount), save.durability, save.enchantment);
    }

    /// <summary>Null if no slot could hold these values.</summary>
    public Slot? ToSlot()
    {
        if (NetworkManager.GetDataById(Id) is not { } data || !IsValid || Durability > data.GetMaxDurability())
            return null;
        return data.GetMaxDurability() == 0 ? new Slot(data, Count) : new SlotItem(data, Count, Durability, Math.Min(Enchantment, CraftDataBase.Instance.MaxEnchantment));
    }
}
