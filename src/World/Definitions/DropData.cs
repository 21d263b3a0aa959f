namespace Tamberlyn.World;

/// <summary>One entry of a loot table.</summary>
public sealed class DropData
{
    public BaseData? baseData;

    /// <summary>0 to 1.</summary>
    public float dropProbability = 1;

    /// <summary>Min and max count, inclusive.</summary>
    public Vector2Int dropRange = new(1, 1);
}
