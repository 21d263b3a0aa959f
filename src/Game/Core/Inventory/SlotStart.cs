namespace Tamberlyn.Game;

/// <summary>Something that a new player starts with.</summary>
public sealed class SlotStart
{
    public BaseData? data;
    public int count;
}
