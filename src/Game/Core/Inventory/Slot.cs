namespace Tamberlyn.Game;

/// <summary>An inventory slot.</summary>
public class Slot
{
    /// <summary>The block or item in the slot; null when it is empty.</summary>
    public BaseData? baseData;
    public int count;
}
