/*
 * Keeps a number between two limits and shows it by moving the anchors of a fill and a handle.
 * Presses, drags, arrow keys and the wheel are converted to a new Value. That setter, the limit
 * setters and SetSilently lead to Set, which rounds, clamps, stores, redraws and then optionally
 * notifies. UpdateVisuals works from the stored value and limits through NormalizedValue, so the
 * transforms are output and are not read back as the value.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Selects a number in a range. When not interactable, it serves as a bar that displays one.</summary>
public sealed class Slider : Selectable, IDrag, ITyping, IScroll
{
    float min;
    float max = 1;
    float value;
    bool wholeNumbers;

    public UiEvent<float> OnValueChanged { get; } = new();

    /// <summary>
    /// A new limit can move the value without raising the event: with a value of 0.8, setting Max
    /// to 0.5 silently leaves 0.5.
    /// </summary>
    public float Min { get => min; set { min = value; Set(this.value, notify: false); } }

    public float Max { get => max; set { max = value; Set(this.value, notify: false); } }

    public bool WholeNumbers { get => wholeNumbers; set { wholeNumbers = value; Set(this.value, notify: false); } }

    public float Value { get => value; set => Set(value, notify: true); }

    /// <summary>The value mapped to 0 (Min) to 1 (Max).</summary>
    public float NormalizedValue
    {
        // Equal limits would divide by zero, so they map to 0.
        get => max == min ? 0 : Math.Clamp((value - min) / (max - min), 0, 1);
        // Here value is the assigned fraction, not the field. Lerp does not limit it, but Set
        // does: 1.5 in a range of 0 to 10 gives 15, stored as 10.
        set => Value = float.Lerp(min, max, value);
    }

    public Axis Direction { get; set { field = value; UpdateVisuals(); } }

    /// <summary>Stretched from the start to the value.</summary>
    public RectTransform? Fill { get; set { field = value; UpdateVisuals(); } }

    /// <summary>Positioned at the value.</summary>
    public RectTransform? Handle { get; set { field = value; UpdateVisuals(); } }

    bool IDrag.IgnoresDragThreshold => true;

    public void SetSilently(float newValue) => Set(newValue, notify: false);

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        DragTo(pointer);
    }

    public void OnDrag(PointerEvent pointer) => DragTo(pointer);

    /// <summary>The wheel changes the value only while the slider has focus; otherwise it scrolls the parent view.</summary>
    public void OnScroll(PointerEvent pointer)
    {
        if (EventSystem.Selected == SceneObject)
            Step(Math.Sign(pointer.Scroll.Y));
        else
            Rect.Parent?.SceneObject.GetInParents<ScrollView>()?.OnScroll(pointer);
    }

    public bool OnTyping(in TypingEvent typed)
    {
        var (increaseKey, decreaseKey) = Direction == Axis.Horizontal ? (Key.Right, Key.Left) : (Key.Up, Key.Down);
        var step = typed.Key == increaseKey ? 1 : typed.Key == decreaseKey ? -1 : 0;
        if (step == 0)
            return false;
        // In a mirrored layout the right arrow points toward Min, so the step changes sign. The
        // key counts as handled even if Step then changes nothing.
        Step(IsReversed ? -step : step);
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateVisuals();
    }

    void Step(int steps)
    {
        // A step is 1 for whole numbers, otherwise a twentieth of the range: 0.5 for 0 to 10.
        if (IsInteractable)
            Value += steps * (wholeNumbers ? 1 : (max - min) / 20);
    }

    void DragTo(PointerEvent pointer)
    {
        // The track is the handle's parent or, without a handle, the fill's parent.
        if (pointer.Button != 0 || !IsInteractable || (Handle?.Parent ?? Fill?.Parent) is not RectTransform track || track.ToLocal(pointer.Position) is not { } point)
            return;
        var area = track.Area;
        // The lower bound on the size avoids dividing by zero on a collapsed track. On a track
        // from 20 to 220, a pointer at 70 gives 50 / 200 = 0.25, or 0.75 when reversed.
        var fraction = (point - area.Min).On(Direction) / Math.Max(area.Size.On(Direction), 0.001f);
        Value = float.Lerp(min, max, Math.Clamp(IsReversed ? 1 - fraction : fraction, 0, 1));
    }

    /// <summary>True if the value grows toward the left.</summary>
    bool IsReversed => Direction == Axis.Horizontal && (Handle ?? Fill)?.IsMirrored == true;

    void Set(float newValue, bool notify)
    {
        // Math.Clamp throws if its lower bound exceeds the upper one, so the limits are sorted
        // first.
        newValue = Math.Clamp(wholeNumbers ? MathF.Round(newValue) : newValue, Math.Min(min, max), Math.Max(min, max));
        if (value == newValue)
        {
            // The same value can still need a new position, because a limit may have changed.
            UpdateVisuals();
            return;
        }
        value = newValue;
        UpdateVisuals();
        if (notify)
            OnValueChanged.Invoke(value);
    }

    void UpdateVisuals()
    {
        var fraction = NormalizedValue;
        if (Fill is not null)
        {
            Fill.AnchorMin = Fill.AnchorMin.With(Direction, 0);
            Fill.AnchorMax = Fill.AnchorMax.With(Direction, fraction);
        }
        if (Handle is null)
            return;
        Handle.AnchorMin = Handle.AnchorMin.With(Direction, fraction);
        Handle.AnchorMax = Handle.AnchorMax.With(Direction, fraction);
    }
}
