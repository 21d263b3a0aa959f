namespace Tamberlyn.Game;

/// <summary>
/// Keyboard and mouse input for the local player. Each method polls one kind of input and invokes its callback if there is any;
/// the touch controls follow the same pattern. Clicks and holds must be polled every frame.
/// </summary>
public sealed class DefaultInput
{
    /// <summary>Max duration of a click, in seconds, where a click and a hold of the same button differ.</summary>
    const float clickDelay = 0.3f;

    /// <summary>Seconds after which a press becomes a hold.</summary>
    const float pressDelay = 0.3f;

    /// <summary>Moving the mouse farther than this, in pixels, cancels a press before it becomes a hold.</summary>
    const float maxHoldMoveChangeAsPressed = 50;

    readonly Keys keys = Keys.Instance;
    bool isClick;
    float clickTime;
    bool isPressed;
    bool isHold;
    float pressTime;
    Vector2 beginHoldPos;
    bool isUseHeld;
    float useHoldTime;

    /// <summary>One button does both: a click uses and a hold hits.</summary>
    public bool IsUseAndHitShared { get; } = Keys.Instance.hit.Overlaps(Keys.Instance.use);

    /// <summary>
    /// Whether the press of an earlier frame has ended. Tested before a new press is read, so that a press and its release in one frame,
    /// which a stutter makes likely, still act once.
    /// </summary>
    bool IsHitReleased => keys.hit.IsUp || !keys.hit.IsHeld;

    public void UpdateMovement(Action<float, float>? move) => move?.Invoke(keys.Movement.X, keys.Movement.Y);

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    /// <summary>Reports this frame's mouse movement.</summary>
    public void UpdateRotation(Action<float, float>? rotate) => rotate?.Invoke(Input.Axis("Mouse X"), Input.Axis("Mouse Y"));

    public void Jump(Action? jump)
    {
        if (keys.jump.IsHeld)
            jump?.Invoke();
    }

    /// <summary>Polls the use action. It fires on press, or on a short click's release if use and hit share a button.</summary>
    public void IsLeftMouseClick(Action<Ray>? click)
    {
        if (!IsUseAndHitShared)
        {
            if (keys.use.IsDown && !InterfaceUtil.IsPointerOverUIObject())
                TryPressAction(click);
            return;
        }
        IsHitClick(click);
    }

    /// <summary>Polls short presses of the hit button. They fire on release.</summary>
    public void IsHitClick(Action<Ray>? click)
    {
        if (isClick && IsHitReleased)
        {
            isClick = false;
            // Without a release in this frame, it came with the press: a click, however long that frame took.
            if ((!keys.hit.IsUp || Time.Now - clickTime < clickDelay) && !InterfaceUtil.IsPointerOverUIObject())
                TryPressAction(click);
        }
        if (keys.hit.IsDown)
            (isClick, clickTime) = (true, Time.Now);
    }

    /// <summary>Polls the hit action: invokes <paramref name="action"/> every frame while held, and <paramref name="actionEnd"/> once on release.</summary>
    /// <param name="isClickSeparate">A short press does something else, so the hold starts only after it.</param>
    public void IsLeftMouseHold(Action<Ray>? action, Action<Ray>? actionEnd, bool isClickSeparate)
    {
        if (isPressed && IsHitReleased)
        {
            if (isHold)
                TryPressAction(actionEnd);
            isPressed = isHold = false;
        }
        if (keys.hit.IsDown)
        {
            (isPressed, isHold) = (true, false);
            beginHoldPos = Input.MousePosition;
            pressTime = Time.Now + (isClickSeparate ? pressDelay : 0);
        }
        if (!isPressed)
            return;
        if (!isHold && Vector2.Distance(Input.MousePosition, beginHoldPos) > maxHoldMoveChangeAsPressed)
        {
            isPressed = false;
            return;
        }
        isHold |= Time.Now >= pressTime;
        if (isHold && !InterfaceUtil.IsPointerOverUIObject())
            TryPressAction(action);
    }

    /// <summary>Polls a use button of its own: invokes <paramref name="action"/> every frame while held, and <paramref name="actionEnd"/> once on release.</summary>
    /// <inheritdoc cref="IsLeftMouseHold"/>
    public void IsUseHold(Action<Ray>? action, Action<Ray>? actionEnd, bool isClickSeparate)
    {
        if (keys.use.IsDown && !IsUseAndHitShared)
            (isUseHeld, useHoldTime) = (true, Time.Now + (isClickSeparate ? pressDelay : 0));
        if (!isUseHeld)
            return;
        isUseHeld = keys.use.IsHeld;
        if (!isUseHeld || Time.Now >= useHoldTime)
            TryPressAction(isUseHeld ? action : actionEnd);
    }

    public void IsMiddleMouseDown(Action<Ray>? click)
    {
        if (keys.pick.IsDown && !InterfaceUtil.IsPointerOverUIObject())
            TryPressAction(click);
    }

    /// <summary>Invokes the action with the aim ray.</summary>
    public void TryPressAction(Action<Ray>? action)
    {
        if (Camera.Main is { } camera)
            action?.Invoke(GetAimRay(camera));
    }

    /// <summary>Whether no mouse button is held or released in this frame, and no key that hits or uses is held.</summary>
    public bool IsNoInput()
    {
        for (var button = 0; button < 3; button++)
            if (Input.GetMouse(button) || Input.MouseUp(button))
                return false;
        return !keys.hit.IsHeld && !keys.use.IsHeld;
    }

    /// <summary>Aims through the screen center if the cursor is locked or the crosshair is on, otherwise through the cursor.</summary>
    static Ray GetAimRay(Camera camera) =>
        Input.CursorLock || SettingsManager.CrosshairToggleCache ? camera.CenterRay : camera.ScreenPointToRay(Input.MousePosition);
}
