namespace Tamberlyn.Game;

public partial class Inventory
{
    /// <summary>The slots that hold something.</summary>
    public IEnumerable<Slot> Stacks => SlotArray.Where(static slot => slot is { baseData: not null, count: > 0 });

    public bool IsEmpty() => GetItemCount() == 0;

    /// <summary>The number of slots that hold something.</summary>
    public int GetItemCount() => SlotArray.Count(static slot => slot.baseData is not null);

    public int GetFreeCount() => SlotCount - GetItemCount();

    /// <summary>-1 if the container is full.</summary>
    public int GetFreeIndex() => Array.FindIndex(SlotArray, static slot => slot.baseData is null);

    /// <summary>The index of this very slot object; -1 if it is empty or not in the container.</summary>
    public int GetIndex(Slot? slotToFind) => slotToFind?.baseData is null ? -1 : Array.IndexOf(SlotArray, slotToFind);

    public Slot? Find(BaseData? baseData) => Array.Find(SlotArray, slot => slot.Holds(baseData));

    /// <summary>True if the whole count fits into the partly filled stacks of its definition.</summary>
    public bool IsCanStack(Slot data)
    {
        var room = 0;
        foreach (var slot in SlotArray)
            room += GetRoom(slot, data);
        return room > 0 && room >= data.count;
    }

    public bool IsCanAddToEmptySlot() => GetFreeIndex() >= 0;

    public bool IsCanAdd(Slot data) => IsCanAddToEmptySlot() || IsCanStack(data);

    /// <summary>Whether the screens may put the definition at this index. <see cref="Add"/> does not ask.</summary>
    public virtual bool IsCanPlaceAt(BaseData? baseData, int index) => true;

    bool IsValidIndex(int index) => index >= 0 && index < SlotCount;

    /// <summary>How many units of <paramref name="data"/> the stack in <paramref name="slot"/> can take.</summary>
    static int GetRoom(Slot slot, Slot data) => slot.Holds(data.baseData) ? Math.Max(slot.baseData!.GetStack() - slot.count, 0) : 0;
}
