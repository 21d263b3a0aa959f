namespace Tamberlyn.Game;

/// <summary>The saved form of one inventory slot. Field names and order are part of the file format.</summary>
[Serializable]
public sealed class InventorySave
{
    /// <summary>The <see cref="thingId"/> of an empty slot.</summary>
    public const ushort EmptyId = 0xFFFF;

    public ushort thingId = EmptyId;
    public ushort durability;
    public ushort enchantment;
    public byte count;

    public bool IsEmpty => thingId == EmptyId;

    public static InventorySave FromSlot(Slot? slot) => slot?.baseData is { } data
        ? new()
        {
            thingId = (ushort)data.GetID(), count = (byte)slot.count,
            // Armor wears below 0, which would wrap around to a huge value.
            // An enchanted item keeps at least 1, because a record with 0 loads unenchanted.
            durability = (ushort)Math.Min(Math.Max((slot as SlotItem)?.durability ?? int.MaxValue, slot.EnchantmentLevel > 0 ? 1 : 0), data.GetMaxDurability()),
            enchantment = (ushort)(data.GetMaxDurability() == 0 ? 0 : slot.EnchantmentLevel),
        }
        : new();

    public static InventorySave FromULong(ulong packed) =>
        new() { thingId = (ushort)(packed >> 48), durability = (ushort)(packed >> 32), enchantment = (ushort)(packed >> 16), count = (byte)(packed >> 8) };

    /// <summary>The form that chest messages carry.</summary>
    public ulong AsULong() => (ulong)thingId << 48 | (ulong)durability << 32 | (ulong)enchantment << 16 | (ulong)count << 8;

    /// <summary>Null for an empty slot or an unknown id. A record without durability gives a new, unenchanted item.</summary>
    public Slot? ToSlot()
    {
        if (IsEmpty || count == 0 || GameDataBase.GetDataById(thingId) is not { } data)
            return null;
        var slot = SlotProvider.Create(data, count);
        if (slot is SlotItem item && durability != 0)
            (item.durability, item.enchantment) = (Math.Min(durability, item.durability), Math.Min(enchantment, CraftDataBase.Instance.MaxEnchantment));
        return slot;
    }
}
