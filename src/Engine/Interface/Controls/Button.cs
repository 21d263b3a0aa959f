namespace Tamberlyn.Engine;

/// <summary>Does something when it is clicked.</summary>
public sealed class Button : Selectable, IPointerClick, ITyping
{
    static readonly List<Button> withShortcut = [];

    public UiEvent OnClick { get; } = new();

    /// <summary>A key that clicks the button while it is in front and nobody types: Enter for the answer that a dialog suggests, Escape to close.</summary>
    public Key Shortcut { get; set; }

    /// <summary>The same as a click of the player; nothing while the button is locked.</summary>
    public void Click()
    {
        if (IsActiveAndEnabled && IsInteractable)
            OnClick.Invoke();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Click();
    }

    public bool OnTyping(in Typed typed)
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
            if (button.Shortcut != key || !button.IsInteractable || !button.IsInFront)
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
