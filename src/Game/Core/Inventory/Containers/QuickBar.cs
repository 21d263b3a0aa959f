namespace Tamberlyn.Game;

/// <summary>The slots from which the player picks what to hold.</summary>
public sealed class QuickBar() : Inventory(SlotCount)
{
    public new const int SlotCount = 6;

    /// <summary>The selected slot, and what it has last held since it was selected.</summary>
    internal (Slot? Slot, BaseData? Data) hand;

    /// <summary>
    /// Adds what the player gets, wherever it comes from: to stacks that have room, here or in the inventory, before a new stack is begun. What fits
    /// neither is dropped in front of the player.
    /// </summary>
    public void AddWith(Inventory inventory, Slot added)
    {
        if (!TryStack(added) && !inventory.TryStack(added) && !TryAddToEmptySlot(added))
            inventory.Add(added);
    }

    /// <summary>When what the hand held has been used up, only more of the same lands there, because the next click uses it.</summary>
    protected override int GetFreeIndexFor(Slot data) => Array.FindIndex(SlotArray, slot => slot.baseData is null && (slot != hand.Slot || hand.Data is null || hand.Data == data.baseData));
}
