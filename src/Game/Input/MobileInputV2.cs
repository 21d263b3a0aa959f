namespace Tamberlyn.Game;

/// <summary>
/// Touch input on the area behind the on-screen controls: tap, hold, or drag to look around.
/// It is polled in the same way as <see cref="DefaultInput"/>.
/// </summary>
public sealed class MobileInputV2 : Component, IPointerDown, IPointerUp
{
    /// <summary>Look input per pixel of drag.</summary>
    const float LookScale = 4f / 60;
    const int NoTouchId = -1;

    /// <summary>The resolution that the thresholds below refer to.</summary>
    public Vector2 referenceResolution = new(1280, 720);

    /// <summary>Seconds until a stationary touch becomes a hold.</summary>
    public float holdStartTime = 0.25f;

    /// <summary>Distance in pixels beyond which a touch becomes a drag.</summary>
    public float holdThresholdBase = 3;

    /// <summary>Max duration of a tap, in seconds.</summary>
    public float normalTouchMaxTime = 0.1f;

    /// <summary>The on-screen joystick and buttons.</summary>
    public MobileInputView? inputView;

    int controllFingerId = NoTouchId;
    Vector2 startPos;
    Vector2 pointerPos;
    Vector2 previousPos;
    float pressedTime;
    int pressedFrame;
    bool isHolding;
    bool isDraging;
    bool isTouch;
    Vector2 touchPos;
    Action<Ray>? holdEndAction;

    /// <summary>Whether a touch on the area is being tracked.</summary>
    public bool isInteractionTouch => controllFingerId != NoTouchId;

    /// <summary>The screen position of the tracked touch.</summary>
    public Vector2 PointerPosition => pointerPos;

    /// <summary>The drag threshold in pixels, scaled to the current resolution.</summary>
    public float HoldThreshold => holdThresholdBase * new Vector2(Screen.Width, Screen.Height).Length() / referenceResolution.Length();

    /// <summary>Cancels the tracked touch, for example when a menu opens.</summary>
    public void ForceResetState()
    {
        controllFingerId = NoTouchId;
        isTouch = isHolding = isDraging = false;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (isInteractionTouch)
            return;
        controllFingerId = pointer.PointerId;
        startPos = pointerPos = previousPos = pointer.Position;
        (pressedTime, pressedFrame) = (0, Time.Frame);
        isHolding = isDraging = false;
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.PointerId != controllFingerId)
            return;
        if (isHolding)
            holdEndAction?.Invoke(GetInteractionRay(pointer.Position));
        else if (!isDraging && pressedTime <= normalTouchMaxTime)
            (isTouch, touchPos) = (true, pointer.Position);
        controllFingerId = NoTouchId;
        isHolding = false;
    }

    /// <summary>Updates the tracked touch. Call it first in every frame.</summary>
    public void UpdateMobileInputState()
    {
        if (!isInteractionTouch)
            return;
        foreach (var touch in Input.Touches)
            if (touch.Id == controllFingerId)
                pointerPos = touch.Position;
        isDraging |= Vector2.Distance(pointerPos, startPos) > HoldThreshold;
        // The frame in which the touch arrived began before it. Counting that frame would turn a tap into a hold after a hitch.
        if (Time.Frame != pressedFrame)
            pressedTime += Time.UnscaledDelta;
        isHolding |= !isDraging && pressedTime >= holdStartTime;
    }

    public void UpdateMovement(Action<float, float>? move) => move?.Invoke(inputView?.horizontal ?? 0, inputView?.vertical ?? 0);

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    public void UpdateRotation(Action<float, float>? rotate)
    {
        if (!isInteractionTouch || !isDraging)
            return;
        var delta = (pointerPos - previousPos) * LookScale;
        previousPos = pointerPos;
        rotate?.Invoke(delta.X, delta.Y);
    }

    /// <summary>Invokes the action once for each tap.</summary>
    public void IsTouch(Action<Ray>? action)
    {
        if (!isTouch)
            return;
        isTouch = false;
        action?.Invoke(GetInteractionRay(touchPos));
    }

    /// <summary>Invokes <paramref name="actionStart"/> every frame of a hold, and <paramref name="actionEnd"/> on release.</summary>
    public void IsPress(Action<Ray>? actionStart, Action<Ray>? actionEnd)
    {
        holdEndAction = actionEnd;
        if (isHolding)
            actionStart?.Invoke(GetInteractionRay(pointerPos));
    }

    public bool IsNoInput() => !isInteractionTouch;

    static Ray GetInteractionRay(Vector2 position)
    {
        if (Camera.Main is not { } camera)
            return default;
        return SettingsManager.CrosshairToggleCache ? camera.CenterRay : camera.ScreenPointToRay(position);
    }
}
