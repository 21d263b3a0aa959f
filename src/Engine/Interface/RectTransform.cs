using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The transform of a UI object: a rectangle attached to its parent by two anchors, so that it follows when the parent is resized.
/// Sizes are computed on read and are always current.
/// </summary>
public sealed class RectTransform : Transform
{
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 anchoredPosition;
    Vector2 sizeDelta = new(100);
    Vector2 size;
    float depth;
    Canvas? canvas;
    int canvasVersion = -1;

    /// <summary>Anchor of the bottom left corner, normalized in the parent: (0, 0) is its bottom left, (1, 1) its top right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    /// <summary>Anchor of the top right corner, normalized in the parent.</summary>
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The origin for position, rotation and scale, normalized in this rectangle.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Position of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    /// <summary>The size minus the distance between the anchors. Equals the size if the anchors coincide.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>Offset of the bottom left corner from <see cref="AnchorMin"/>.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Offset of the top right corner from <see cref="AnchorMax"/>; negative values point inward.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public Vector2 Size
    {
        get { Refresh(); return size; }
        set => SizeDelta = value - AnchorSize;
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }

    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>The rectangle in local space, relative to the pivot.</summary>
    public Rect Area
    {
        get
        {
            var current = Size;
            return new(-pivot.X * current.X, -pivot.Y * current.Y, current.X, current.Y);
        }
    }

    /// <summary>Position relative to the parent's pivot. Setting it moves the rectangle and keeps its anchors.</summary>
    public override Vector3 LocalPosition
    {
        get { Refresh(); return localPosition; }
        set
        {
            if (value == LocalPosition)
                return;
            anchoredPosition += new Vector2(IsMirrored ? localPosition.X - value.X : value.X - localPosition.X, value.Y - localPosition.Y);
            depth = value.Z;
            MarkMoved();
        }
    }

    /// <summary>The canvas that shows this object, or null.</summary>
    public Canvas? Canvas
    {
        get
        {
            if (canvasVersion == Canvas.HierarchyVersion)
                return canvas;
            canvasVersion = Canvas.HierarchyVersion;
            canvas = (Parent as RectTransform)?.Canvas ?? SceneObject.Get<Canvas>();
            return canvas;
        }
    }

    /// <summary>
    /// Whether a right-to-left language mirrors the positions of all descendants; null follows the parent. True by default. Turn it off where left and
    /// right belong to the screen or the world and not to the text: for the HUD, maps, and whatever follows the pointer or an object.
    /// </summary>
    public bool? Mirrors { get; set { field = value; MarkMoved(); } }

    /// <summary>True if the anchors and offsets count from the parent's right edge.</summary>
    public bool IsMirrored => Fonts.IsRightToLeft && Parent is RectTransform { MirrorsChildren: true };

    bool MirrorsChildren => Mirrors ?? (Parent as RectTransform)?.MirrorsChildren ?? true;

    // Cached for drawing and raycasts, which need them on every object. Set by the components themselves.
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal Mask? Mask;

    /// <summary>Sets both anchors, keeping the offsets from them.</summary>
    public RectTransform Anchor(Vector2 min, Vector2 max)
    {
        AnchorMin = min;
        AnchorMax = max;
        return this;
    }

    /// <summary>Stretches the rectangle over its parent, with an inset on all sides.</summary>
    public RectTransform Fill(float inset = 0) => Fill(inset, inset, inset, inset);

    public RectTransform Fill(float left, float bottom, float right, float top)
    {
        Anchor(Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
        return this;
    }

    /// <summary>Gives the rectangle a fixed size and sets its anchors and pivot to one normalized point, such as (0, 1) for the top left.</summary>
    public RectTransform Pin(Vector2 point, Vector2 offset, Vector2 newSize)
    {
        Anchor(point, point);
        Pivot = point;
        AnchoredPosition = offset;
        SizeDelta = newSize;
        return this;
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world (for an overlay: pixels from the lower left of the screen).</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Area;
        var matrix = LocalToWorld;
        corners[0] = Vector3.Transform(new Vector3(area.X, area.Y, 0), matrix);
        corners[1] = Vector3.Transform(new Vector3(area.X, area.Top, 0), matrix);
        corners[2] = Vector3.Transform(new Vector3(area.Right, area.Top, 0), matrix);
        corners[3] = Vector3.Transform(new Vector3(area.Right, area.Y, 0), matrix);
    }

    /// <summary>The center in screen pixels. Valid only on an overlay canvas.</summary>
    public Vector2 ScreenCenter
    {
        get
        {
            var center = TransformPoint(new Vector3(Area.Center, 0));
            return new(center.X, center.Y);
        }
    }

    /// <summary>Whether a screen point is inside the rectangle, taking rotation and scale into account.</summary>
    public bool Contains(Vector2 screenPoint) => ToLocal(screenPoint) is { } local && Area.Contains(local);

    /// <summary>Converts a screen point to local space. Null on a world-space canvas if the point's ray misses the plane.</summary>
    public Vector2? ToLocal(Vector2 screenPoint)
    {
        if (Canvas is { Overlay: false } worldCanvas)
            return worldCanvas.RaycastPlane(screenPoint, this);
        var local = InverseTransformPoint(new Vector3(screenPoint, 0));
        return new(local.X, local.Y);
    }

    protected override void UpdateLocalPosition()
    {
        var (parentSize, parentPivot) = Parent is RectTransform parent ? (parent.Size, parent.pivot) : default;
        size = (anchorMax - anchorMin) * parentSize + sizeDelta;
        var position = (anchorMin + (anchorMax - anchorMin) * pivot) * parentSize + anchoredPosition;
        if (IsMirrored)
            position.X = parentSize.X - position.X + (2 * pivot.X - 1) * size.X;
        localPosition = new(position - parentPivot * parentSize, depth);
    }

    /// <summary>Places the rectangle and its descendants again after a change of direction.</summary>
    internal void RefreshDirection() => MarkMoved();

    protected override void OnMoved() => Canvas.OrNull()?.MarkDirty();

    protected override void OnParentChanged()
    {
        Canvas.HierarchyVersion++;
        Canvas.OrNull()?.MarkDirty();
    }

    protected internal override void OnChildrenChanged()
    {
        Canvas.OrNull()?.MarkDirty();
        Layout.MarkForRebuild(this);
    }

    Vector2 AnchorSize => Parent is RectTransform parent ? (anchorMax - anchorMin) * parent.Size : default;

    void SetOffsets(Vector2 min, Vector2 max)
    {
        var newSize = max - min;
        Set(ref sizeDelta, newSize);
        Set(ref anchoredPosition, min + newSize * pivot);
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        MarkMoved();
    }
}
