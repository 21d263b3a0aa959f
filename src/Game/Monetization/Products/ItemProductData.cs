namespace Tamberlyn.Game;

/// <summary>A crate of blocks and items.</summary>
public sealed class ItemProductData : BaseGameProductData
{
    public Slot[] slotList = [];

    /// <summary>Copies, so that using the items does not change the product.</summary>
    public Slot[] CopySlots() => Array.ConvertAll(slotList, static slot => SlotProvider.Create(slot.baseData!, slot.count));
}
