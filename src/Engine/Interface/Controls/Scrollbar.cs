namespace Tamberlyn.Engine;

/// <summary>Shows and changes a scroll view's position. Hidden when there is nothing to scroll.</summary>
public sealed class Scrollbar : Selectable, IDrag
{
    const float ShortestHandle = 0.08f;
    ScrollView? view;
    Axis axis;
    float grip;

    /// <summary>The optional background behind the handle.</summary>
    public Graphic? Track { get; set; }

    /// <summary>The draggable handle. It moves within its parent's rectangle.</summary>
    public RectTransform? Handle { get; set; }

    bool IDrag.DragsAtOnce => true;

    public Scrollbar() => TakesKeyboard = false;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (Handle?.ToLocal(pointer.Position) is not { } place)
            return;
        // A press on the track centers the handle on the pointer; a press on the handle keeps the grab offset.
        var area = Handle.Area;
        grip = area.Contains(place) ? (place - area.Min).On(axis) : area.Size.On(axis) / 2;
        Follow(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    internal void Connect(ScrollView owner, Axis direction)
    {
        view = owner;
        axis = direction;
    }

    internal void Show()
    {
        if (Handle is null || view is null)
            return;
        var part = view.SeenPart(axis);
        var isNeeded = part < 0.999f;
        if (TargetGraphic.Exists())
            TargetGraphic.Enabled = isNeeded;
        if (Track.Exists())
            Track.Enabled = isNeeded;
        part = Math.Max(part, ShortestHandle);
        var position = axis == Axis.Vertical ? view.VerticalPosition : view.HorizontalPosition;
        var start = (1 - part) * position;
        Handle.AnchorMin = Handle.AnchorMin.With(axis, start);
        Handle.AnchorMax = Handle.AnchorMax.With(axis, start + part);
    }

    void Follow(PointerEvent pointer)
    {
        if (!IsInteractable || view is null || Handle?.Parent is not RectTransform track || track.ToLocal(pointer.Position) is not { } place)
            return;
        var free = track.Area.Size.On(axis) - Handle.Size.On(axis);
        var position = free <= 0 ? 0 : ((place - track.Area.Min).On(axis) - grip) / free;
        if (axis == Axis.Vertical)
            view.VerticalPosition = position;
        else
            view.HorizontalPosition = position;
    }
}
