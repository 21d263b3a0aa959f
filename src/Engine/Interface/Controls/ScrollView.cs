using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Shows a part of a larger content, moved by dragging, by the wheel or by its bars. Position 1 is the top and the right end, 0 the bottom
/// and the left end.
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

    /// <summary>What the content is seen through; the scroll view itself when not set.</summary>
    public RectTransform? Viewport { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public Scrollbar? HorizontalBar { get; set { field = value; field?.Connect(this, Axis.Horizontal); } }

    public Scrollbar? VerticalBar { get; set { field = value; field?.Connect(this, Axis.Vertical); } }

    /// <summary>Raised with the new position, whatever moved it.</summary>
    public UiEvent<Vector2> OnValueChanged { get; } = new();

    public float VerticalPosition { get => GetPosition(Axis.Vertical); set => SetPosition(Axis.Vertical, value); }

    public float HorizontalPosition { get => GetPosition(Axis.Horizontal); set => SetPosition(Axis.Horizontal, value); }

    public Vector2 Position => new(HorizontalPosition, VerticalPosition);

    RectTransform Window => Viewport ?? Rect;

    /// <summary>Moves the content just so far that a part of it is seen.</summary>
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
        // A view that only scrolls sideways does so with an ordinary wheel too.
        var way = Vertical ? new Vector2(-notches.X, -notches.Y) : new Vector2(notches.Y - notches.X, 0);
        // A push that friction ends after just this way: the eye can follow where the contents go.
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
            // Who holds still before letting go doesn't want to throw.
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

    /// <summary>After a layout: contents that grew or shrank may have left their view beyond its ends.</summary>
    internal static void SettleAll()
    {
        for (var i = 0; i < views.Count; i++)
            if (views[i].Content is { SceneObject.IsDestroyed: false })
                views[i].Move(default);
    }

    internal float Range(Axis axis) => Math.Max(Content.Size.On(axis) * Content.LocalScale.X - Window.Size.On(axis), 0);

    /// <summary>The part of the content that is seen.</summary>
    internal float SeenPart(Axis axis) => Content.Size.On(axis) <= 0 ? 1 : Math.Clamp(Window.Size.On(axis) / Content.Size.On(axis), 0, 1);

    float Scale => Rect.Canvas.OrNull()?.ScaleFactor ?? 1;

    /// <summary>From the window's lower or left edge to the content's; between -range and 0.</summary>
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

    /// <summary>Content smaller than its window hangs at the top.</summary>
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
