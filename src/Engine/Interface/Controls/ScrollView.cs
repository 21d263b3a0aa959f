using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Shows part of a larger content, scrolled by dragging, the wheel or scrollbars. Positions are normalized: 0 is the bottom or left end,
/// 1 the top or right end; in a right-to-left language, 0 is the right end.
/// </summary>
public sealed class ScrollView : UiComponent, IBeginDrag, IDrag, IEndDrag, IScroll
{
    const float WheelStep = 110;
    const float DragFriction = 5;
    const float WheelFriction = 16;
    static readonly List<ScrollView> views = [];
    Vector2 velocity;
    Vector2 lastNotifiedPosition = new(float.NaN);
    float friction = DragFriction;
    bool isDragging;

    public RectTransform Content { get; set; } = null!;

    /// <summary>The visible area. Defaults to the scroll view's own rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public Scrollbar? HorizontalBar { get; set { field = value; field?.Attach(this, Axis.Horizontal); } }

    public Scrollbar? VerticalBar { get; set { field = value; field?.Attach(this, Axis.Vertical); } }

    /// <summary>The width that the viewport leaves to the vertical scrollbar while there is something to scroll.</summary>
    public float BarWidth { get; set; }

    /// <summary>Raised with the new position, whether the player or code changed it.</summary>
    public UiEvent<Vector2> OnValueChanged { get; } = new();

    public float VerticalPosition { get => GetPosition(Axis.Vertical); set => SetPosition(Axis.Vertical, value); }

    public float HorizontalPosition { get => GetPosition(Axis.Horizontal); set => SetPosition(Axis.Horizontal, value); }

    public Vector2 Position => new(HorizontalPosition, VerticalPosition);

    RectTransform ViewRect => Viewport ?? Rect;

    /// <summary>Scrolls the minimum distance that makes the item visible.</summary>
    public void ScrollIntoView(RectTransform item)
    {
        var matrix = item.LocalToWorld * ViewRect.WorldToLocal;
        var area = item.Area;
        var min = Vector3.Transform(new Vector3(area.Min, 0), matrix);
        var max = Vector3.Transform(new Vector3(area.Max, 0), matrix);
        var viewport = ViewRect.Area;
        Move(new(DeltaIntoView(min.X, max.X, viewport.X, viewport.Right), DeltaIntoView(min.Y, max.Y, viewport.Y, viewport.Top)));
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        isDragging = true;
        velocity = default;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var delta = pointer.Delta / Scale;
        Move(delta);
        if (Time.UnscaledDelta > 0)
            velocity = Vector2.Lerp(velocity, delta / Time.UnscaledDelta, 0.5f);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        isDragging = false;
        friction = DragFriction;
    }

    public void OnScroll(PointerEvent pointer)
    {
        var notches = pointer.Scroll;
        // A horizontal-only view also scrolls with the vertical wheel.
        var delta = Vertical ? new Vector2(-notches.X, -notches.Y) : new Vector2(notches.Y - notches.X, 0);
        // Smooth scrolling: an impulse sized so that friction stops it after exactly one wheel step per notch.
        if (friction != WheelFriction)
            velocity = default;
        friction = WheelFriction;
        velocity += delta * WheelStep * WheelFriction;
    }

    protected override void OnLateFrame()
    {
        if (velocity == default)
            return;
        if (isDragging)
        {
            // Velocity decays during a drag, so that pausing before the release doesn't fling the content.
            velocity *= MathF.Exp(-WheelFriction * Time.UnscaledDelta);
            return;
        }
        var decay = MathF.Exp(-friction * Time.UnscaledDelta);
        Move(velocity * ((1 - decay) / friction));
        velocity *= decay;
        if (velocity.LengthSquared() < 4)
            velocity = default;
    }

    protected override void OnEnable() => views.Add(this);

    protected override void OnDisable()
    {
        views.Remove(this);
        velocity = default;
        isDragging = false;
    }

    /// <summary>Clamps all scroll positions. Called after layout, which may have resized the content. Returns whether a viewport was resized.</summary>
    internal static bool ClampAll()
    {
        var isResized = false;
        for (var i = 0; i < views.Count; i++)
            if (views[i].Content is { SceneObject.IsDestroyed: false })
            {
                isResized |= views[i].MakeRoomForBar();
                views[i].Move(default);
            }
        return isResized;
    }

    internal float Range(Axis axis) => Math.Max(Content.Size.On(axis) * Content.LocalScale.X - ViewRect.Size.On(axis), 0);

    /// <summary>The visible fraction of the content, 0 to 1.</summary>
    internal float VisibleFraction(Axis axis) => Content.Size.On(axis) <= 0 ? 1 : Math.Clamp(ViewRect.Size.On(axis) / Content.Size.On(axis), 0, 1);

    /// <summary>Returns whether the viewport's width has changed.</summary>
    bool MakeRoomForBar()
    {
        if (BarWidth <= 0 || Viewport is null)
            return false;
        var right = VisibleFraction(Axis.Vertical) < Scrollbar.FullFraction ? -BarWidth : 0;
        if (Viewport.OffsetMax.X == right)
            return false;
        Viewport.OffsetMax = new(right, Viewport.OffsetMax.Y);
        return true;
    }

    float Scale => Rect.Canvas.OrNull()?.ScaleFactor ?? 1;

    /// <summary>Offset from the viewport's bottom or left edge to the content's; between -range and 0.</summary>
    float GetOffset(Axis axis)
    {
        var position = new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y);
        var parent = (RectTransform)Content.Parent!;
        return (position + Content.Area.Min).On(axis) - parent.Area.Min.On(axis);
    }

    float GetPosition(Axis axis)
    {
        var range = Range(axis);
        if (range <= 0)
            return axis == Axis.Vertical ? 1 : 0;
        return Mirror(axis, Math.Clamp(-GetOffset(axis) / range, 0, 1));
    }

    void SetPosition(Axis axis, float position)
    {
        velocity = velocity.With(axis, 0);
        var targetOffset = Range(axis) <= 0 && axis == Axis.Vertical ? TopOffset() : -Mirror(axis, Math.Clamp(position, 0, 1)) * Range(axis);
        Content.LocalPosition += new Vector3(Vector2.Zero.With(axis, targetOffset - GetOffset(axis)), 0);
        NotifyPositionChanged();
    }

    float Mirror(Axis axis, float position) => axis == Axis.Horizontal && Content.IsMirrored ? 1 - position : position;

    /// <summary>Content smaller than the viewport is aligned to the top.</summary>
    float TopOffset() => ViewRect.Height - Content.Height;

    void Move(Vector2 delta)
    {
        Move(Axis.Horizontal, Horizontal ? delta.X : 0);
        Move(Axis.Vertical, Vertical ? delta.Y : 0);
        NotifyPositionChanged();
    }

    void Move(Axis axis, float delta)
    {
        var before = GetOffset(axis);
        var range = Range(axis);
        var after = range > 0 ? Math.Clamp(before + delta, -range, 0) : axis == Axis.Vertical ? TopOffset() : 0;
        if (Math.Abs(after - before) > 0.001f)
            Content.LocalPosition += new Vector3(Vector2.Zero.With(axis, after - before), 0);
        if (after != before + delta)
            velocity = velocity.With(axis, 0);
    }

    void NotifyPositionChanged()
    {
        HorizontalBar.OrNull()?.UpdateHandle();
        VerticalBar.OrNull()?.UpdateHandle();
        var position = Position;
        if (position == lastNotifiedPosition)
            return;
        var isFirst = float.IsNaN(lastNotifiedPosition.X);
        lastNotifiedPosition = position;
        if (!isFirst)
            OnValueChanged.Invoke(position);
    }

    static float DeltaIntoView(float min, float max, float viewMin, float viewMax) =>
        max > viewMax ? viewMax - max : min < viewMin ? Math.Min(viewMin - min, viewMax - max) : 0;
}
