/*
 * Clears the entry by assigning a new Slot instead of null.
 */
namespace Tamberlyn.Game;

public sealed partial class SlotEntry
{
    public void ClearData() => SetSlot(new Slot());
}
