namespace Tamberlyn.Engine;

/// <summary>Shows and lets pointers reach only what lies inside its rectangle.</summary>
public sealed class Mask : InterfaceComponent
{
    protected override void OnEnable()
    {
        Rect.Mask = this;
        MarkCanvas();
    }

    protected override void OnDisable()
    {
        if (Rect.Mask == this)
            Rect.Mask = null;
        Rect.Canvas.OrNull()?.MarkChanged();
    }
}
