/*
 * Draws a frame of four thin bars just outside a control. Create attaches it as a child that
 * neither takes part in the control's layout nor catches the pointer, and Build supplies the bars.
 */
namespace Tamberlyn.Engine;

/// <summary>The outline around the control that has keyboard focus.</summary>
sealed class FocusRing : Graphic
{
    const float Margin = 4;

    public static FocusRing Create(RectTransform control)
    {
        // The negative margin lets the ring stick out by 4 units on each side, so a control 100
        // wide gets a ring 108 wide.
        var ring = Ui.Rect(control, "FocusRing").Fill(-Margin).SceneObject.Add<FocusRing>();
        ring.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        ring.RaycastTarget = false;
        ring.Color = Theme.Current.gold;
        return ring;
    }

    protected override void Build(QuadList quads)
    {
        var area = Rect.Area;
        var thickness = Theme.Current.pixel * 1.5f;
        var white = new Pixel(255, 255, 255);
        // The corners are notched by one pixel, to match the theme's frames.
        quads.Add(new Rect(area.X + thickness, area.Y, area.Width - 2 * thickness, thickness), new Rect(), white, null);
        // With a thickness of 3, a ring 108 wide gets horizontal bars 102 wide, starting 3 in.
        quads.Add(new Rect(area.X + thickness, area.Top - thickness, area.Width - 2 * thickness, thickness), new Rect(), white, null);
        quads.Add(new Rect(area.X, area.Y + thickness, thickness, area.Height - 2 * thickness), new Rect(), white, null);
        quads.Add(new Rect(area.Right - thickness, area.Y + thickness, thickness, area.Height - 2 * thickness), new Rect(), white, null);
    }
}
