namespace Tamberlyn.Game;

public static class SlotProvider
{
    /// <summary>Returns an unused <see cref="SlotItem"/> for data that wears out, otherwise a plain slot.</summary>
    public static Slot Create(BaseData data, int amount) => data.GetMaxDurability() is not 0 and var durability
        ? new SlotItem { baseData = data, count = amount, durability = durability }
        : new Slot { baseData = data, count = amount };
}
