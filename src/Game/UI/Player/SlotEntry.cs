namespace Tamberlyn.Game;

/// <summary>One cell of an inventory on the screen.</summary>
public sealed partial class SlotEntry : Component
{
    public Slot? slot;
}
