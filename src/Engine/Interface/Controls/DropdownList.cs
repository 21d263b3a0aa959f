using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds a dropdown's popup list, below it or above it if there is more space there. A click outside closes it.</summary>
static class DropdownList
{
    const float EntryHeight = 56;
    const float Padding = 8;
    const float Gap = 6;

    public static SceneObject Build(Dropdown owner, Canvas canvas)
    {
        var cover = Ui.Image(canvas.Transform, null, Color.Clear, "DropdownCover");
        cover.RaycastTarget = true;
        var closer = cover.SceneObject.Add<Button>();
        closer.Shortcut = Key.Escape;
        closer.TakesKeyboard = false;
        closer.OnClick.AddListener(owner.Close);
        var panel = Ui.Panel(cover.Transform, "DropdownList");
        Place(panel.Rect, owner, canvas);
        var view = Ui.ScrollList(panel.Transform, spacing: 0);
        view.Rect.Fill(Padding);
        // If all entries fit, they also use the scrollbar's space.
        if (panel.Rect.Height >= Height(owner))
            view.Viewport!.Fill();
        RectTransform? chosen = null;
        for (var i = 0; i < owner.Options.Count; i++)
        {
            var entry = AddEntry(view.Content, owner, i);
            if (i == owner.Value)
                chosen = entry;
        }
        Layout.RebuildNow(cover.Rect);
        view.Show(chosen!);
        return cover.SceneObject;
    }

    /// <summary>The entry that gets keyboard focus when the list opens.</summary>
    public static SceneObject FindChosen(SceneObject list, int value) =>
        list.GetInChildren<ScrollView>()!.Content.Children[value].SceneObject;

    static void Place(RectTransform panel, Dropdown owner, Canvas canvas)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        owner.Rect.GetWorldCorners(corners);
        var (low, high) = (canvas.Transform.InversePoint(corners[0]), canvas.Transform.InversePoint(corners[2]));
        var area = canvas.Rect.Area;
        var wanted = Height(owner);
        var (below, above) = (low.Y - area.Y - 2 * Gap, area.Top - high.Y - 2 * Gap);
        var opensDown = below >= wanted || below >= above;
        var height = Math.Min(wanted, opensDown ? below : above);
        panel.Anchor(new(0.5f), new(0.5f));
        panel.Pivot = new Vector2(0, opensDown ? 1 : 0);
        panel.SizeDelta = new Vector2(high.X - low.X, height);
        panel.AnchoredPosition = new Vector2(low.X, opensDown ? low.Y - Gap : high.Y + Gap) - area.Center;
    }

    static float Height(Dropdown owner) => owner.Options.Count * EntryHeight + 2 * Padding;

    static RectTransform AddEntry(Transform parent, Dropdown owner, int index)
    {
        // Only the selected and the hovered entry have a background.
        var isChosen = index == owner.Value;
        var back = Ui.Image(parent, null, isChosen ? Theme.Current.blue : Theme.Current.textMuted, "Entry");
        back.RaycastTarget = true;
        back.Rect.Want(height: EntryHeight);
        var label = Ui.Label(back.Transform, owner.Options[index]);
        label.Wrap = false;
        label.Overflow = TextOverflow.Ellipsis;
        label.Rect.Fill(16, 2, 16, 2);
        var button = back.SceneObject.Add<Button>();
        button.TargetGraphic = back;
        var faint = new Color(1, 1, 1, isChosen ? 1 : 0.3f);
        button.Look = new StateLook { Normal = isChosen ? faint : Color.Clear, Hovered = faint, Focused = faint, Pressed = faint };
        button.OnClick.AddListener(() =>
        {
            owner.Close();
            owner.Value = index;
        });
        return back.Rect;
    }
}
