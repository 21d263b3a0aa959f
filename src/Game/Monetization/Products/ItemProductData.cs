namespace Tamberlyn.Game;

/// <summary>A crate of blocks and items.</summary>
public sealed class ItemProductData : BaseGameProductData
{
    public Slot[] slotList = [];
}
