namespace Tamberlyn.Game;

/// <summary>The strip with what the player has at hand.</summary>
public sealed partial class QuickbarView : Component
{
    public SlotEntry?[] quckbarEntryArray = new SlotEntry?[6];
    public int slotEntryIndex;

    /// <summary>The cell whose content is in the hand.</summary>
    public SlotEntry? GetActiveEntry() => quckbarEntryArray[slotEntryIndex];
}
