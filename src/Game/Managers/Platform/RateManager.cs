namespace Tamberlyn.Game;

/// <summary>Asks for a store review after a reward or a purchase, at most once per run.</summary>
public static class RateManager
{
    const float DelaySeconds = 2;

    public static bool IsNeedShow { get; set; } = true;

    /// <summary>Does nothing, and keeps the run's request, until the tutorial is complete.</summary>
    public static void ShowDialogCoroutine()
    {
        if (!IsNeedShow || !TutorialManager.Instance.IsComplete())
            return;
        IsNeedShow = false;
        MainThread.Instance.EnqueueWithDelay(DelaySeconds, ReviewUtil.RequestReviewInApp);
    }
}
