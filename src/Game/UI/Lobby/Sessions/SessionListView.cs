using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The lobby's window with the online worlds that can be joined.</summary>
public sealed class SessionListView : Component
{
    const int MaxEntries = 200;

    readonly List<SessionEntry> entries = [];
    Action<string, string> onJoin = null!;
    Transform list = null!;
    Text emptyLabel = null!;

    /// <summary>Raised when the window is destroyed, also together with its scene.</summary>
    public event Action? Closed;

    /// <summary>Opens the window. The callback receives the chosen session's name and the password that was entered.</summary>
    public static SessionListView Build(Transform parent, Action<string, string> onJoin)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(SessionListView));
        var view = backdrop.SceneObject.Add<SessionListView>();
        view.onJoin = onJoin;
        ModalScreen.AddTo(backdrop.SceneObject, onBack: view.Close);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.findWorldTitle, 1100, 760, view.Close).Content.Transform;
        var scrollView = Ui.ScrollList(content);
        scrollView.Rect.Stretch();
        view.list = scrollView.Content;
        view.emptyLabel = GameUi.Hint(view.list, static texts => texts.searchingWorld);
        view.emptyLabel.Alignment = TextAnchor.MiddleCenter;
        view.emptyLabel.Rect.SetLayoutSize(height: 120);
        return view;
    }

    /// <summary>Entries are reused, so that an update does not interrupt a click or reset the scroll position.</summary>
    public void SetSessions(IEnumerable<SessionInfo> sessions)
    {
        var sorted = sessions.OrderBy(static session => session.Name, StringComparer.OrdinalIgnoreCase).Take(MaxEntries).ToArray();
        while (entries.Count < sorted.Length)
            entries.Add(new SessionEntry(list, $"Join{entries.Count + 1}", Choose));
        for (var i = 0; i < entries.Count; i++)
            entries[i].Show(sorted.ElementAtOrDefault(i));
        emptyLabel.SceneObject.SetActive(sorted.Length == 0);
    }

    protected override void OnDestroy() => Closed?.Invoke();

    void Close() => Destroy(SceneObject);

    void Choose(SessionInfo session)
    {
        if (session.HasPassword)
            PasswordDialog.Show(Transform.Parent!, password => onJoin(session.Name, password));
        else
            onJoin(session.Name, "");
    }
}
