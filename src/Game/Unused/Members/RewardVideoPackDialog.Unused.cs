using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class RewardVideoPackDialog
{
    const float DelaySeconds = 1;

    /// <summary>Shows the dialog a second later. Does nothing outside a world.</summary>
    public static void ShowWithDelay(ItemProductData pack, Action? onClosed = null)
    {
        WorldScene.Instance.OrNull()?.StartRoutine(ShowLater());

        IEnumerator ShowLater()
        {
            yield return Wait.UnscaledSeconds(DelaySeconds);
            Show(pack).Closed += onClosed;
        }
    }
}
