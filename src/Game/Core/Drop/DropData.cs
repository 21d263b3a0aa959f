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
    public Slot GetSlotData() => new() { baseData = baseData, count = Random.Shared.Next(dropRange.X, Math.Max(dropRange.X, dropRange.Y) + 1) };
}
