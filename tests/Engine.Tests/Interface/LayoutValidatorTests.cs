/*
 * Checks that LayoutValidator.FindProblems finds nothing in a correct layout and exactly one
 * problem in a layout with a single error. The test first builds the correct layout, and the
 * switch then spoils one thing, chosen by the name of the case. The case "none" matches no branch
 * and keeps the layout as it is.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class LayoutValidatorTests : EngineTest
{
    [Theory]
    [InlineData("none", null)]
    [InlineData("too narrow", "is clipped")]
    [InlineData("too low", "is clipped")]
    [InlineData("cut with an ellipsis", "is clipped")]
    [InlineData("shrunk", "is shrunk")]
    [InlineData("masked", "is clipped")]
    [InlineData("text off screen", "is clipped")]
    [InlineData("overlap", "overlaps")]
    [InlineData("out of its button", "runs out of")]
    [InlineData("icon", "overlaps an icon")]
    [InlineData("hint of a text field", "is clipped")]
    [InlineData("option that is not chosen", "is clipped")]
    [InlineData("control off screen", "outside the window")]
    public void Each_layout_error_is_reported(string error, string? expected)
    {
        var canvas = Ui.Canvas("Canvas").Transform;
        var center = new Vector2(0.5f);
        // Much smaller than its label, which is allowed until a mask makes the panel cut it.
        var panel = Ui.Rect(canvas).Pin(center, default, new(40));
        var label = Ui.Label(panel, "A line of several words");
        label.Rect.Pin(center, default, new(600, 50));
        // Its lower edge touches the label's upper edge, 25 above the centre, without overlapping.
        var neighbor = Ui.Label(canvas, "Neighbor").Rect.Pin(center, new(0, 50), new(600, 50));
        var button = Ui.IconButton(canvas, "close").Rect.Pin(Vector2.One, default, new(60));
        switch (error)
        {
            case "too narrow": (label.Wrap, label.Rect.Width) = (false, 100); break;
            case "too low": label.Rect.Height = 12; break;
            case "cut with an ellipsis": (label.Wrap, label.Overflow, label.Rect.Width) = (false, TextOverflow.Ellipsis, 100); break;
            // At 60 % of its natural width the text fits only in a smaller size.
            case "shrunk": (label.Wrap, label.AutoSize, label.Rect.Width) = (false, true, label.NaturalSize.X * 0.6f); break;
            case "masked": panel.SceneObject.Add<Mask>(); break;
            case "text off screen": label.Rect.AnchoredPosition = new(-800, 0); break;
            // Shifts the caption to the left, beyond the edge of its button.
            case "out of its button": Ui.Button(canvas, "Caption").Rect.Pin(center, new(0, -100), new(300, 60)).SceneObject.GetInChildren<Text>()!.Rect.Fill(-200, 0, 260, 0); break;
            // 200 to the left of the centre the icon still lies on the label, which reaches to
            // 300.
            case "icon": Ui.Icon(panel, "close").Rect.AnchoredPosition = new(-200, 0); break;
            case "hint of a text field": Ui.Input(canvas, "A hint that is much longer than its field").Rect.Pin(Vector2.Zero, default, new(120, 60)); break;
            // The list stays closed and "Yes" fits, so the hidden option has to be measured too.
            case "option that is not chosen": Ui.Dropdown(canvas, ["Yes", "An option of several words"]).Rect.Pin(Vector2.Zero, default, new(140, 60)); break;
            case "overlap": neighbor.AnchoredPosition = new(0, 10); break;
            // The button sits in the upper right corner, and 20 units to the right push a part of
            // it out.
            case "control off screen": button.AnchoredPosition = new(20, 0); break;
        }

        var problems = LayoutValidator.FindProblems();

        if (expected is null)
            Assert.Empty(problems);
        else
            Assert.Contains(expected, Assert.Single(problems));
    }
}
