namespace Tamberlyn.Game;

/// <summary>Gold for time spent in the game. Each step is ready some minutes after the previous one was claimed, and every run starts at the first.</summary>
public static class TimeRewardManager
{
    internal static readonly (int Minutes, int Gold)[] steps = [(5, 10), (10, 20), (15, 30), (20, 40), (30, 50), (45, 75), (60, 100)];

    static int currentStep;
    static DateTimeOffset startTime = TimeManager.Now;

    public static bool HasNextReward => currentStep < steps.Length;

    public static bool IsTimeForReward => HasNextReward && GetRemainingTimeSpan() == TimeSpan.Zero;

    public static void Initialize() => (currentStep, startTime) = (0, LaunchManager.GetEnterTime());

    /// <summary>Zero when the step is ready, and after the last step.</summary>
    public static TimeSpan GetRemainingTimeSpan() =>
        HasNextReward ? TimeSpan.FromTicks(Math.Max((startTime.AddMinutes(steps[currentStep].Minutes) - TimeManager.Now).Ticks, 0)) : TimeSpan.Zero;

    public static string GetFormattedTime() => TimeSpanUtil.GetFormatTime(GetRemainingTimeSpan());

    public static Currency? GetCurrentReward() => HasNextReward ? new(CurrencyType.Gold, steps[currentStep].Gold) : null;

    public static void StartNextReward() => (currentStep, startTime) = (currentStep + 1, TimeManager.Now);
}
