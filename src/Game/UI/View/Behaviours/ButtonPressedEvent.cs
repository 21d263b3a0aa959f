namespace Tamberlyn.Game;

/// <summary>A button that counts as pressed while the pointer is over it, such as the on-screen movement buttons.</summary>
public sealed class ButtonPressedEvent : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public Image? imageButton;
    public Sprite? normalSprite;
    public Sprite? pressedSprite;

    bool _pressed;

    public UiEvent downEvent { get; } = new();
    public UiEvent upEvent { get; } = new();

    /// <summary>Raised in every frame while it is held.</summary>
    public UiEvent pressedEvent { get; } = new();
    public UiEvent enterEvent { get; } = new();
    public UiEvent exitEvent { get; } = new();

    /// <summary>Releases the button regardless of the pointer.</summary>
    public void Up()
    {
        if (_pressed)
            upEvent.Invoke();
        _pressed = false;
        ShowSprite(normalSprite);
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        _pressed = true;
        enterEvent.Invoke();
        ShowSprite(pressedSprite);
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        _pressed = false;
        exitEvent.Invoke();
        ShowSprite(normalSprite);
    }

    public void OnPointerDown(PointerEvent pointer) => downEvent.Invoke();

    public void OnPointerUp(PointerEvent pointer) => upEvent.Invoke();

    protected override void OnFrame()
    {
        if (_pressed)
            pressedEvent.Invoke();
    }

    protected override void OnDisable()
    {
        _pressed = false;
        upEvent.Invoke();
    }

    void ShowSprite(Sprite? sprite)
    {
        if (imageButton.Exists() && sprite is not null)
            imageButton.Sprite = sprite;
    }
}
