namespace Tamberlyn.Game;

/// <summary>The slots from which the player picks what to hold.</summary>
public sealed class QuickBar() : Inventory(SlotCount)
{
    public new const int SlotCount = 6;
}
