/*
 * Checks the sizes and positions that rows, columns, grids and fitters give their children. Some
 * tests call Layout.RebuildNow for an immediate result, and others run a frame to see that a
 * change is picked up by itself. Positions are measured from the lower left corner, while the
 * groups fill from the top, so the first child has the highest y.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class LayoutTests : InterfaceTest
{
    [Fact]
    public void A_row_assigns_preferred_sizes_first_and_the_rest_to_flexible_children()
    {
        var row = Box(width: 400, height: 60).SceneObject.Add<HorizontalLayout>();
        row.Padding = new Padding(10);
        row.Spacing = 5;
        var fixedItem = Ui.Rect(row.Transform).SetLayoutSize(80, 20);
        var flexible = Ui.Rect(row.Transform).SetLayoutSize(50, 40).Stretch(height: 1);
        Layout.RebuildNow(row.Rect);
        // Aligned with the top: 60 - 10 - 20 = 30.
        Assert.Equal((10, 30, 80, 20), GetScreenRect(fixedItem));
        // Starts at 10 + 80 + 5 = 95 and takes what is left up to the right padding: 400 - 10 - 95
        // = 295.
        Assert.Equal((95, 10, 295, 40), GetScreenRect(flexible));
    }

    [Fact]
    public void A_narrow_row_shrinks_its_children_evenly_towards_their_minimum()
    {
        var row = Box(width: 150, height: 20).SceneObject.Add<HorizontalLayout>();
        var items = new[] { Ui.Rect(row.Transform), Ui.Rect(row.Transform) };
        foreach (var item in items)
        {
            // This also provides the LayoutElement that the next two lines fetch.
            item.SetLayoutSize(height: 20);
            item.SceneObject.Get<LayoutElement>()!.MinWidth = 50;
            item.SceneObject.Get<LayoutElement>()!.PreferredWidth = 100;
        }
        Layout.RebuildNow(row.Rect);
        // 150 lies halfway between the minimum sum of 100 and the preferred sum of 200, so each
        // item gets halfway between 50 and 100.
        Assert.Equal((0, 0, 75, 20), GetScreenRect(items[0]));
        Assert.Equal((75, 0, 75, 20), GetScreenRect(items[1]));
    }

    [Fact]
    public void A_grid_skips_hidden_and_destroyed_children()
    {
        var grid = Box(width: 300, height: 300).SceneObject.Add<GridLayout>();
        grid.CellSize = new(40, 30);
        grid.Spacing = new(10);
        grid.Columns = 2;
        var cells = Enumerable.Range(0, 5).Select(_ => Ui.Rect(grid.Transform)).ToArray();
        cells[0].SceneObject.SetActive(false);
        // The object is still there when the grid is rebuilt, as no frame runs in between, but it
        // must not take up a cell.
        EngineObject.Destroy(cells[1].SceneObject);
        Layout.RebuildNow(grid.Rect);
        // The third child moves into the first cell, at 300 - 30 = 270. The next row lies 30 + 10
        // lower, at 230.
        Assert.Equal((0, 270, 40, 30), GetScreenRect(cells[2]));
        Assert.Equal((50, 270, 40, 30), GetScreenRect(cells[3]));
        Assert.Equal((0, 230, 40, 30), GetScreenRect(cells[4]));
    }

    [Fact]
    public void A_change_updates_all_enclosing_layout_groups_in_the_next_frame()
    {
        var outer = Box(width: 200, height: 400).SceneObject.Add<VerticalLayout>();
        outer.Rect.FitContents();
        var inner = Ui.Rect(outer.Transform).SceneObject.Add<VerticalLayout>();
        var entry = Ui.Rect(inner.Transform).SetLayoutSize(height: 30);
        var last = Ui.Rect(outer.Transform).SetLayoutSize(height: 20);
        RunFrames();
        // The fitter replaces the height of 400 with 30 + 20.
        Assert.Equal(50, outer.Rect.Height);
        entry.SetLayoutSize(height: 70);
        // The change is made two levels down: inner grows to 70 + 10 = 80, and outer must follow
        // with 80 + 20 = 100.
        Ui.Rect(inner.Transform).SetLayoutSize(height: 10);
        RunFrames();
        Assert.Equal(100, outer.Rect.Height);
        Assert.Equal(0, GetScreenRect(last).Item2 - GetScreenRect(outer).Item2);
    }

    [Fact]
    public void A_column_of_wrapped_texts_is_as_high_as_their_lines()
    {
        var column = Box(width: 300, height: 100).SceneObject.Add<VerticalLayout>();
        column.ExpandWidth = true;
        column.Rect.FitContents();
        var label = Ui.Label(column.Transform, "one");
        RunFrames();
        var line = column.Rect.Height;
        label.Value = "one\ntwo\nthree";
        RunFrames();
        // Three lines may come out up to 3 units lower than three times a single one.
        Assert.InRange(column.Rect.Height, line * 3 - 3, line * 3);
        label.Value = string.Join(" ", Enumerable.Repeat("word", 30));
        RunFrames();
        // Here the line breaks come from the width alone, as the text contains none.
        Assert.True(column.Rect.Height > line * 4);
    }

    /// <summary>A fitter that never lets its rectangle grow beyond a width.</summary>
    sealed class LimitedFitter : ContentSizeFitter
    {
        /// <summary>
        /// The base method sets the width, so the limit has to come after it.
        /// </summary>
        public override void SetHorizontal()
        {
            base.SetHorizontal();
            Rect.Width = Math.Min(Rect.Width, 120);
        }
    }

    [Fact]
    public void A_subclassed_fitter_can_limit_the_width_before_the_height_is_computed()
    {
        var box = Box();
        var fitter = box.SceneObject.Add<LimitedFitter>();
        fitter.HorizontalFit = fitter.VerticalFit = FitMode.PreferredSize;
        var label = box.SceneObject.Add<Text>();
        label.Value = "A text that is much wider than the limit";
        Layout.RebuildNow(box);
        Assert.Equal(120, box.Width);
        // The height must be computed from the limited width, where the text wraps. From the
        // unlimited width it would be that of a single line.
        Assert.True(box.Height > 60);
    }
}
