namespace Tamberlyn.Game;

/// <summary>What a player carried at one death, in a <see cref="LostItemsSave"/>.</summary>
[Serializable]
public sealed class DeathSave
{
    /// <summary>A player's record keeps the latest ones.</summary>
    public const int MaxCount = 8;

    const int SlotCount = QuickBar.SlotCount + Equipment.SlotCount + Inventory.DefaultSlotCount;

    public Vector3 position;

    /// <summary>The slots of the quickbar, the equipment and the inventory. Null for an empty one, and for what has been picked up since.</summary>
    public InventorySave?[] slots = [];

    public DeathSave Copy()
    {
        var copy = new DeathSave { position = position, slots = [.. slots ?? []] };
        Array.Resize(ref copy.slots, SlotCount);
        return copy;
    }
}
