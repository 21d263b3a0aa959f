namespace Tamberlyn.Game;

/// <summary>An inventory slot.</summary>
public class Slot
{
    /// <summary>The block or item in the slot; null when it is empty.</summary>
    public BaseData? baseData;

    /// <summary>Meaningful only while <see cref="baseData"/> is set.</summary>
    public int count;

    public Slot() { }

    public Slot(BaseData? baseData, int count) => (this.baseData, this.count) = (baseData, count);

    /// <summary>The enchantment level; 0 for a plain slot.</summary>
    public int EnchantmentLevel => this is SlotItem item ? item.enchantment : 0;

    /// <summary>True if the slot is not empty and its definition has the same id.</summary>
    public bool Holds(BaseData? data) => baseData is not null && data is not null && baseData.GetID() == data.GetID();

    public Slot Copy() => (Slot)MemberwiseClone();
}
