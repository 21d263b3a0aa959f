namespace Tamberlyn.Game;

/// <summary>
/// Multi-touch input for a camera that views a building: drag to rotate, pinch to zoom.
/// In-world players use <see cref="MobileInputV2"/>.
/// </summary>
public sealed partial class MobileInput
{
    const int NoTouchId = -1;
    const float LookScale = 0.1f;

    readonly List<Touch> touchList = [];

    /// <summary>The touch that interacts with the world, as opposed to the joystick.</summary>
    Touch? interaction;
    int _lastFingerId = NoTouchId;
    Vector2 _prevTouchPos;
    float _touchDistance;
    float _prevTouchDistance;
    float _nextZoomTime;
    bool _movedThisTurn;

    /// <summary>Whether a pinch gesture is in progress.</summary>
    public bool IsZooming => _touchDistance > 0 && _prevTouchDistance > 0 && !_movedThisTurn;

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

    static MobileInputView? Joystick => LocalPlayer.Instance?.playerInterface.mobileInput.OrNull()?.inputView;

    static bool IsOnJoystick(Touch touch) => Joystick is { SceneObject.Transform: RectTransform area } && area.Contains(touch.Position);
}
