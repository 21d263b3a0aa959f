/*
 * Initialize records the opening time, cancels the old reminder and waits for permission;
 * ScheduleDailyNotification later places the new one. They share the opening time and the
 * scheduled flag through PlayerPrefs, while isAllowed lives in memory, so nothing is scheduled
 * before permission is granted.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Reminds the player of the daily reward, 24 hours after the last launch. At most one reminder is pending.</summary>
public static partial class NotificationManager
{
    const string LAST_APP_OPEN_TIME_KEY = "LAST_APP_OPEN_TIME_KEY";
    const string NOTIFICATIONS_SCHEDULED_KEY = "NOTIFICATIONS_SCHEDULED_KEY";
    const string NOTIFICATIONS_DAILY_REWARD_ID_KEY = "NOTIFICATIONS_DAILY_REWARD_ID_KEY";
    const string NOTIFICATIONS_CHANNEL_REGISTERED_KEY = "NOTIFICATIONS_CHANNEL_REGISTERED_KEY";

    static readonly NotificationChannel channel = new("NOTIFICATION_CHANNEL", "Default Channel", "Daily notifications");

    static bool isAllowed;

    public static INotificationProvider Service { get; set; } = new LocalNotifications();

    /// <summary>Cancels the previous run's reminder and asks for permission. True if it is granted.</summary>
    public static Task<bool> Initialize() => PlatformService.Start("NotificationManager.Initialize()", static async () =>
    {
        isAllowed = false;
        PlayerPrefs.Batch(static () =>
        {
            PlayerPrefs.SetString(LAST_APP_OPEN_TIME_KEY, TimeManager.Now.ToString("O", CultureInfo.InvariantCulture));
            Service.CancelAll();
            PlayerPrefs.SetBool(NOTIFICATIONS_SCHEDULED_KEY, false);
            // The flag outlives the run, so the channel is registered at the first launch and
            // skipped afterwards.
            if (!PlayerPrefs.GetBool(NOTIFICATIONS_CHANNEL_REGISTERED_KEY))
                Service.RegisterChannel(channel);
            PlayerPrefs.SetBool(NOTIFICATIONS_CHANNEL_REGISTERED_KEY, true);
        });
        // Held in a local so that the request and the polling use the same provider even if
        // Service is replaced during the wait.
        var service = Service;
        service.RequestPermission();
        // PlatformService stops waiting after its timeout but does not cancel this loop, so a late
        // answer still sets isAllowed.
        while (service.Permission == NotificationPermission.Pending)
            await Task.Yield();
        return isAllowed = service.Permission == NotificationPermission.Allowed;
    });

    /// <summary>Only the first call of a run schedules the reminder.</summary>
    public static void ScheduleDailyNotification()
    {
        if (!isAllowed || PlayerPrefs.GetBool(NOTIFICATIONS_SCHEDULED_KEY))
            return;
        var now = TimeManager.Now;
        // An opening time that is missing, unreadable or at least a day old would give no future
        // reminder, so now is used instead. Opened Monday 10:00 and called at 10:20, it fires
        // Tuesday 10:00; called Tuesday 11:00, it fires Wednesday 11:00.
        var isRecent = DateTimeOffset.TryParse(PlayerPrefs.GetString(LAST_APP_OPEN_TIME_KEY), CultureInfo.InvariantCulture, out var opened) && opened > now.AddDays(-1);
        var texts = LocalizationManager.GetLocalizeData();
        var reminder = new Notification(channel.Id, texts.notificationDailyRewardTitle, texts.notificationDailyRewardDescription, (isRecent ? opened : now).AddDays(1));
        PlayerPrefs.Batch(() =>
        {
            PlayerPrefs.SetInt(NOTIFICATIONS_DAILY_REWARD_ID_KEY, Service.Schedule(reminder));
            // Set after Schedule, so if that throws the flag stays false and a later call can try
            // again.
            PlayerPrefs.SetBool(NOTIFICATIONS_SCHEDULED_KEY, true);
        });
    }
}
