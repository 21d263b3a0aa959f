namespace Tamberlyn.Game;

/// <summary>One entry of a loot table.</summary>
public sealed class DropData
{
    public BaseData? baseData;

    /// <summary>0 to 1.</summary>
    public float dropProbability = 1;

    /// <summary>Min and max count, inclusive.</summary>
    public Vector2Int dropRange = new(1, 1);

    /// <summary>Creates a slot with a random count.</summary>
    public Slot GetSlotData() => CreateSlot(dropRange.X + Random.Shared.Next(CountChoices));

    public Slot GetSlotData(SeededRandom random) => CreateSlot(dropRange.X + random.Next(CountChoices));

    int CountChoices => Math.Max(dropRange.Y - dropRange.X, 0) + 1;

    Slot CreateSlot(int count) => baseData is null ? new Slot() : SlotProvider.Create(baseData, count);
}
