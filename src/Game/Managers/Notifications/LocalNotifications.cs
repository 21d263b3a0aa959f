/*
 * Keeps channels and pending notifications in one JSON record, which is loaded afresh for each
 * operation and written back by Edit. Schedule adds an entry; the routine started by
 * RequestPermission polls for due ones, removes them and shows them on the canvas.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Stores notifications in <see cref="PlayerPrefs"/> and shows them inside the game. One that fell due between runs is shown after the next launch.</summary>
sealed class LocalNotifications : INotificationProvider
{
    const string StoreKey = "LOCAL_NOTIFICATIONS";

    public NotificationPermission Permission { get; private set; }

    /// <summary>The game needs no permission to draw in its own window, so this starts the delivery at once.</summary>
    public void RequestPermission()
    {
        Permission = NotificationPermission.Allowed;
        MainThread.Instance.StartRoutine(DeliverWhenDue());
    }

    public void RegisterChannel(NotificationChannel channel) => Edit(store => store.Channels.Add(channel.Id));

    public int Schedule(Notification notification)
    {
        var id = 0;
        // LastId is stored and only grows, so ids start at 1 and a removed notification's id is
        // not given out again.
        Edit(store => store.Pending[id = ++store.LastId] = notification);
        return id;
    }

    public bool IsScheduled(int id) => Load().Pending.ContainsKey(id);

    /// <summary>
    /// Due entries are kept, so a reminder that fell due while the game was closed survives the
    /// cancelling at launch and is still shown.
    /// </summary>
    public void CancelAll() => Edit(static store => store.Pending = store.Pending.Where(static entry => IsDue(entry.Value)).ToDictionary());

    static bool IsDue(Notification notification) => notification.FireTime <= TimeManager.Now;

    static Store Load() => PlayerPrefs.GetJson<Store>(StoreKey);

    static void Edit(Action<Store> change)
    {
        var store = Load();
        change(store);
        PlayerPrefs.SetJson(StoreKey, store);
    }

    static IEnumerator DeliverWhenDue()
    {
        var interval = Wait.Seconds(5);
        while (true)
        {
            yield return interval;
            // While the loading menu is up or no canvas exists, the entry stays stored and is
            // tried again 5 seconds later.
            if (LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true } || CanvasUtil.GetCanvasTransform() is not { } canvas)
                continue;
            // Without a due entry FirstOrDefault gives a pair with a null value, which fails the
            // pattern. One is shown per round, so three due entries take three rounds.
            if (Load().Pending.FirstOrDefault(static entry => IsDue(entry.Value)) is not (var id, { } notification))
                continue;
            Edit(store => store.Pending.Remove(id));
            NotificationView.Show(canvas, _ => notification.Title, _ => notification.Text);
        }
    }

    sealed class Store
    {
        public int LastId { get; set; }

        public HashSet<string> Channels { get; set; } = [];

        public Dictionary<int, Notification> Pending { get; set; } = [];
    }
}
