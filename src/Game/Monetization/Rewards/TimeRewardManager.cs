namespace Tamberlyn.Game;

/// <summary>
/// Gold for time spent in the game. Each step is ready some minutes after the previous one was claimed. Every run starts at the first, unless another
/// was ready when the player quit.
/// </summary>
public static class TimeRewardManager
{
    internal static readonly (int Minutes, int Gold)[] steps = [(5, 10), (10, 20), (15, 30), (20, 40), (30, 50), (45, 75), (60, 100)];

    /// <summary>The step that was ready when the last run ended, plus 1; 0 if none was.</summary>
    const string WaitingStepKey = "TIME_REWARD_WAITING";

    static int currentStep;
    static DateTimeOffset startTime = TimeManager.Now;

    public static bool HasNextReward => currentStep < steps.Length;

    public static bool IsTimeForReward => HasNextReward && GetRemainingTimeSpan() == TimeSpan.Zero;

    public static void Initialize()
    {
        var waiting = PlayerPrefs.GetInt(WaitingStepKey);
        (currentStep, startTime) = waiting > 0 ? (waiting - 1, DateTimeOffset.MinValue) : (0, LaunchManager.GetEnterTime());
        PlayerPrefs.DeleteKey(WaitingStepKey);
        App.Quitting += KeepWaitingReward;
    }

    /// <summary>Zero when the step is ready, and after the last step.</summary>
    public static TimeSpan GetRemainingTimeSpan() =>
        HasNextReward ? TimeSpan.FromTicks(Math.Max((startTime.AddMinutes(steps[currentStep].Minutes) - TimeManager.Now).Ticks, 0)) : TimeSpan.Zero;

    public static string GetFormattedTime() => TimeSpanUtil.GetFormatTime(GetRemainingTimeSpan());

    public static Currency? GetCurrentReward() => HasNextReward ? new(CurrencyType.Gold, steps[currentStep].Gold) : null;

    internal static void KeepWaitingReward()
    {
        if (IsTimeForReward)
            PlayerPrefs.SetInt(WaitingStepKey, currentStep + 1);
    }

    public static void StartNextReward() => (currentStep, startTime) = (currentStep + 1, TimeManager.Now);
}
