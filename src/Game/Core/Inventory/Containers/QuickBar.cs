namespace Tamberlyn.Game;

/// <summary>The slots from which the player picks what to hold.</summary>
public sealed class QuickBar() : Inventory(SlotCount)
{
    public new const int SlotCount = 6;

    /// <summary>
    /// Adds what the player gets, wherever it comes from: to stacks that have room, here or in the inventory, before a new stack is begun. What fits
    /// neither is dropped in front of the player.
    /// </summary>
    public void AddWith(Inventory inventory, Slot added)
    {
        if (!TryStack(added) && !inventory.TryStack(added) && !TryAddToEmptySlot(added))
            inventory.Add(added);
    }
}
