namespace Tamberlyn.Common;

public static class TimeSpanUtil
{
    /// <summary>Formats only the largest unit, such as "2 h" for two and a half hours. Days are ignored.</summary>
    public static string GetFormatTime(TimeSpan time)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var (number, unit) = time.Hours >= 1 ? (time.Hours, texts.hoursShort)
            : time.Minutes >= 1 ? (time.Minutes, texts.minutesShort)
            : (time.Seconds, texts.secondsShort);
        return $"{number} {unit}";
    }
}
