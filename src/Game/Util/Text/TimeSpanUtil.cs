namespace Tamberlyn.Game;

public static class TimeSpanUtil
{
    /// <summary>The largest unit alone, such as "2h." for two hours and a half. Days don't show.</summary>
    public static string GetFormatTime(TimeSpan time)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var (number, unit) = time.Hours >= 1 ? (time.Hours, texts.hoursShort)
            : time.Minutes >= 1 ? (time.Minutes, texts.minutesShort)
            : (time.Seconds, texts.secondsShort);
        return $"{number}{unit}.";
    }
}
