/*
 * Tests single interface widgets on a bare canvas, without a world or a lobby. A test builds the
 * widget, sets its fields, lets frames or a forced layout pass, and then reads sizes, positions or
 * event counts. Time moves only when a test runs frames, so delays and events per frame can be
 * counted exactly or nearly so. Pointer events are raised by calling the handlers directly.
 */
namespace Tamberlyn.Game.Tests.UI;

public class WidgetTests : GameTest
{
    readonly Canvas canvas;

    /// <summary>
    /// xUnit creates an instance for each test, so no widgets are carried over on the canvas.
    /// </summary>
    public WidgetTests() => canvas = Ui.Canvas("canvas");

    /// <summary>
    /// Both anchors lie at the parent's centre, which makes SizeDelta the actual size, whatever the
    /// size of the parent.
    /// </summary>
    RectTransform Sized(float width, float height, Transform? parent = null)
    {
        var rect = Ui.Rect(parent ?? canvas.Transform).Anchor(new(0.5f), new(0.5f));
        rect.SizeDelta = new(width, height);
        return rect;
    }

    /// <summary>
    /// Fixed cells share what padding and spacing leave: (400 - 20 - 20) / 3 = 120 wide and (300 -
    /// 20 - 10) / 2 = 135 high, unless a fixed height such as 64 is given. The scroll case expects
    /// whole numbers: 350 / 3 becomes 116, and the cell's own height of 80.6 becomes 80.
    /// </summary>
    [Theory]
    [InlineData(FlexibleGridLayout.ContentType.Fixed, 0, 120, 135)]
    [InlineData(FlexibleGridLayout.ContentType.Fixed, 64, 120, 64)]
    [InlineData(FlexibleGridLayout.ContentType.Scroll, 0, 116, 80)]
    public void Flexible_grid_cells_fill_the_rectangle(FlexibleGridLayout.ContentType type, int fixedHeight, float width, float height)
    {
        var rect = Sized(400, 300);
        var grid = rect.SceneObject.Add<GridLayout>();
        grid.Padding = new Padding(10);
        grid.Spacing = new(10);
        grid.CellSize = new(50, 80.6f);
        var flexible = rect.SceneObject.Add<FlexibleGridLayout>();
        (flexible.rectTransform, flexible.gridLayoutGroup, flexible.contentType) = (rect, grid, type);
        (flexible.columnCount, flexible.rowCount, flexible.fixedHeight) = (3, 2, fixedHeight);
        RunFrames();
        Assert.Equal(new Vector2(width, height), grid.CellSize);
    }

    [Fact]
    public void Grid_columns_follow_a_narrower_list()
    {
        var window = Sized(600, 300);
        var list = Ui.ScrollList(window);
        list.Rect.Fill();
        var grid = Ui.Grid(list.Content, new(50), spacing: 10);
        MenuFrame.AddFlexibleColumns(grid.Rect, 3);
        RunFrames(3);
        // The list has been laid out at 600 by now, so the grid has to react to a change and not
        // just to its first size.
        window.SizeDelta = new(400, 300);
        RunFrames(2);
        // The width is read from the content, as the list may take some of the window's width. A
        // content width of 400 would give 133.3 - 10, rounded down to 123.
        Assert.Equal(MathF.Floor(list.Content.Width / 3 - 10), grid.CellSize.X);
    }

    [Fact]
    public void A_content_fitter_respects_its_size_limits()
    {
        var parent = Sized(1000, 1000);
        var rect = Sized(10, 10, parent);
        rect.SetLayoutSize(width: 5000, height: 5);
        var fitter = rect.SceneObject.Add<ContentSizeFitterEx>();
        (fitter.HorizontalFit, fitter.VerticalFit) = (FitMode.PreferredSize, FitMode.PreferredSize);
        (fitter.mode, fitter.sizeMin, fitter.sizeMax) = (ContentSizeFitterEx.SizeFitMode.ParentRelative, new(0, 0.1f), new(0.8f, 1));
        Canvas.ForceUpdate();
        Assert.Equal(new Vector2(800, 100), rect.Size);
    }

    /// <summary>
    /// Half of 5 segments is 2.5, which shows 2. Values above 1 fill the bar and negative ones
    /// empty it.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 2)]
    [InlineData(3.7f, 5)]
    [InlineData(-1, 0)]
    public void A_segmented_bar_shows_whole_segments(float part, int shown)
    {
        var area = Sized(100, 10).SceneObject.Add<FillArea>();
        area.images = Enumerable.Range(0, 5).Select(_ => Ui.Image(canvas.Transform, null)).ToArray();
        area.SetValue(part);
        Assert.Equal(shown, area.images.Count(image => image.Enabled));
    }

    [Fact]
    public void An_endless_scroll_has_no_gap()
    {
        var scroll = Sized(100, 100).SceneObject.Add<EndlessVerticalScroll>();
        scroll.foregroundLayerTop = Sized(100, 100, scroll.Transform);
        scroll.foregroundLayerBottom = Sized(100, 100, scroll.Transform);
        scroll.scrollSpeed = 600;
        for (var frame = 0; frame < 50; frame++)
        {
            RunFrames();
            // Sorted because the two layers change places as they scroll. Being 100 apart, with
            // the lower one between -100 and 0, they cover the view of 100 without a gap.
            var heights = new[] { scroll.foregroundLayerTop.AnchoredPosition.Y, scroll.foregroundLayerBottom.AnchoredPosition.Y }.Order().ToArray();
            Assert.Equal(100, heights[1] - heights[0], 0.01f);
            Assert.InRange(heights[0], -100, 0);
        }
    }

    [Fact]
    public void Two_quick_presses_are_a_double_click()
    {
        var button = canvas.SceneObject.Add<ButtonDoubleClickEvent>();
        var doubles = 0;
        button.doubleClickEventDown.AddListener(() => doubles++);
        // Lets about the given time pass in frames of 0.1 seconds and then presses. Zero runs no
        // frame at all.
        void Press(double afterSeconds)
        {
            for (var left = afterSeconds; left > 0; left -= 0.1)
                RunFrames(1, 0.1);
            button.OnPointerDown(null!);
        }
        Press(0);
        Press(0.4);
        Assert.Equal(1, doubles);
        // The second press has used up the pair, so this one only begins another, and the press
        // 1.5 seconds later comes too late to complete it.
        Press(0.2);
        Press(1.5);
        Assert.Equal(1, doubles);
        // Pairs with the late press before it, which had started a new pair. The press after this
        // one is again a first press.
        Press(0.1);
        Press(0.3);
        Assert.Equal(2, doubles);
    }

    [Fact]
    public void A_pressed_button_raises_its_event_every_frame_until_the_pointer_leaves()
    {
        var button = canvas.SceneObject.Add<ButtonPressedEvent>();
        var (held, up) = (0, 0);
        button.pressedEvent.AddListener(() => held++);
        button.upEvent.AddListener(() => up++);
        button.OnPointerEnter(null!);
        RunFrames(3);
        button.OnPointerExit(null!);
        RunFrames(2);
        // Three frames under the pointer give three events. Moving the pointer away stops them
        // without raising upEvent.
        Assert.Equal((3, 0), (held, up));
        button.OnPointerEnter(null!);
        // Disabling the button while the pointer is on it has to raise upEvent, as no exit will
        // follow.
        button.Enabled = false;
        Assert.Equal(1, up);
    }

    [Fact]
    public void A_context_menu_reuses_its_entries()
    {
        var menu = ContextDropdown.Build(canvas.Transform);
        var chosen = "";
        // The hidden entry gets no object, so "b" is second in the list below.
        menu.Prepare().AddEntry("a", () => chosen += "a").AddEntry("hidden", null, bShow: false).AddEntry("b", () => chosen += "b");
        var entries = menu.SceneObject.GetAllInChildren<ContextDropdownEntry>();
        Assert.Equal(["a", "b"], entries.Select(entry => entry.title.Value));
        // Choosing an entry must both run its action and close the menu.
        entries[1].CallOnClickAction();
        Assert.Equal(("b", false), (chosen, menu.SceneObject.ActiveSelf));
        // Prepare has to clear the earlier entries, so that "c" is the only one left. An entry may
        // have no action.
        menu.Prepare().AddEntry("c", null);
        Assert.Equal("c", Assert.Single(menu.SceneObject.GetAllInChildren<ContextDropdownEntry>()).title.Value);
    }

    [Fact]
    public void Only_one_wait_view_is_shown()
    {
        WaitViewManager.Show();
        WaitViewManager.Show();
        Assert.Single(SceneObject.FindAll<WaitView>());
        WaitViewManager.Hide();
        // Hiding once more than needed must do no harm. The frame that follows gives the view time
        // to be removed.
        WaitViewManager.Hide();
        RunFrames();
        Assert.Empty(SceneObject.FindAll<WaitView>());
    }
}
