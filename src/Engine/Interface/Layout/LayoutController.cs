using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Base of the components that set sizes or places; lays out anew when its rectangle has another size than last time.</summary>
public abstract class LayoutController : InterfaceComponent, ILayoutController
{
    Vector2 laidOutSize = new(float.NaN);

    internal bool IsStale => Rect.Size != laidOutSize;

    public abstract void SetHorizontal();

    public abstract void SetVertical();

    protected override void OnEnable()
    {
        Layout.Add(this);
        MarkLayout();
    }

    protected override void OnDisable()
    {
        Layout.Remove(this);
        MarkLayout();
    }

    protected void MarkLayout() => Layout.MarkForRebuild(Rect);

    protected void MarkDone() => laidOutSize = Rect.Size;

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            MarkLayout();
    }
}
