using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Stores the launch count, including the current launch, and the time of the last launch.</summary>
public static partial class LaunchManager
{
    const string LAUNCH_AMOUNT_KEY = "launch_amount_key";
    const string ENTER_TIME_KEY = "ENTER_TIME_KEY";

    public static int GetLaunchAmount() => PlayerPrefs.GetInt(LAUNCH_AMOUNT_KEY);

    public static void SetLaunchAmount(int amount) => PlayerPrefs.SetInt(LAUNCH_AMOUNT_KEY, amount);

    public static void AddLaunchAmount() => SetLaunchAmount(GetLaunchAmount() + 1);

    public static bool IsFirstLaunch() => GetLaunchAmount() == 1;

    public static void SetEnterTime(DateTime time) => PlayerPrefs.SetString(ENTER_TIME_KEY, time.ToString(CultureInfo.InvariantCulture));

    /// <summary>UTC time of the last launch, to the second. A missing or invalid value is reset to now.</summary>
    public static DateTime GetEnterTime()
    {
        const DateTimeStyles UtcStyles = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        if (DateTime.TryParse(PlayerPrefs.GetString(ENTER_TIME_KEY), CultureInfo.InvariantCulture, UtcStyles, out var time))
            return time;
        var now = DateTime.UtcNow;
        SetEnterTime(now);
        return now;
    }
}
