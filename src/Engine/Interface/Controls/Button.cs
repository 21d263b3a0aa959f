namespace Tamberlyn.Engine;

public sealed class Button : Clickable
{
    static readonly List<Button> withShortcut = [];

    public UiEvent OnClick { get; } = new();

    /// <summary>A key that clicks the button while it is uncovered and no text field has focus, such as Enter to confirm. For Escape, use a <see cref="BackHandler"/>.</summary>
    public Key Shortcut { get; set; }

    public override void Click()
    {
        if (!IsActiveAndEnabled || !IsInteractable)
            return;
        RaiseClicked();
        OnClick.Invoke();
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
