/*
 * Builds the popup as a tree under the canvas: a transparent cover that catches clicks and the
 * back action, a panel on it, and a scroll list with one button per option. Build returns the
 * cover, so destroying that one object removes everything. The panel is placed and sized before
 * the list is filled, since its height tells whether the entries need scrolling. Entries are added
 * in option order, which FindSelectedEntry relies on to find one by its index.
 */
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
        var blocker = Ui.Image(canvas.Transform, null, Color.Clear, "DropdownCover");
        blocker.RaycastTarget = true;
        blocker.Rect.Mirrors = false;
        var closeButton = blocker.SceneObject.Add<Button>();
        closeButton.SceneObject.Add<BackHandler>().OnBack = closeButton.Click;
        closeButton.IsNavigable = false;
        closeButton.OnClick.AddListener(owner.Close);
        var panel = Ui.Panel(blocker.Transform, "DropdownList");
        PositionPanel(panel.Rect, owner, canvas);
        var view = Ui.ScrollList(panel.Transform, spacing: 0);
        view.Rect.Fill(Padding);
        // If all entries fit, they also use the scrollbar's space.
        if (panel.Rect.Height >= Height(owner))
            view.Viewport!.Fill();
        RectTransform? selected = null;
        for (var i = 0; i < owner.Options.Count; i++)
        {
            var entry = AddEntry(view.Content, owner, i);
            if (i == owner.Value)
                selected = entry;
        }
        // Scrolling reads the positions of the entries, so the layout has to be computed first. An
        // entry is selected by now, because Open refuses an empty list and Value is kept within
        // the options.
        Layout.RebuildNow(blocker.Rect);
        view.ScrollIntoView(selected!);
        return blocker.SceneObject;
    }

    /// <summary>The entry that gets keyboard focus when the list opens.</summary>
    public static SceneObject FindSelectedEntry(SceneObject list, int value) =>
        list.GetInChildren<ScrollView>()!.Content.Children[value].SceneObject;

    static void PositionPanel(RectTransform panel, Dropdown owner, Canvas canvas)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        owner.Rect.GetWorldCorners(corners);
        // Two opposite corners, brought into the canvas's own units, give the dropdown's extent in
        // the space that the canvas area uses.
        var (min, max) = (canvas.Transform.InverseTransformPoint(corners[0]), canvas.Transform.InverseTransformPoint(corners[2]));
        var area = canvas.Rect.Area;
        var preferredHeight = Height(owner);
        var (below, above) = (min.Y - area.Y - 2 * Gap, area.Top - max.Y - 2 * Gap);
        // Down wins if the whole list fits there or there is at least as much room as above. With
        // five options the list wants 5 * 56 + 2 * 8 = 296 units; given 228 below and 778 above,
        // it opens upwards at full height. If neither side has 296, the larger one sets the height
        // and the list scrolls.
        var opensDown = below >= preferredHeight || below >= above;
        var height = Math.Min(preferredHeight, opensDown ? below : above);
        panel.Anchor(new(0.5f), new(0.5f));
        panel.Pivot = new Vector2(0, opensDown ? 1 : 0);
        panel.SizeDelta = new Vector2(max.X - min.X, height);
        // The pivot is the panel's left corner nearest to the dropdown, so the panel grows away
        // from it, one gap apart. The anchor is the center, hence the subtraction of the area's
        // center.
        panel.AnchoredPosition = new Vector2(min.X, opensDown ? min.Y - Gap : max.Y + Gap) - area.Center;
    }

    static float Height(Dropdown owner) => owner.Options.Count * EntryHeight + 2 * Padding;

    static RectTransform AddEntry(Transform parent, Dropdown owner, int index)
    {
        // Only the selected and the hovered entry have a background.
        var isSelected = index == owner.Value;
        var background = Ui.Image(parent, null, isSelected ? Theme.Current.blue : Theme.Current.textMuted, "Entry");
        background.RaycastTarget = true;
        background.Rect.SetLayoutSize(height: EntryHeight);
        var label = Ui.Label(background.Transform, owner.Options[index]);
        label.Wrap = false;
        label.Overflow = TextOverflow.Ellipsis;
        label.AutoSize = true;
        label.Rect.Fill(16, 2, 16, 2);
        var button = background.SceneObject.Add<Button>();
        button.TargetGraphic = background;
        var highlight = new Color(1, 1, 1, isSelected ? 1 : 0.3f);
        // The style's tint decides what is seen of the background: the selected entry keeps full
        // opacity, while others go from clear to 0.3 when hovered, focused or pressed.
        button.Style = new ControlStyle { Normal = isSelected ? highlight : Color.Clear, Hovered = highlight, Focused = highlight, Pressed = highlight };
        button.OnClick.AddListener(() =>
        {
            // Closing first hands the focus back to the dropdown and clears its list, so listeners
            // of the value change find it closed and can move the focus or open it again.
            owner.Close();
            owner.Value = index;
        });
        return background.Rect;
    }
}
