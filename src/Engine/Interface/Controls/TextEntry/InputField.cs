using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An editable single-line or multi-line text field. The text is displayed as is, without parsing tags.</summary>
public sealed partial class InputField : Selectable, IDrag, ITyping
{
    string text = "";
    string textAtFocus = "";

    /// <summary>Raised on every change, including changes made by code.</summary>
    public UiEvent<string> OnValueChanged { get; } = new();

    /// <summary>Raised when the player presses Enter, before <see cref="OnEndEdit"/>.</summary>
    public UiEvent<string> OnSubmit { get; } = new();

    /// <summary>Raised when the field loses focus. If a click caused that, it is raised before the click's handlers run.</summary>
    public UiEvent<string> OnEndEdit { get; } = new();

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value)
                return;
            SetSilently(value);
            OnValueChanged.Invoke(text);
        }
    }

    /// <summary>Displays the text. Its parent is the viewport and has a <see cref="Mask"/>.</summary>
    public Text Label { get; set { field = value; AttachLabel(); } } = null!;

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder { get; set { field = value; UpdateDisplay(); } }

    /// <summary>Max number of characters; 0 means no limit.</summary>
    public int CharacterLimit { get; set; }

    public bool MultiLine { get; set; }

    public bool ReadOnly { get; set; }

    /// <summary>The click that gives the field focus selects the whole text, so that typing replaces it. For names and numbers.</summary>
    public bool SelectsAllOnClick { get; set; }

    /// <summary>Receives a typed or pasted character; returns the character to insert, or '\0' to reject it.</summary>
    public Func<char, char>? CharacterFilter { get; set; }

    public bool IsFocused { get; private set; }

    public void SetSilently(string value)
    {
        text = value ?? "";
        caret = anchor = text.Length;
        UpdateDisplay();
    }

    /// <summary>Gives the field keyboard focus, as a click would.</summary>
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
        UpdateDisplay();
        Input.StartTextInput(CaretOnScreen());
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        if (!IsFocused)
            return;
        IsFocused = false;
        composition = "";
        Input.StopTextInput();
        anchor = caret;
        UpdateDisplay();
        OnEndEdit.Invoke(text);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateDisplay();
    }

    protected override void OnDisable()
    {
        // A disabled component receives no events, so OnFocusLost is called directly.
        if (IsFocused)
        {
            EventSystem.Select(null);
            OnFocusLost();
        }
        base.OnDisable();
    }
}
