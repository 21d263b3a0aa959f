namespace Tamberlyn.Engine;

/// <summary>The outline around the control that has keyboard focus.</summary>
sealed class FocusRing : Graphic
{
    const float Distance = 4;

    public static FocusRing Around(RectTransform control)
    {
        var ring = Ui.Rect(control, "FocusRing").Fill(-Distance).SceneObject.Add<FocusRing>();
        ring.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        ring.RaycastTarget = false;
        ring.Color = Theme.Current.gold;
        return ring;
    }

    protected override void Build(QuadList quads)
    {
        var area = Rect.Area;
        var line = Theme.Current.pixel * 1.5f;
        var white = new Pixel(255, 255, 255);
        // The corners are notched by one pixel, to match the theme's frames.
        quads.Add(new Rect(area.X + line, area.Y, area.Width - 2 * line, line), new Rect(), white, null);
        quads.Add(new Rect(area.X + line, area.Top - line, area.Width - 2 * line, line), new Rect(), white, null);
        quads.Add(new Rect(area.X, area.Y + line, line, area.Height - 2 * line), new Rect(), white, null);
        quads.Add(new Rect(area.Right - line, area.Y + line, line, area.Height - 2 * line), new Rect(), white, null);
    }
}
