using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class LayoutValidatorTests : EngineTest
{
    [Theory]
    [InlineData("none", null)]
    [InlineData("too narrow", "is clipped")]
    [InlineData("too low", "is clipped")]
    [InlineData("masked", "is clipped")]
    [InlineData("text off screen", "is clipped")]
    [InlineData("overlap", "overlaps")]
    [InlineData("control off screen", "outside the window")]
    public void Each_layout_error_is_reported(string error, string? expected)
    {
        var canvas = Ui.Canvas("Canvas").Transform;
        var center = new Vector2(0.5f);
        var panel = Ui.Rect(canvas).Pin(center, default, new(40));
        var label = Ui.Label(panel, "A line of several words");
        label.Rect.Pin(center, default, new(600, 50));
        var neighbor = Ui.Label(canvas, "Neighbor").Rect.Pin(center, new(0, 50), new(600, 50));
        var button = Ui.IconButton(canvas, "close").Rect.Pin(Vector2.One, default, new(60));
        switch (error)
        {
            case "too narrow": (label.Wrap, label.Rect.Width) = (false, 100); break;
            case "too low": label.Rect.Height = 12; break;
            case "masked": panel.SceneObject.Add<Mask>(); break;
            case "text off screen": label.Rect.AnchoredPosition = new(-800, 0); break;
            case "overlap": neighbor.AnchoredPosition = new(0, 10); break;
            case "control off screen": button.AnchoredPosition = new(20, 0); break;
        }

        var problems = LayoutValidator.FindProblems();

        if (expected is null)
            Assert.Empty(problems);
        else
            Assert.Contains(expected, Assert.Single(problems));
    }
}
