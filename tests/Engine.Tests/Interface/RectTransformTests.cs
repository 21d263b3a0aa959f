/*
 * Checks how anchored rectangles resolve to screen pixels, with y growing downwards. Tests place
 * boxes, change their anchoring or transform, and read left, top, width and height through
 * GetScreenRect. The scaling test runs a frame between resizing the screen and reading the factor.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class RectTransformTests : InterfaceTest
{
    [Fact]
    public void Anchored_rectangles_follow_their_parents_size()
    {
        var parent = Box(x: 100, y: 50, width: 400, height: 200);
        // Insets run left, top, right, bottom, so the width is 400 - 10 - 30 = 360 and the height
        // 200 - 20 - 40 = 140.
        var filled = Ui.Rect(parent).Fill(10, 20, 30, 40);
        var corner = Ui.Rect(parent).Pin(Vector2.One, new(-5, -5), new(50, 20));
        Assert.Equal((110, 70, 360, 140), GetScreenRect(filled));
        Assert.Equal((445, 225, 50, 20), GetScreenRect(corner));

        parent.Size = new(600, 300);
        Assert.Equal((110, 70, 560, 240), GetScreenRect(filled));
        Assert.Equal((645, 325, 50, 20), GetScreenRect(corner));
    }

    [Fact]
    public void Offsets_move_one_edge_and_keep_the_others()
    {
        var rect = Ui.Rect(Box(width: 200, height: 100)).Fill();
        rect.OffsetMin = rect.OffsetMin with { X = 15 };
        rect.OffsetMax = rect.OffsetMax with { Y = -25 };
        Assert.Equal((15, 0, 185, 75), GetScreenRect(rect));
    }

    [Fact]
    public void Contains_respects_rotation_and_scale()
    {
        var rect = Box(x: 100, y: 100);
        rect.Pivot = new(0.5f);
        rect.AnchoredPosition = new(200, 200);
        rect.LocalEuler = new(0, 0, 45);
        rect.LocalScale = new(2, 2, 1);
        // The turned box reaches further along the axes: 135 straight down is inside, about 127
        // diagonally is outside.
        Assert.True(rect.Contains(new(200, 335)));
        Assert.False(rect.Contains(new(290, 290)));
    }

    [Fact]
    public void Setting_a_world_position_keeps_the_anchors()
    {
        var rect = Ui.Rect(Box(x: 50, y: 50, width: 200, height: 200)).Pin(Vector2.One, default, new(20, 20));
        // Position places the pivot, here the lower right corner, hence left = 100 - 20.
        rect.Position = new(100, 120, 0);
        Assert.Equal((80, 100, 20, 20), GetScreenRect(rect));
        Assert.Equal(Vector2.One, rect.AnchorMin);
    }

    /// <summary>
    /// The factor is the geometric mean of width / 1920 and height / 1080, as in sqrt(1 * 0.8889) =
    /// 0.9428. The last case would give 0.7071 but is held to 540 / 930, keeping 930 units of
    /// height.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 1)]
    [InlineData(960, 540, 0.5)]
    [InlineData(1920, 960, 0.94281)]
    [InlineData(1920, 540, 0.58065)]
    public void The_canvas_scale_weighs_width_and_height_equally_unless_windows_would_not_fit(int width, int height, double factor)
    {
        canvas.SceneObject.Add<CanvasScaler>();
        Screen.Resize(width, height);
        RunFrames();
        Assert.Equal(factor, canvas.ScaleFactor, 4);
        Assert.Equal((0, 0, width, height), GetScreenRect(canvas));
        Assert.Equal(width / factor, canvas.Rect.Width, 0.1);
    }
}
