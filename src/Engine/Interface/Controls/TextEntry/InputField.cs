using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A line or a page of text that the player writes. What it holds is exactly what is shown.</summary>
public sealed partial class InputField : Selectable, IDrag, ITyping
{
    string text = "";
    string textAtFocus = "";

    /// <summary>Raised with each change, also those made by code.</summary>
    public UiEvent<string> OnValueChanged { get; } = new();

    /// <summary>The player pressed Enter. Comes before <see cref="OnEndEdit"/>.</summary>
    public UiEvent<string> OnSubmit { get; } = new();

    /// <summary>The keyboard was taken away, before anything learns of the click that took it.</summary>
    public UiEvent<string> OnEndEdit { get; } = new();

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value)
                return;
            SetWithoutNotice(value);
            OnValueChanged.Invoke(text);
        }
    }

    /// <summary>Shows the text; stands in a window with a <see cref="Mask"/>.</summary>
    public Text Label { get; set { field = value; Connect(); } } = null!;

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder { get; set { field = value; Show(); } }

    /// <summary>The most characters; 0 is no limit.</summary>
    public int CharacterLimit { get; set; }

    public bool MultiLine { get; set; }

    public bool ReadOnly { get; set; }

    /// <summary>Gets the text, the place and the typed character; answers the one to take, or '\0' for none.</summary>
    public Func<string, int, char, char>? CharacterFilter { get; set; }

    /// <summary>It has the keyboard.</summary>
    public bool IsFocused { get; private set; }

    public void SetWithoutNotice(string value)
    {
        text = value ?? "";
        caret = anchor = text.Length;
        Show();
    }

    /// <summary>Takes the keyboard, as a click would.</summary>
    public void Activate()
    {
        if (IsActiveAndEnabled && IsInteractable)
            EventSystem.Select(SceneObject);
    }

    public void Deactivate()
    {
        if (IsFocused)
            EventSystem.Select(null);
    }

    private protected override bool HasFocusRing => false;

    public override void OnFocus()
    {
        if (!IsInteractable)
            return;
        IsFocused = true;
        textAtFocus = text;
        (anchor, caret) = (0, text.Length);
        blinkStart = clock;
        base.OnFocus();
        Show();
        Input.StartText(CaretOnScreen());
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        if (!IsFocused)
            return;
        IsFocused = false;
        composition = "";
        Input.StopText();
        anchor = caret;
        Show();
        OnEndEdit.Invoke(text);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        // Events no longer reach a component that is switched off, so it tells itself.
        if (IsFocused)
        {
            EventSystem.Select(null);
            OnFocusLost();
        }
        base.OnDisable();
    }
}
