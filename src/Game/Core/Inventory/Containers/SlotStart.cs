namespace Tamberlyn.Game;

/// <summary>A stack in a new player's starting inventory.</summary>
public sealed class SlotStart
{
    public BaseData? data;
    public int count;
}
