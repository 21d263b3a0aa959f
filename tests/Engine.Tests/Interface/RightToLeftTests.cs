/*
 * Checks that switching the font language to Arabic mirrors the interface on a canvas 1000 wide,
 * and that switching back restores it. Positions are compared through LeftOf, the left screen edge
 * of an element. The slider test sends a click and a key through the EventSystem, so input has to
 * follow the mirrored direction too.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class RightToLeftTests : InterfaceTest
{
    [Fact]
    public void Arabic_mirrors_layouts_and_texts_but_no_maps()
    {
        var row = Ui.Row(canvas.Transform).Rect.Pin(Vector2.Zero, default, new(400, 100));
        var icon = Ui.Icon(row, null, 50);
        // One line, two lines and another script, of which each once chose its own side.
        var labels = new[] { "عنوان", "سطر أول طويل\nثان", "A Latin name" }.Select(text => Ui.Label(canvas.Transform, text)).ToArray();
        var map = Box(x: 700);
        // Keeps the children unmirrored while the map itself still moves: its left becomes 1000 -
        // 700 - 100 = 200, and the marker stays 10 further right.
        map.Mirrors = false;
        var marker = Box(map, x: 10, width: 20);
        Canvas.ForceUpdate();
        Assert.Equal((0, 700, 710), (LeftOf(icon), LeftOf(map), LeftOf(marker)));
        Assert.All(labels, static label => Assert.Equal(0, label.MeasureBounds().X - label.Rect.Area.X, 1f));

        Fonts.Language = "ar";
        Canvas.ForceUpdate();
        Assert.Equal((950, 200, 210), (LeftOf(icon), LeftOf(map), LeftOf(marker)));
        Assert.All(labels, static label => Assert.Equal(0, label.Rect.Area.Right - label.MeasureBounds().Right, 1f));

        Fonts.Language = "en";
        Assert.Equal((0, 700, 710), (LeftOf(icon), LeftOf(map), LeftOf(marker)));
    }

    [Fact]
    public void A_slider_grows_to_the_left_in_Arabic()
    {
        Fonts.Language = "ar";
        var slider = Ui.Slider(canvas.Transform, 0, 10);
        slider.Rect.Pin(Vector2.Zero, default, new(432, 44));
        // Measured from the right edge, 116 fits a 400 wide track inset by 16: (116 - 16) / 400 of
        // 10 is 2.5.
        EventSystem.Click(new(1000 - 116, 20));
        Assert.Equal(2.5f, slider.Value);
        EventSystem.Select(slider.SceneObject);
        EventSystem.DispatchTyping(new TypingEvent("", Key.Left, KeyModifiers.None));
        Assert.Equal(3, slider.Value);
    }

    static float LeftOf(Component component) => GetScreenRect(component).Item1;

    static float LeftOf(Transform transform) => GetScreenRect(transform).Item1;
}
