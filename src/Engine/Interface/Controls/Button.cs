namespace Tamberlyn.Engine;

public sealed class Button : Selectable, IPointerClick, ITyping
{
    static readonly List<Button> withShortcut = [];

    public UiEvent OnClick { get; } = new();

    /// <summary>A key that clicks the button while it is uncovered and no text field has focus, such as Enter to confirm. For Escape, use a <see cref="BackHandler"/>.</summary>
    public Key Shortcut { get; set; }

    /// <summary>Clicks the button as the player would. Does nothing unless it is active and interactable.</summary>
    public void Click()
    {
        if (!IsActiveAndEnabled || !IsInteractable)
            return;
        RaiseClicked();
        OnClick.Invoke();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Click();
    }

    public bool OnTyping(in TypingEvent typed)
    {
        if (typed.Key is not (Key.Enter or Key.PadEnter or Key.Space))
            return false;
        Click();
        return true;
    }

    internal static void PressShortcut(Key key)
    {
        for (var i = withShortcut.Count - 1; i >= 0; i--)
        {
            var button = withShortcut[i];
            if (button.Shortcut != key || !button.IsInteractable || !button.IsUncovered)
                continue;
            button.Click();
            return;
        }
    }

    protected override void OnEnable()
    {
        withShortcut.Add(this);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        withShortcut.Remove(this);
        base.OnDisable();
    }
}
