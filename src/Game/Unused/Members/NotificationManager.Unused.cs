/*
 * Treats -1 as "no id stored" and asks the service only about a real id.
 */
namespace Tamberlyn.Game;

public static partial class NotificationManager
{
    public static bool CheckScheduledNotification() => PlayerPrefs.GetInt(NOTIFICATIONS_DAILY_REWARD_ID_KEY, -1) is not -1 and var id && Service.IsScheduled(id);
}
