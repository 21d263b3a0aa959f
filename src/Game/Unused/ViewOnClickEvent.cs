namespace Tamberlyn.Game;

/// <summary>Clicks a button as soon as the pointer goes down, without waiting for its release.</summary>
public sealed class ViewOnClickEvent : Component, IPointerDown
{
    public Button button = null!;

    public UiEvent OnClickEvent => button.OnClick;

    public void OnPointerDown(PointerEvent pointer) => OnClickEvent.Invoke();
}
