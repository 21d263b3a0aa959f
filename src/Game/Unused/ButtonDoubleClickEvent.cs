namespace Tamberlyn.Game;

/// <summary>Detects double clicks.</summary>
public sealed class ButtonDoubleClickEvent : Component, IPointerDown, IPointerUp
{
    /// <summary>Max seconds between the two presses.</summary>
    public float _clickDelay = 1;

    float _clickTime;
    int _clickCount;

    public UiEvent doubleClickEventDown { get; } = new();

    /// <summary>Raised at every release.</summary>
    public UiEvent doubleClickEventUp { get; } = new();

    public void OnPointerDown(PointerEvent pointer)
    {
        if (++_clickCount == 1)
            _clickTime = Time.Now;
        if (_clickCount >= 2 && Time.Now - _clickTime < _clickDelay)
        {
            _clickCount = 0;
            _clickTime = 0;
            doubleClickEventDown.Invoke();
        }
        if (_clickCount > 2 || Time.Now - _clickTime > _clickDelay)
            _clickCount = 0;
    }

    public void OnPointerUp(PointerEvent pointer) => doubleClickEventUp.Invoke();
}
