namespace Tamberlyn.Game;

/// <summary>
/// Multi-touch input for a camera that views a building: drag to rotate, pinch to zoom.
/// In-world players use <see cref="MobileInputV2"/>.
/// </summary>
public sealed class MobileInput
{
    const int NoTouchId = -1;
    const float LookScale = 0.1f;

    /// <summary>Max duration of a tap, in seconds.</summary>
    const float _touchSettingsTime = 0.17f;

    /// <summary>Seconds until a stationary touch becomes a long press.</summary>
    const float _pressedDelay = 0.3f;

    /// <summary>The smallest pinch change that zooms, in pixels, and the cooldown between zoom steps, in seconds.</summary>
    const float _minZoomDelta = 10;
    const float _zoomCd = 0.1f;

    readonly List<Touch> touchList = [];

    /// <summary>The touch that interacts with the world, as opposed to the joystick.</summary>
    Touch? interaction;
    int _lastFingerId = NoTouchId;
    Vector2 _prevTouchPos;
    Vector2 beginPos;
    float beginTime;
    bool _isPressed;
    float _touchDistance;
    float _prevTouchDistance;
    float _nextZoomTime;
    bool _movedThisTurn;

    /// <summary>Whether a pinch gesture is in progress.</summary>
    public bool IsZooming => _touchDistance > 0 && _prevTouchDistance > 0 && !_movedThisTurn;

    /// <summary>How far a finger may move during a tap or long press, in pixels.</summary>
    static float TouchSlop => Math.Max(Screen.Width, Screen.Height) * 0.01f;

    public void Init()
    {
        _touchDistance = _prevTouchDistance = 0;
        _movedThisTurn = false;
        _nextZoomTime = Time.Now;
    }

    /// <summary>Reads this frame's touches. Call it first in every frame.</summary>
    public void UpdateMobileInputState()
    {
        touchList.Clear();
        touchList.AddRange(Input.Touches);
        touchList.Sort(static (a, b) => a.Id.CompareTo(b.Id));
        var isPinch = touchList.Count == 2 && !touchList.Exists(InterfaceUtil.IsTouchOverUIObjectLobby);
        _prevTouchDistance = isPinch ? _touchDistance : 0;
        _touchDistance = isPinch ? Vector2.Distance(touchList[0].Position, touchList[1].Position) : 0;
        interaction = touchList.FindLastIndex(static touch => !IsOnJoystick(touch)) is >= 0 and var index ? touchList[index] : null;
    }

    public void UpdateMovement(Action<float, float>? move)
    {
        var joystick = Joystick;
        _movedThisTurn = joystick is { horizontal: not 0 } or { vertical: not 0 };
        move?.Invoke(joystick?.horizontal ?? 0, joystick?.vertical ?? 0);
    }

    public void ResetMovement(Action<float, float>? move) => move?.Invoke(0, 0);

    /// <summary>Reports the drag of the touch that began outside the UI.</summary>
    public void UpdateRotation(Action<float, float>? rotate)
    {
        if (IsZooming)
        {
            rotate?.Invoke(0, 0);
            return;
        }
        foreach (var touch in touchList)
        {
            if (touch.Phase == TouchPhase.Began && _lastFingerId == NoTouchId && !InterfaceUtil.IsTouchOverUIObjectLobby(touch))
                (_lastFingerId, _prevTouchPos) = (touch.Id, touch.Position);
            if (touch.Id != _lastFingerId)
                continue;
            var delta = (touch.Position - _prevTouchPos) * LookScale;
            _prevTouchPos = touch.Position;
            if (touch.Phase is TouchPhase.Moved or TouchPhase.Stationary)
                rotate?.Invoke(delta.X, delta.Y);
        }
        if (!touchList.Exists(touch => touch.Id == _lastFingerId && touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled)))
            _lastFingerId = NoTouchId;
    }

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

    static MobileInputView? Joystick => LocalPlayer.Instance?.playerInterface.OrNull()?.mobileInput.OrNull()?.inputView;

    void Begin(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
            (beginTime, beginPos, _isPressed) = (Time.Now, touch.Position, false);
    }

    static bool IsOnJoystick(Touch touch) => Joystick is { SceneObject.Transform: RectTransform area } && area.Contains(touch.Position);

    static void InvokeWithAimRay(Touch touch, Action<Ray>? action)
    {
        if (Camera.Main is { } camera)
            action?.Invoke(SettingsManager.CrosshairToggleCache ? camera.CenterRay : camera.ScreenPointToRay(touch.Position));
    }
}
