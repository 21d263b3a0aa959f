namespace Tamberlyn.Engine;

/// <summary>Clips the drawing and raycasts of its descendants to its rectangle.</summary>
public sealed class Mask : UiComponent
{
    protected override void OnEnable()
    {
        Rect.Mask = this;
        MarkCanvasDirty();
    }

    protected override void OnDisable()
    {
        if (Rect.Mask == this)
            Rect.Mask = null;
        Rect.Canvas.OrNull()?.MarkDirty();
    }
}
