/*
 * Computes the charge time from the clock on demand, so nothing accumulates per frame.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    public partial struct RangedInfo
    {
        public readonly float GetDeltaCharge() => Time.Now - chargeTime;
    }
}
