namespace Tamberlyn.Game;

/// <summary>A slot whose item wears out and can be enchanted.</summary>
public sealed class SlotItem : Slot
{
    public int durability;
    public int enchantment;

    public SlotItem() { }

    public SlotItem(BaseData? baseData, int count, int durability, int enchantment) : base(baseData, count) =>
        (this.durability, this.enchantment) = (durability, enchantment);

    /// <summary>Copies definition and count only: the result is unused and not enchanted.</summary>
    public SlotItem(Slot slot) : this(slot.baseData, slot.count, slot.baseData?.GetMaxDurability() ?? 0, 0) { }
}
