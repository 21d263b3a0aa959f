namespace Tamberlyn.Game;

public partial class Inventory
{
    /// <summary>Takes one unit.</summary>
    public void Remove(int index) => Take(SlotArray[index], 1);

    public bool Replace(Slot? newSlot, Slot? replaced)
    {
        var index = GetIndex(replaced);
        if (newSlot is null || index < 0)
            return false;
        Update(newSlot, index);
        return true;
    }

    public int GetCount() => SlotCount;

    public Slot[] GetArray() => SlotArray;

    public Slot[] GetSlotArray() => SlotArray;

    /// <summary>The first slot that holds the whole count; slots are not summed.</summary>
    public Slot? Find(BaseData? baseData, int count, bool allowEnchanted) =>
        Array.Find(SlotArray, slot => slot.Holds(baseData) && slot.count >= count && (allowEnchanted || slot.EnchantmentLevel < 1));

    /// <summary>True if one slot holds the whole count.</summary>
    public bool IsContains(BaseData? baseData, int count, bool allowEnchanted) => Find(baseData, count, allowEnchanted) is not null;
}
