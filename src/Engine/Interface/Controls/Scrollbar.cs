namespace Tamberlyn.Engine;

/// <summary>Shows and changes a scroll view's position. Hidden when there is nothing to scroll.</summary>
public sealed class Scrollbar : Selectable, IDrag
{
    /// <summary>From this visible fraction of the content on, there is nothing to scroll.</summary>
    internal const float FullFraction = 0.999f;

    const float MinHandleFraction = 0.08f;
    ScrollView? view;
    Axis axis;
    float grabOffset;

    /// <summary>The optional background behind the handle.</summary>
    public Graphic? Track { get; set; }

    /// <summary>The draggable handle. It moves within its parent's rectangle.</summary>
    public RectTransform? Handle { get; set; }

    bool IDrag.IgnoresDragThreshold => true;

    public Scrollbar() => IsNavigable = false;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (Handle?.ToLocal(pointer.Position) is not { } point)
            return;
        // A press on the track centers the handle on the pointer; a press on the handle keeps the grab offset.
        var area = Handle.Area;
        grabOffset = area.Contains(point) ? (point - area.Min).On(axis) : area.Size.On(axis) / 2;
        DragTo(pointer);
    }

    public void OnDrag(PointerEvent pointer) => DragTo(pointer);

    internal void Attach(ScrollView owner, Axis direction)
    {
        view = owner;
        axis = direction;
    }

    internal void UpdateHandle()
    {
        if (Handle is null || view is null)
            return;
        var fraction = view.VisibleFraction(axis);
        var isNeeded = fraction < FullFraction;
        if (TargetGraphic.Exists())
            TargetGraphic.Enabled = isNeeded;
        if (Track.Exists())
            Track.Enabled = isNeeded;
        fraction = Math.Max(fraction, MinHandleFraction);
        var position = axis == Axis.Vertical ? view.VerticalPosition : view.HorizontalPosition;
        var start = (1 - fraction) * position;
        Handle.AnchorMin = Handle.AnchorMin.With(axis, start);
        Handle.AnchorMax = Handle.AnchorMax.With(axis, start + fraction);
    }

    void DragTo(PointerEvent pointer)
    {
        if (!IsInteractable || view is null || Handle?.Parent is not RectTransform track || track.ToLocal(pointer.Position) is not { } point)
            return;
        var travel = track.Area.Size.On(axis) - Handle.Size.On(axis);
        var position = travel <= 0 ? 0 : ((point - track.Area.Min).On(axis) - grabOffset) / travel;
        if (axis == Axis.Vertical)
            view.VerticalPosition = position;
        else
            view.HorizontalPosition = Handle.IsMirrored ? 1 - position : position;
    }
}
