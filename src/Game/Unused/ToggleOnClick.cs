namespace Tamberlyn.Game;

/// <summary>Makes a click switch the toggle on, but never off.</summary>
public sealed class ToggleOnClick : Component, IPointerClick
{
    Toggle? _toggle;

    public UiEvent onClickEvent { get; } = new();

    public void OnPointerClick(PointerEvent pointer)
    {
        onClickEvent.Invoke();
        if (_toggle is not null)
            _toggle.IsOn = true;
    }

    protected override void OnCreate() => _toggle = Get<Toggle>();
}
