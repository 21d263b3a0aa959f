using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Shows part of a larger content, scrolled by dragging, the wheel or scrollbars. Positions are normalized: 0 is the bottom or left end,
/// 1 the top or right end.
/// </summary>
public sealed class ScrollView : InterfaceComponent, IBeginDrag, IDrag, IEndDrag, IScroll
{
    const float WheelStep = 110;
    const float DragFriction = 5;
    const float WheelFriction = 16;
    static readonly List<ScrollView> views = [];
    Vector2 velocity;
    Vector2 reported = new(float.NaN);
    float friction = DragFriction;
    bool isDragged;

    public RectTransform Content { get; set; } = null!;

    /// <summary>The visible area. Defaults to the scroll view's own rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public Scrollbar? HorizontalBar { get; set { field = value; field?.Connect(this, Axis.Horizontal); } }

    public Scrollbar? VerticalBar { get; set { field = value; field?.Connect(this, Axis.Vertical); } }

    /// <summary>Raised with the new position, whether the player or code changed it.</summary>
    public UiEvent<Vector2> OnValueChanged { get; } = new();

    public float VerticalPosition { get => GetPosition(Axis.Vertical); set => SetPosition(Axis.Vertical, value); }

    public float HorizontalPosition { get => GetPosition(Axis.Horizontal); set => SetPosition(Axis.Horizontal, value); }

    public Vector2 Position => new(HorizontalPosition, VerticalPosition);

    RectTransform Window => Viewport ?? Rect;

    /// <summary>Scrolls the minimum distance that makes the item visible.</summary>
    public void Show(RectTransform item)
    {
        var matrix = item.LocalToWorld * Window.WorldToLocal;
        var area = item.Area;
        var low = Vector3.Transform(new Vector3(area.Min, 0), matrix);
        var high = Vector3.Transform(new Vector3(area.Max, 0), matrix);
        var window = Window.Area;
        Move(new(Correction(low.X, high.X, window.X, window.Right), Correction(low.Y, high.Y, window.Y, window.Top)));
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        isDragged = true;
        velocity = default;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.Delta / Scale;
        Move(way);
        if (Time.UnscaledDelta > 0)
            velocity = Vector2.Lerp(velocity, way / Time.UnscaledDelta, 0.5f);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        isDragged = false;
        friction = DragFriction;
    }

    public void OnScroll(PointerEvent pointer)
    {
        var notches = pointer.Scroll;
        // A horizontal-only view also scrolls with the vertical wheel.
        var way = Vertical ? new Vector2(-notches.X, -notches.Y) : new Vector2(notches.Y - notches.X, 0);
        // Smooth scrolling: an impulse sized so that friction stops it after exactly one wheel step per notch.
        if (friction != WheelFriction)
            velocity = default;
        friction = WheelFriction;
        velocity += way * WheelStep * WheelFriction;
    }

    protected override void OnLateFrame()
    {
        if (velocity == default)
            return;
        if (isDragged)
        {
            // Velocity decays during a drag, so that pausing before the release doesn't fling the content.
            velocity *= MathF.Exp(-WheelFriction * Time.UnscaledDelta);
            return;
        }
        var left = MathF.Exp(-friction * Time.UnscaledDelta);
        Move(velocity * ((1 - left) / friction));
        velocity *= left;
        if (velocity.LengthSquared() < 4)
            velocity = default;
    }

    protected override void OnEnable() => views.Add(this);

    protected override void OnDisable()
    {
        views.Remove(this);
        velocity = default;
        isDragged = false;
    }

    /// <summary>Clamps all scroll positions. Called after layout, which may have resized the content.</summary>
    internal static void SettleAll()
    {
        for (var i = 0; i < views.Count; i++)
            if (views[i].Content is { SceneObject.IsDestroyed: false })
                views[i].Move(default);
    }

    internal float Range(Axis axis) => Math.Max(Content.Size.On(axis) * Content.LocalScale.X - Window.Size.On(axis), 0);

    /// <summary>The visible fraction of the content, 0 to 1.</summary>
    internal float SeenPart(Axis axis) => Content.Size.On(axis) <= 0 ? 1 : Math.Clamp(Window.Size.On(axis) / Content.Size.On(axis), 0, 1);

    float Scale => Rect.Canvas.OrNull()?.ScaleFactor ?? 1;

    /// <summary>Offset from the viewport's bottom or left edge to the content's; between -range and 0.</summary>
    float GetOffset(Axis axis)
    {
        var place = new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y);
        var parent = (RectTransform)Content.Parent!;
        return (place + Content.Area.Min).On(axis) - parent.Area.Min.On(axis);
    }

    float GetPosition(Axis axis)
    {
        var range = Range(axis);
        if (range <= 0)
            return axis == Axis.Vertical ? 1 : 0;
        return Math.Clamp(-GetOffset(axis) / range, 0, 1);
    }

    void SetPosition(Axis axis, float position)
    {
        velocity = velocity.With(axis, 0);
        var wanted = Range(axis) <= 0 && axis == Axis.Vertical ? TopOffset() : -Math.Clamp(position, 0, 1) * Range(axis);
        Content.AnchoredPosition += Vector2.Zero.With(axis, wanted - GetOffset(axis));
        Report();
    }

    /// <summary>Content smaller than the viewport is aligned to the top.</summary>
    float TopOffset() => Window.Height - Content.Height;

    void Move(Vector2 way)
    {
        Move(Axis.Horizontal, Horizontal ? way.X : 0);
        Move(Axis.Vertical, Vertical ? way.Y : 0);
        Report();
    }

    void Move(Axis axis, float way)
    {
        var before = GetOffset(axis);
        var range = Range(axis);
        var after = range > 0 ? Math.Clamp(before + way, -range, 0) : axis == Axis.Vertical ? TopOffset() : 0;
        if (Math.Abs(after - before) > 0.001f)
            Content.AnchoredPosition += Vector2.Zero.With(axis, after - before);
        if (after != before + way)
            velocity = velocity.With(axis, 0);
    }

    void Report()
    {
        HorizontalBar.OrNull()?.Show();
        VerticalBar.OrNull()?.Show();
        var position = Position;
        if (position == reported)
            return;
        var isFirst = float.IsNaN(reported.X);
        reported = position;
        if (!isFirst)
            OnValueChanged.Invoke(position);
    }

    static float Correction(float low, float high, float from, float to) =>
        high > to ? to - high : low < from ? Math.Min(from - low, to - high) : 0;
}
