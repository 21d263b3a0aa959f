namespace Tamberlyn.Game;

/// <summary>The saved form of one inventory slot. Field names and order are part of the file format.</summary>
[Serializable]
public sealed class InventorySave
{
    /// <summary>The <see cref="thingId"/> of an empty slot.</summary>
    public const ushort EmptyId = 0xFFFF;

    public ushort thingId;
    public ushort durability;
    public ushort enchantment;
    public byte count;

    public static InventorySave FromSlot(Slot? slot) => slot?.baseData is { } data
        ? new() { thingId = (ushort)data.GetID(), durability = (ushort)data.GetMaxDurability(), count = (byte)slot.count }
        : new() { thingId = EmptyId };

    public static InventorySave FromULong(ulong packed) =>
        new() { thingId = (ushort)(packed >> 48), durability = (ushort)(packed >> 32), enchantment = (ushort)(packed >> 16), count = (byte)(packed >> 8) };

    /// <summary>The form that chest messages carry.</summary>
    public ulong AsULong() => (ulong)thingId << 48 | (ulong)durability << 32 | (ulong)enchantment << 16 | (ulong)count << 8;

    /// <summary>Null for an empty slot or an unknown id.</summary>
    public Slot? ToSlot() => thingId != EmptyId && count > 0 && GameDataBase.GetDataById(thingId) is { } data ? new Slot { baseData = data, count = count } : null;
}
