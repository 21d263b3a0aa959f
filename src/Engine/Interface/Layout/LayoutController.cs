using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Base class of components that set sizes or positions. Runs again whenever its rectangle is resized.</summary>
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
