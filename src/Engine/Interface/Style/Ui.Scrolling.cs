/*
 * Builds scroll views from a clipped window, a content rectangle and a vertical bar. ScrollArea
 * assembles these and leaves the content without a height. ScrollList and ScrollGrid start from
 * it, add a layout to the content and then call FitContents, so the content's size follows its
 * entries.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

public static partial class Ui
{
    /// <summary>A scrolling list. Add entries to <c>Content</c>, a column that grows with them.</summary>
    public static ScrollView ScrollList(Transform? parent, float? spacing = null, string name = "ScrollList")
    {
        var view = ScrollArea(parent, name);
        var column = view.Content.SceneObject.Add<VerticalLayout>();
        column.Spacing = spacing ?? Theme.spacing / 2;
        // Gives entries a flexible width, so they fill the column instead of stopping at their
        // preferred width.
        column.ExpandWidth = true;
        view.Content.FitContents();
        return view;
    }

    /// <summary>A grid of equal cells that scrolls.</summary>
    public static ScrollView ScrollGrid(Transform? parent, Vector2 cellSize, int columns = 0, float? spacing = null, string name = "ScrollGrid")
    {
        var view = ScrollArea(parent, name);
        var grid = view.Content.SceneObject.Add<GridLayout>();
        grid.CellSize = cellSize;
        grid.Columns = columns;
        grid.Spacing = new Vector2(spacing ?? Theme.spacing / 2);
        // Applies only to a fixed column count; the default of 0 leaves it off.
        grid.SpreadColumns = columns > 0;
        view.Content.FitContents();
        return view;
    }

    /// <summary>A scroll view without a layout; the caller sets the size of its content.</summary>
    public static ScrollView ScrollArea(Transform? parent, string name = "ScrollArea")
    {
        var barWidth = 10 * Theme.pixel;
        // An invisible raycast target lets a drag start on empty space too.
        var root = Image(parent, null, Color.Clear, name);
        root.RaycastTarget = true;
        root.Rect.Stretch();
        // Reserves the bar's width plus a gap of 8 on the right, 28 units at a theme pixel of 2.
        // BarWidth below receives the same sum, so change both together.
        var viewport = Rect(root.Transform, "Window").Fill(0, 0, barWidth + 8, 0);
        viewport.SceneObject.Add<Mask>();
        var content = Rect(viewport, "Content").Anchor(new(0, 1), Vector2.One);
        // With the pivot at the top left and the anchors along the window's top edge, added height
        // extends downward and the first entry stays in place.
        content.Pivot = new Vector2(0, 1);
        content.SizeDelta = Vector2.Zero;
        content.AnchoredPosition = Vector2.Zero;
        var track = SlicedImage(root.Transform, "scrollTrack", "Bar");
        track.RaycastTarget = true;
        track.Rect.Anchor(new(1, 0), Vector2.One);
        // A pivot on the right edge keeps the bar's whole width inside the root.
        track.Rect.Pivot = new Vector2(1, 0.5f);
        track.Rect.SizeDelta = new Vector2(barWidth, 0);
        track.Rect.AnchoredPosition = Vector2.Zero;
        var handle = SlicedImage(track.Transform, "scrollHandle", "Handle");
        handle.RaycastTarget = true;
        var bar = track.SceneObject.Add<Scrollbar>();
        bar.Style = tintStyle;
        bar.TargetGraphic = handle;
        bar.Track = track;
        bar.Handle = handle.Rect;
        var view = root.SceneObject.Add<ScrollView>();
        view.Viewport = viewport;
        view.Content = content;
        view.VerticalBar = bar;
        view.BarWidth = barWidth + 8;
        return view;
    }
}
