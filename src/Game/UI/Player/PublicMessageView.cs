/*
 * Stores chat lines and shows the newest of them on a fixed set of labels. Sending only appends to
 * the list; the labels catch up in OnFrame, which assigns the last lines to them again each frame
 * and hides those whose time is over. Expired lines stay in the log until newer ones push them
 * out. The view registers itself as Instance when it is created.
 */
namespace Tamberlyn.Game;

/// <summary>
/// The values index LineColors, so both must keep the same order and length.
/// </summary>
public enum ChatLineType { Public, Private, Success, Error }

/// <summary>The chat log. The latest lines show above the quickbar for a few seconds.</summary>
public sealed class PublicMessageView : Component
{
    const int MaxLines = 100;
    const int VisibleLines = 6;
    const float DisplaySeconds = 10;

    static readonly Color[] LineColors = [Color.White, new(0.6f, 0.85f, 1), new(0.6f, 1, 0.6f), new(1, 0.6f, 0.6f)];

    readonly List<Line> lines = [];
    readonly Text[] labels = new Text[VisibleLines];

    public readonly record struct Line(string Text, ChatLineType Type, float HideTime);

    public static PublicMessageView? Instance { get => field.OrNull(); private set; }

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<Line> Lines => lines;

    public static PublicMessageView Build(Transform parent)
    {
        var column = Ui.Column(parent, spacing: 2, name: "Chat");
        column.Rect.Anchor(Vector2.Zero, new(0.45f, 0)).Pivot = Vector2.Zero;
        // Above the health bars and the touch joystick.
        column.Rect.AnchoredPosition = new(20, 240);
        // With no extra size, the width is exactly the anchored 45 percent of the parent, while
        // the height follows the contents.
        column.Rect.SizeDelta = Vector2.Zero;
        column.Rect.FitContents(width: false);
        var view = column.SceneObject.Add<PublicMessageView>();
        for (var i = 0; i < VisibleLines; i++)
        {
            var label = view.labels[i] = Ui.Label(column.Transform, alignment: TextAnchor.LowerLeft);
            // Tags in a message are shown as plain characters.
            label.RichText = false;
            label.OutlineWidth = 2;
            label.OutlineColor = Theme.Current.textDark;
            label.SceneObject.SetActive(false);
        }
        return view;
    }

    /// <summary>Adds a line on this peer. Line breaks are removed, so that a message can't imitate another player's line.</summary>
    public void SendChatMessage(string text, ChatLineType type)
    {
        // Lines are added only here and one at a time, so removing a single line keeps the log at
        // 100 or fewer.
        if (lines.Count == MaxLines)
            lines.RemoveAt(0);
        lines.Add(new Line(text.ReplaceLineEndings(" "), type, Time.Now + DisplaySeconds));
    }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        // A newer view may have registered before this one is destroyed, and its registration must
        // survive.
        if (Instance is null || ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < VisibleLines; i++)
        {
            var index = lines.Count - VisibleLines + i;
            var isShown = index >= 0 && Time.Now < lines[index].HideTime;
            labels[i].SceneObject.SetActive(isShown);
            if (isShown)
                (labels[i].Value, labels[i].Color) = (lines[index].Text, LineColors[(int)lines[index].Type]);
        }
    }
}
