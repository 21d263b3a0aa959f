/*
 * Builds one row of the session list and refills it on demand. The constructor creates the
 * controls once; Init then binds a session to them, or hides the row. The row holds no copy of the
 * list: WorldMenu owns the rows and calls Init on them after each filter, sort or search result,
 * so a row may show a different session from one update to the next.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>One row of the online page. Everything that it shows comes from an untrusted host.</summary>
sealed class WorldFindEntry
{
    /// <summary>More than fits. The layout of hundreds of long names would take seconds.</summary>
    const int MaxTitleLength = 40;

    readonly SceneObject root;
    readonly Image image;
    readonly Text title;
    readonly Text modeLabel;
    readonly Image lockIcon;
    readonly Text playersLabel;
    SessionInfo? _sessionInfo;

    public WorldFindEntry(Transform parent, string buttonName, Action<SessionInfo> onSelect)
    {
        root = Ui.Card(parent, nameof(WorldFindEntry)).SceneObject;
        var layout = root.Add<HorizontalLayout>();
        (layout.Padding, layout.Spacing, layout.ChildAlignment) = (new Padding(12, 16, 12, 12), Theme.Current.spacing, TextAnchor.MiddleLeft);
        image = Ui.Image(root.Transform, null);
        image.Rect.SetLayoutSize(144, 81);
        var labels = Ui.Column(root.Transform, spacing: 0);
        labels.Rect.SetLayoutSize(width: 300).Stretch(height: 0);
        title = WorldCard.AddName(labels.Transform);
        (title.Bold, title.FontSize) = (true, Theme.Current.headingSize);
        modeLabel = Ui.Hint(labels.Transform);
        lockIcon = Ui.Icon(root.Transform, "lock").Named("Locked");
        Ui.Icon(root.Transform, "people");
        playersLabel = Ui.Label(root.Transform);
        playersLabel.Rect.SetLayoutSize(width: 120);
        // The handler reads the field when clicked, so it passes on the session that Init stored
        // last. The field is null only while the row is hidden.
        GameUi.Button(root.Transform, buttonName, static texts => texts.join, () => onSelect(_sessionInfo!), ButtonKind.Primary).Rect.SetLayoutSize(width: 170);
    }

    /// <summary>Null hides the row.</summary>
    public void Init(SessionInfo? session)
    {
        _sessionInfo = session;
        root.SetActive(session is not null);
        if (session is null)
            return;
        image.Sprite = WorldMenu.GetImageByBiome(GetNumber(session, SessionManager.WorldBiomeKey));
        title.Value = NetworkString.Truncate(session.Name, MaxTitleLength).ReplaceLineEndings(" ");
        // A mode outside the list, such as 7 or -1 with four names, gives null and so an empty
        // label instead of an exception.
        modeLabel.Localize(texts => WorldForm.GetModeNames(texts).ElementAtOrDefault(GetNumber(session, SessionManager.WorldModeKey)) ?? "");
        lockIcon.SceneObject.SetActive(session.HasPassword);
        playersLabel.Value = $"{session.PlayerCount} / {session.MaxPlayers}";
        playersLabel.Color = session.PlayerCount < session.MaxPlayers ? Theme.Current.text : Theme.Current.red;
    }

    /// <summary>
    /// A missing key and a value of another type, such as a boxed byte, both count as 0.
    /// </summary>
    static int GetNumber(SessionInfo session, string key) => session.Properties.GetValueOrDefault(key) as int? ?? 0;
}
