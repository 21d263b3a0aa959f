namespace Tamberlyn.Game;

public enum NotificationPermission { Pending, Allowed, Denied }

public sealed record NotificationChannel(string Id, string Name, string Description);

public sealed record Notification(string ChannelId, string Title, string Text, DateTimeOffset FireTime);

/// <summary>Shows a notification at a later time. Main thread only.</summary>
public interface INotificationProvider
{
    /// <summary>Polled once per frame after <see cref="RequestPermission"/>.</summary>
    NotificationPermission Permission { get; }

    void RequestPermission();

    void RegisterChannel(NotificationChannel channel);

    /// <summary>Returns the notification's id.</summary>
    int Schedule(Notification notification);

    bool IsScheduled(int id);

    /// <summary>Cancels the notifications that are not due yet.</summary>
    void CancelAll();
}
