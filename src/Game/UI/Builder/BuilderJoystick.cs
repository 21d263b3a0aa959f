/*
 * Turns a press or drag on a ring into a unit direction for the camera and moves a knob to match.
 * Pressing and dragging share one path through OnDrag to MoveHandle, and releasing sends a zero
 * offset down the same path. Readers poll Direction, which holds its value while the pointer
 * rests.
 */
namespace Tamberlyn.Game;

/// <summary>Flies an editor's camera. It gives a direction, and no strength.</summary>
public sealed class BuilderJoystick : Component, IPointerDown, IDrag, IPointerUp
{
    const float Size = 260;
    const float Reach = 80;

    RectTransform handleTr = null!;

    /// <summary>A unit vector, or zero while it is released.</summary>
    public Vector2 Direction { get; private set; }

    public static BuilderJoystick Build(Transform parent)
    {
        var ring = Ui.Icon(parent, Theme.Current.Sprite("joystickBase"), Size).Named("Joystick");
        ring.Rect.Pin(Vector2.Zero, new(56, 28), new(Size));
        ring.RaycastTarget = true;
        var joystick = ring.SceneObject.Add<BuilderJoystick>();
        joystick.handleTr = Ui.Icon(ring.Transform, Theme.Current.Sprite("joystickKnob"), Size * 0.42f).Rect;
        return joystick;
    }

    public void OnPointerDown(PointerEvent pointer) => OnDrag(pointer);

    public void OnDrag(PointerEvent pointer)
    {
        var ring = (RectTransform)Transform;
        // Subtraction binds tighter than the null fallback, so a position that cannot be converted
        // gives a zero offset and therefore no direction.
        MoveHandle(ring.ToLocal(pointer.Position) - ring.Area.Center ?? Vector2.Zero);
    }

    public void OnPointerUp(PointerEvent pointer) => MoveHandle(Vector2.Zero);

    /// <summary>
    /// SetMode deactivates the joystick outside the camera mode, possibly in mid-drag, and a
    /// direction left over would keep its last value.
    /// </summary>
    protected override void OnDisable() => Direction = Vector2.Zero;

    void MoveHandle(Vector2 offset)
    {
        // Normalizing a zero vector would give NaN, hence the threshold. Offsets of (3, 4) and
        // (30, 40) both give (0.6, 0.8).
        Direction = offset.Length() > 1e-5f ? Vector2.Normalize(offset) : Vector2.Zero;
        // The limit applies to each axis separately, so an offset of (100, 50) puts the knob at
        // (80, 50), while the direction still comes from the full offset.
        handleTr.AnchoredPosition = Vector2.Clamp(offset, new(-Reach), new(Reach));
    }
}
