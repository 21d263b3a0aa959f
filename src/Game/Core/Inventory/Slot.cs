namespace Tamberlyn.Game;

/// <summary>One cell of an inventory.</summary>
public class Slot
{
    /// <summary>What the cell holds; null when it is empty.</summary>
    public BaseData? baseData;
    public int count;
}
