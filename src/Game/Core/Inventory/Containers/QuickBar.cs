namespace Tamberlyn.Game;

/// <summary>The slots from which the player picks what to hold.</summary>
public sealed class QuickBar() : Inventory(SlotCount)
{
    public new const int SlotCount = 6;

    /// <summary>Takes the inventory's first row and puts the bar's contents behind its last used row.</summary>
    public void RotateThrough(Inventory inventory)
    {
        var lastUsed = Array.FindLastIndex(inventory.SlotArray, static slot => slot.baseData is not null);
        var length = Math.Min((lastUsed + SlotCount) / SlotCount * SlotCount, inventory.SlotArray.Length);
        Slot[] queue = [.. inventory.SlotArray.AsSpan(0, length), .. SlotArray];
        for (var i = 0; i < length; i++)
            inventory.Update(queue[SlotCount + i], i);
        for (var i = 0; i < SlotCount; i++)
            Update(queue[i], i);
    }
}
