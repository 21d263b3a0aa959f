using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class Text
{
    /// <summary>The area that all lines occupy, before any clipping, in the local space of the rectangle.</summary>
    internal Rect MeasureBounds()
    {
        Shape();
        var size = RenderedFontSize = FitSize();
        layout.BreakLines(LineWidth(size));
        var extent = new Vector2(layout.Width, layout.Height) * size;
        var area = Rect.Area;
        var offset = (area.Size - extent) * AlignFraction;
        return new Rect(area.X + offset.X, area.Top - offset.Y - extent.Y, extent.X, extent.Y);
    }
}
