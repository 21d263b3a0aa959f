/*
 * Turns one finger's drag into a walking direction and a run flag. Pointer down stores the
 * finger's id, OnFrame follows the touch with that id, and its release or ResetInput forgets it
 * and centers the handle.
 */
namespace Tamberlyn.Game;

/// <summary>A handle that is pushed where the player wants to go; pushed beyond its ring, the player runs.</summary>
public sealed class JoystickView : MobileInputView, IPointerDown, IPointerUp
{
    const int NoFinger = -1;

    public RectTransform joystickCenterTr = null!;
    public RectTransform handleTr = null!;

    /// <summary>Of the ring, in units of the interface.</summary>
    public float runRadius = 60;

    int controllFingerId = NoFinger;

    public void OnPointerDown(PointerEvent pointer) => controllFingerId = pointer.PointerId;

    public void OnPointerUp(PointerEvent pointer)
    {
        // Lifting a different finger must not stop the player.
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
            if (touch.Id == controllFingerId && joystickCenterTr.ToLocal(touch.Position) is { } place)
                Push(place - joystickCenterTr.Area.Center);
    }

    void Push(Vector2 way)
    {
        var length = way.Length();
        var direction = length > 1e-5f ? way / length : Vector2.Zero;
        (horizontal, vertical) = (direction.X, direction.Y);
        // The direction has full length at any distance. With a radius of 60, a push of 90 to the
        // right gives horizontal 1, the handle at 60 and running.
        handleTr.AnchoredPosition = direction * MathF.Min(length, runRadius);
        isRunning = length > runRadius;
    }
}
