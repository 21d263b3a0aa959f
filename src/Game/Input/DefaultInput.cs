namespace Tamberlyn.Game;

/// <summary>
/// Reads keyboard and mouse for the local player. Each request calls its handler when there is something to tell; the touch controls
/// answer the same requests. Clicks and holds need one call in every frame.
/// </summary>
public sealed class DefaultInput
{
    /// <summary>The longest press that is a click, where one button clicks and holds.</summary>
    const float clickDelay = 0.3f;

    /// <summary>After this time the press is a hold.</summary>
    const float pressDelay = 0.3f;

    /// <summary>A mouse that goes this far before, in pixels, means something else.</summary>
    const float maxHoldMoveChangeAsPressed = 50;

    readonly Keys keys = Keys.Instance;
    readonly bool isOneButton = Keys.Instance.hit.SharesWith(Keys.Instance.use);
    bool isClick;
    float clickTime;
    bool isPressed;
    bool isHold;
    float pressTime;
    Vector2 beginHoldPos;

    public void UpdateMovement(Action<float, float>? move) => move?.Invoke(keys.Movement.X, keys.Movement.Y);

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    /// <summary>Tells how the mouse was moved in this frame.</summary>
    public void UpdateRotation(Action<float, float>? turn) => turn?.Invoke(Input.Axis("Mouse X"), Input.Axis("Mouse Y"));

    public void Jump(Action? jump)
    {
        if (keys.jump.IsHeld)
            jump?.Invoke();
    }

    /// <summary>The player uses what is aimed at: at once with a button of its own, after a short press with the one that also hits.</summary>
    public void IsLeftMouseClick(Action<Ray>? click)
    {
        if (!isOneButton)
        {
            if (keys.use.IsDown && !InterfaceUtil.IsPointerOverUIObject())
                TryPressAction(click);
            return;
        }
        if (keys.hit.IsDown)
            (isClick, clickTime) = (true, Time.Now);
        if (!isClick || !keys.hit.IsUp)
            return;
        isClick = false;
        if (Time.Now - clickTime < clickDelay && !InterfaceUtil.IsPointerOverUIObject())
            TryPressAction(click);
    }

    /// <summary>The player hits what is aimed at: the action comes in every frame of a hold, its end once.</summary>
    public void IsLeftMouseHold(Action<Ray>? action, Action<Ray>? actionEnd)
    {
        if (keys.hit.IsDown)
        {
            (isPressed, isHold) = (true, false);
            beginHoldPos = Input.MousePosition;
            pressTime = Time.Now + (isOneButton ? pressDelay : 0);
        }
        if (keys.hit.IsUp || isPressed && !keys.hit.IsHeld)
        {
            if (isHold)
                TryPressAction(actionEnd);
            isPressed = isHold = false;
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

    public void IsMiddleMouseDown(Action<Ray>? click)
    {
        if (keys.pick.IsDown && !InterfaceUtil.IsPointerOverUIObject())
            TryPressAction(click);
    }

    /// <summary>Calls the action with the ray that the player aims along.</summary>
    public void TryPressAction(Action<Ray>? action)
    {
        if (Camera.Main is { } camera)
            action?.Invoke(GetAim(camera));
    }

    /// <summary>No button of the mouse does anything in this frame.</summary>
    public bool IsNoInput()
    {
        for (var button = 0; button < 3; button++)
            if (Input.GetMouse(button) || Input.MouseUp(button))
                return false;
        return true;
    }

    /// <summary>Without a cursor one aims with the middle of the picture.</summary>
    static Ray GetAim(Camera camera) =>
        Input.CursorLock || SettingsManager.CrosshairToggleCache ? camera.ViewportRay(new Vector2(0.5f)) : camera.ScreenRay(Input.MousePosition);
}
