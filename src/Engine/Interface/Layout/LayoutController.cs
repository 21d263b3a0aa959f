/*
 * Registers enabled controllers with Layout and tells it when they must run again, by comparing
 * the current size with the one last laid out.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Base class of components that set sizes or positions. Runs again whenever its rectangle is resized.</summary>
public abstract class LayoutController : UiComponent, ILayoutController
{
    /// <summary>
    /// NaN equals nothing, so a controller is dirty until its first MarkClean.
    /// </summary>
    Vector2 laidOutSize = new(float.NaN);

    internal bool IsDirty => Rect.Size != laidOutSize;

    public abstract void SetHorizontal();

    public abstract void SetVertical();

    protected override void OnEnable()
    {
        Layout.Add(this);
        MarkLayoutDirty();
    }

    protected override void OnDisable()
    {
        Layout.Remove(this);
        MarkLayoutDirty();
    }

    protected void MarkLayoutDirty() => Layout.MarkForRebuild(Rect);

    /// <summary>
    /// Subclasses call this at the end of SetVertical; otherwise Update would find them dirty in
    /// each pass.
    /// </summary>
    protected void MarkClean() => laidOutSize = Rect.Size;

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        // Changes made while disabled need no mark, because OnEnable schedules a layout.
        if (IsActiveAndEnabled)
            MarkLayoutDirty();
    }
}
