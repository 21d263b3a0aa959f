namespace Tamberlyn.Game;

/// <summary>The on-screen movement joystick. Dragging the handle beyond its ring makes the player run.</summary>
public sealed class JoystickView : MobileInputView, IPointerDown, IPointerUp
{
    const int NoFinger = -1;

    public RectTransform joystickCenterTr = null!;
    public RectTransform handleTr = null!;

    /// <summary>Radius of the ring, in UI units.</summary>
    public float runRadius = 60;

    int controllFingerId = NoFinger;

    public void OnPointerDown(PointerEvent pointer) => controllFingerId = pointer.PointerId;

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.PointerId == controllFingerId)
            ResetInput();
    }

    public override void ResetInput()
    {
        base.ResetInput();
        controllFingerId = NoFinger;
        handleTr.AnchoredPosition = default;
    }

    protected override void OnFrame()
    {
        foreach (var touch in Input.Touches)
            if (touch.Id == controllFingerId && joystickCenterTr.ToLocal(touch.Position) is { } position)
                MoveHandle(position - joystickCenterTr.Area.Center);
    }

    void MoveHandle(Vector2 offset)
    {
        var length = offset.Length();
        var direction = length > 1e-5f ? offset / length : Vector2.Zero;
        (horizontal, vertical) = (direction.X, direction.Y);
        handleTr.AnchoredPosition = direction * MathF.Min(length, runRadius);
        isRunning = length > runRadius;
    }
}
