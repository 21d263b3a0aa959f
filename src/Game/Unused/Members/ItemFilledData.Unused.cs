/*
 * Returns the stored emptyTime as it is, without converting its unit.
 */
namespace Tamberlyn.Game;

public sealed partial class ItemFilledData
{
    public float GetEmptyTime() => emptyTime;
}
