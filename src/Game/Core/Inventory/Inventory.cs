namespace Tamberlyn.Game;

/// <summary>A fixed number of slots. An empty slot is a <see cref="Slot"/> without data, never null.</summary>
public class Inventory
{
    const int DefaultSlotCount = 40;

    public readonly Slot[] SlotArray;

    public Inventory() : this(DefaultSlotCount) { }

    protected Inventory(int slotCount)
    {
        SlotArray = new Slot[slotCount];
        for (var i = 0; i < slotCount; i++)
            SlotArray[i] = new Slot();
    }

    /// <summary>Raised after a method of this class has changed a slot.</summary>
    public event Action? Changed;

    /// <summary>The slots that hold something.</summary>
    public IEnumerable<Slot> Stacks => SlotArray.Where(static slot => slot is { baseData: not null, count: > 0 });

    /// <summary>Stores the slot object itself, not a copy.</summary>
    public void Update(Slot slot, int index)
    {
        SlotArray[index] = slot;
        RaiseChanged();
    }

    public void Clear(int index) => Update(new Slot(), index);

    public void ClearAll() => Load([]);

    /// <summary>Adds the whole slot to a matching stack with enough room, or else to the first empty slot.</summary>
    public bool TryAdd(Slot data)
    {
        if (Array.Find(SlotArray, slot => slot is not SlotItem && slot.baseData == data.baseData && slot.count + data.count <= data.baseData?.GetStack()) is { } stack)
        {
            stack.count += data.count;
            RaiseChanged();
            return true;
        }
        var index = Array.FindIndex(SlotArray, static slot => slot.baseData is null);
        if (index >= 0)
            Update(data, index);
        return index >= 0;
    }

    public InventorySave[] Save() => Array.ConvertAll(SlotArray, InventorySave.FromSlot);

    /// <summary>Missing and invalid entries leave their slot empty.</summary>
    public void Load(InventorySave[] save)
    {
        for (var i = 0; i < SlotArray.Length; i++)
            SlotArray[i] = save.ElementAtOrDefault(i)?.ToSlot() ?? new Slot();
        RaiseChanged();
    }

    void RaiseChanged() => SafeEvent.Raise(Changed);
}
