namespace Tamberlyn.Game;

/// <summary>One rule of what something leaves behind.</summary>
public sealed class DropData
{
    public BaseData? baseData;

    /// <summary>0 to 1.</summary>
    public float dropProbability = 1;

    /// <summary>The smallest and the largest count.</summary>
    public Vector2Int dropRange = new(1, 1);

    /// <summary>What it leaves behind this time.</summary>
    public Slot GetSlotData() => new() { baseData = baseData, count = Random.Shared.Next(dropRange.X, Math.Max(dropRange.X, dropRange.Y) + 1) };
}
