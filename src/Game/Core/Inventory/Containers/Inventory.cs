namespace Tamberlyn.Game;

/// <summary>
/// A fixed number of slots. An empty slot is a <see cref="Slot"/> without data, never null.
/// Slots are stored by reference, not copied, so the caller gives up a slot that it adds.
/// </summary>
public partial class Inventory
{
    public const int DefaultSlotCount = 40;

    public readonly Slot[] SlotArray;

    public Inventory() : this(DefaultSlotCount) { }

    /// <summary>Puts the i-th entry into slot i. Entries beyond the last slot are ignored.</summary>
    public Inventory(List<SlotStart>? startupInventory) : this() => Fill(startupInventory);

    public Inventory(InventorySave[]? save) : this() => Load(save);

    protected Inventory(int slotCount)
    {
        SlotArray = new Slot[slotCount];
        FillEmpty();
    }

    /// <summary>Raised after a method of this class has changed a slot. Code that changes a slot directly calls <see cref="RaiseChanged"/>.</summary>
    public event Action? Changed;

    public int SlotCount => SlotArray.Length;

    public void RaiseChanged() => SafeEvent.Raise(Changed);

    /// <summary>Stacks the slot, or else puts it into the first empty slot, or else drops it in front of the local player.</summary>
    public void Add(Slot data)
    {
        if (!TryStack(data) && !TryAddToEmptySlot(data))
            PlayerEntity.SpawnDrop(data, PlayerEntity.ThrowTakeDelay);
    }

    /// <summary>Adds the whole slot, or changes nothing.</summary>
    public bool TryAdd(Slot data)
    {
        if (!IsCanAdd(data))
            return false;
        Add(data);
        return true;
    }

    /// <summary>Tops up the stacks of the same definition. If it returns false, <paramref name="data"/> keeps the count that did not fit.</summary>
    public bool TryStack(Slot data)
    {
        var remaining = data.count;
        foreach (var slot in SlotArray)
        {
            var room = GetRoom(slot, data);
            if (room <= 0)
                continue;
            slot.count += Math.Min(room, remaining);
            if (room >= remaining)
            {
                RaiseChanged();
                return true;
            }
            remaining -= room;
        }
        if (remaining != data.count)
        {
            data.count = remaining;
            RaiseChanged();
        }
        return false;
    }

    public bool TryAddToEmptySlot(Slot data)
    {
        var index = GetFreeIndex();
        if (index >= 0)
            Update(data, index);
        return index >= 0;
    }

    /// <summary>
    /// Moves what fits of a slot into other containers: to their stacks that have room, and the rest into the first empty slot. The events follow when
    /// all have changed, since a listener may save them.
    /// </summary>
    public bool TryMove(int index, params Inventory[] targets)
    {
        var moved = SlotArray[index];
        var total = moved.count;
        foreach (var slot in targets.SelectMany(static target => target.SlotArray))
            if (moved.count > 0 && GetRoom(slot, moved) is > 0 and var room)
            {
                var taken = Math.Min(room, moved.count);
                slot.count += taken;
                moved.count -= taken;
            }
        if (moved.count == 0)
            MakeEmpty(moved);
        else if (Array.Find(targets, static target => target.IsCanAddToEmptySlot()) is { } free)
            (SlotArray[index], free.SlotArray[free.GetFreeIndex()]) = (new Slot(), moved);
        else if (moved.count == total)
            return false;
        RaiseChanged();
        Array.ForEach(targets, static target => target.RaiseChanged());
        return true;
    }

    /// <summary>Takes the count from the first slot of this definition, and never from a second one.</summary>
    public bool Remove(BaseData? baseData, int count) => Take(Find(baseData), count);

    /// <summary>Takes one unit from this very slot object. Returns false if the container does not hold it.</summary>
    public bool Remove(Slot? slot) => Remove(slot, 1);

    /// <summary>Takes the count from this very slot object. Returns false if the container does not hold it.</summary>
    public bool Remove(Slot? slot, int count) => GetIndex(slot) >= 0 && Take(slot, count);

    /// <summary>Empties the slot object in place.</summary>
    public bool TryRemoveAll(int index)
    {
        if (!IsValidIndex(index))
            return false;
        MakeEmpty(SlotArray[index]);
        RaiseChanged();
        return true;
    }

    /// <summary>Ignores an index outside the container.</summary>
    public void Update(Slot slot, int index)
    {
        if (!IsValidIndex(index))
            return;
        SlotArray[index] = slot;
        RaiseChanged();
    }

    public void Clear(int index) => Update(new Slot(), index);

    public void ClearAll()
    {
        FillEmpty();
        RaiseChanged();
    }

    /// <summary>Replaces the contents with the start-up kit.</summary>
    public void Fill(List<SlotStart>? startupInventory)
    {
        for (var i = 0; i < SlotCount; i++)
            SlotArray[i] = startupInventory?.ElementAtOrDefault(i) is { data: { } data } entry ? SlotProvider.Create(data, entry.count) : new Slot();
        RaiseChanged();
    }

    public InventorySave[] Save() => Array.ConvertAll(SlotArray, InventorySave.FromSlot);

    /// <summary>Missing and invalid entries leave their slot empty.</summary>
    public void Load(InventorySave[]? save)
    {
        for (var i = 0; i < SlotCount; i++)
            SlotArray[i] = save?.ElementAtOrDefault(i)?.ToSlot() ?? new Slot();
        RaiseChanged();
    }

    void FillEmpty()
    {
        for (var i = 0; i < SlotCount; i++)
            SlotArray[i] = new Slot();
    }

    bool Take(Slot? slot, int count)
    {
        if (slot?.baseData is null)
            return false;
        slot.count -= count;
        if (slot.count < 1)
            MakeEmpty(slot);
        RaiseChanged();
        QuestSystem.RaiseAnyResource();
        return true;
    }

    static void MakeEmpty(Slot slot)
    {
        (slot.baseData, slot.count) = (null, 0);
        (slot as SlotItem)?.enchantment = 0;
    }
}
