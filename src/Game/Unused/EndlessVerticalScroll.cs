namespace Tamberlyn.Game;

/// <summary>Scrolls two stacked copies of an image downward in an endless loop.</summary>
public sealed class EndlessVerticalScroll : Component
{
    public RectTransform? foregroundLayerTop;
    public RectTransform? foregroundLayerBottom;

    /// <summary>UI units per second.</summary>
    public float scrollSpeed = 20;

    float imageHeight;

    protected override void OnStart()
    {
        if (foregroundLayerTop is null || foregroundLayerBottom is null)
        {
            Log.Error("EndlessVerticalScroll needs both layers.");
            Enabled = false;
            return;
        }
        imageHeight = foregroundLayerBottom.Height;
        MoveTo(foregroundLayerBottom, 0);
        MoveTo(foregroundLayerTop, imageHeight);
    }

    protected override void OnFrame()
    {
        var distance = scrollSpeed * Time.Delta;
        MoveTo(foregroundLayerTop!, foregroundLayerTop!.AnchoredPosition.Y - distance);
        MoveTo(foregroundLayerBottom!, foregroundLayerBottom!.AnchoredPosition.Y - distance);
        WrapAround(foregroundLayerTop, foregroundLayerBottom);
        WrapAround(foregroundLayerBottom, foregroundLayerTop);
    }

    /// <summary>Moves a layer that has scrolled out of view to above the other one.</summary>
    void WrapAround(RectTransform layer, RectTransform other)
    {
        if (layer.AnchoredPosition.Y <= -imageHeight)
            MoveTo(layer, other.AnchoredPosition.Y + imageHeight);
    }

    static void MoveTo(RectTransform layer, float height) => layer.AnchoredPosition = layer.AnchoredPosition with { Y = height };
}
