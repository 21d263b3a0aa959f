namespace Tamberlyn.Game;

public sealed partial class MobileInput
{
    /// <summary>Max duration of a tap, in seconds.</summary>
    const float _touchSettingsTime = 0.17f;

    /// <summary>Seconds until a stationary touch becomes a long press.</summary>
    const float _pressedDelay = 0.3f;

    /// <summary>The smallest pinch change that zooms, in pixels, and the cooldown between zoom steps, in seconds.</summary>
    const float _minZoomDelta = 10;

    const float _zoomCd = 0.1f;

    Vector2 beginPos;

    float beginTime;

    bool _isPressed;

    /// <summary>How far a finger may move during a tap or long press, in pixels.</summary>
    static float TouchSlop => Math.Max(Screen.Width, Screen.Height) * 0.01f;

    public void UpdateMovement(Action<float, float>? move)
    {
        var joystick = Joystick;
        _movedThisTurn = joystick is { horizontal: not 0 } or { vertical: not 0 };
        move?.Invoke(joystick?.horizontal ?? 0, joystick?.vertical ?? 0);
    }

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    /// <summary>Invokes the action on a tap.</summary>
    public void IsTouch(Action<Ray>? action)
    {
        if (interaction is not { } touch || InterfaceUtil.IsTouchOverUIObjectLobby(touch))
            return;
        Begin(touch);
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled && Time.Now - beginTime < _touchSettingsTime && Vector2.Distance(touch.Position, beginPos) < TouchSlop)
            InvokeWithAimRay(touch, action);
    }

    /// <summary>Invokes <paramref name="action"/> every frame of a long press, and <paramref name="pressEnd"/> on release.</summary>
    public void IsPress(Action<Ray>? action, Action<Ray>? pressEnd)
    {
        if (interaction is not { } touch)
            return;
        Begin(touch);
        var isEnd = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled;
        if (!isEnd && !_isPressed)
            _isPressed = Time.Now - beginTime > _pressedDelay && Vector2.Distance(touch.Position, beginPos) < TouchSlop;
        if (!_isPressed)
            return;
        InvokeWithAimRay(touch, isEnd ? pressEnd : action);
        _isPressed = !isEnd;
    }

    /// <summary>Invokes a zoom callback when the pinch distance changes.</summary>
    public void UpdateZoom(Action? zoomIn, Action? zoomOut)
    {
        var change = _touchDistance - _prevTouchDistance;
        if (!IsZooming || Time.Now < _nextZoomTime || MathF.Abs(change) <= _minZoomDelta)
            return;
        (change < 0 ? zoomIn : zoomOut)?.Invoke();
        _nextZoomTime = Time.Now + _zoomCd;
    }

    public bool IsNoInput() => interaction is not { } touch || InterfaceUtil.IsTouchOverUIObjectLobby(touch);

    void Begin(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
            (beginTime, beginPos, _isPressed) = (Time.Now, touch.Position, false);
    }

    static void InvokeWithAimRay(Touch touch, Action<Ray>? action)
    {
        if (Camera.Main is { } camera)
            action?.Invoke(SettingsManager.CrosshairToggleCache ? camera.CenterRay : camera.ScreenPointToRay(touch.Position));
    }
}
