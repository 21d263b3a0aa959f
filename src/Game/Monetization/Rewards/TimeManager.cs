using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Timers that survive a restart. Each is stored as the Unix time, in milliseconds, at which it ends.</summary>
public static class TimeManager
{
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>The wait between two common rolls of the lucky box.</summary>
    public static class LuckyBox
    {
        public const string LuckyBoxKey = "Lucky Box Next";

        public static void Time_SetWaitTime(TimeSpan wait) =>
            PlayerPrefs.SetString(LuckyBoxKey, (Clock.GetUtcNow() + wait).ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture));

        public static bool IsNewRewardAvailable() => GetCurrentTimeDifference() < TimeSpan.Zero;

        /// <summary>The time left; negative once it has passed.</summary>
        public static TimeSpan GetCurrentTimeDifference() =>
            TimeSpan.FromMilliseconds((long.TryParse(PlayerPrefs.GetString(LuckyBoxKey), out var end) ? end : 0) - Clock.GetUtcNow().ToUnixTimeMilliseconds());
    }
}
