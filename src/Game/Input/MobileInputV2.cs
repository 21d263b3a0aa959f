namespace Tamberlyn.Game;

/// <summary>
/// Reads the finger on the large area behind the on-screen controls: it taps, it holds still, or it drags the view around.
/// The answers come through the same requests as those of <see cref="DefaultInput"/>.
/// </summary>
public sealed class MobileInputV2 : Component, IPointerDown, IPointerUp
{
    /// <summary>Parts of an axis for a pixel of a drag.</summary>
    const float TurnScale = 4f / 60;
    const int NoFinger = -1;

    /// <summary>The screen that the thresholds below are made for.</summary>
    public Vector2 referenceResolution = new(1280, 720);

    /// <summary>A finger that rests so long, in seconds, holds.</summary>
    public float holdStartTime = 0.25f;

    /// <summary>A finger that moves farther, in pixels, drags.</summary>
    public float holdThresholdBase = 3;

    /// <summary>A finger that leaves within this time taps.</summary>
    public float normalTouchMaxTime = 0.25f;

    /// <summary>Where the player steers.</summary>
    public MobileInputView? inputView;

    int controllFingerId = NoFinger;
    Vector2 startPos;
    Vector2 pointerPos;
    Vector2 previousPos;
    float pressedTime;
    bool isHolding;
    bool isDraging;
    bool isTouch;
    Vector2 touchPos;
    Action<Ray>? holdEndAction;

    /// <summary>A finger is on the area.</summary>
    public bool isInteractionTouch => controllFingerId != NoFinger;

    /// <summary>The way, in pixels, from which on a finger drags on this screen.</summary>
    public float HoldThreshold => holdThresholdBase * new Vector2(Screen.Width, Screen.Height).Length() / referenceResolution.Length();

    /// <summary>Forgets the finger, as when a menu opens.</summary>
    public void ForceResetState()
    {
        controllFingerId = NoFinger;
        isTouch = isHolding = isDraging = false;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (isInteractionTouch)
            return;
        controllFingerId = pointer.PointerId;
        startPos = pointerPos = previousPos = pointer.Position;
        pressedTime = 0;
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
        controllFingerId = NoFinger;
        isHolding = false;
    }

    /// <summary>Follows the finger; the first call of every frame.</summary>
    public void UpdateMobileInputState()
    {
        if (!isInteractionTouch)
            return;
        foreach (var touch in Input.Touches)
            if (touch.Id == controllFingerId)
                pointerPos = touch.Position;
        isDraging |= Vector2.Distance(pointerPos, startPos) > HoldThreshold;
        pressedTime += Time.UnscaledDelta;
        isHolding |= !isDraging && pressedTime >= holdStartTime;
    }

    public void UpdateMovement(Action<float, float>? move) => move?.Invoke(inputView?.horizontal ?? 0, inputView?.vertical ?? 0);

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    public void UpdateRotation(Action<float, float>? turn)
    {
        if (!isInteractionTouch || !isDraging)
            return;
        var way = (pointerPos - previousPos) * TurnScale;
        previousPos = pointerPos;
        turn?.Invoke(way.X, way.Y);
    }

    /// <summary>Tells once of each tap.</summary>
    public void IsTouch(Action<Ray>? action)
    {
        if (!isTouch)
            return;
        isTouch = false;
        action?.Invoke(GetInteractionRay(touchPos));
    }

    /// <summary>Tells in every frame of a hold, and of its end.</summary>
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
        return SettingsManager.CrosshairToggleCache ? camera.ViewportRay(new Vector2(0.5f)) : camera.ScreenRay(position);
    }
}
