/*
 * Keeps a list of captions and the index of the chosen one, and opens a popup to change it. A
 * click or Enter, Keypad Enter or Space goes through Open, which has DropdownList build the popup
 * and keeps its root in list. Clicking an entry there calls Close and then sets Value. Changes to
 * the index by Value or SetSilently meet in Set, which clamps it, refreshes the label and decides
 * whether listeners hear of it.
 */
namespace Tamberlyn.Engine;

/// <summary>Selects one of several options from a popup list.</summary>
public sealed class Dropdown : Selectable, IPointerClick, ITyping
{
    readonly List<string> options = [];
    int value;
    SceneObject? list;

    public UiEvent<int> OnValueChanged { get; } = new();

    public IReadOnlyList<string> Options => options;

    /// <summary>Index of the selected option.</summary>
    public int Value { get => value; set => Set(value, notify: true); }

    /// <summary>Shows the selected option.</summary>
    public Text? Label { get; set { field = value; RefreshLabel(); } }

    public bool IsOpen => list.Exists();

    public void SetOptions(IEnumerable<string> captions)
    {
        options.Clear();
        options.AddRange(captions);
        // Keeps the old index where it still fits: index 4 becomes 2 when three options remain,
        // and 0 when there are none. OnValueChanged isn't raised, even if the index moves.
        value = Math.Clamp(value, 0, Math.Max(options.Count - 1, 0));
        RefreshLabel();
    }

    public void SetSilently(int newValue) => Set(newValue, notify: false);

    public void RefreshLabel()
    {
        if (Label.Exists())
            Label.Value = options.Count > 0 ? options[value] : "";
    }

    public void Open()
    {
        if (IsOpen || options.Count == 0 || !IsInteractable || Rect.Canvas is not { } canvas)
            return;
        RaiseClicked();
        list = DropdownList.Build(this, canvas);
    }

    public void Close()
    {
        // The focus has to move before the list is destroyed, while the focused object can still
        // be found inside it. Focus that is elsewhere stays there.
        if (!list.Exists())
            return;
        // Return keyboard focus from the list to the dropdown.
        if (EventSystem.Selected.OrNull()?.Transform.IsSelfOrDescendantOf(list.Transform) == true)
            EventSystem.Select(SceneObject);
        EngineObject.Destroy(list);
        list = null;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Open();
    }

    public bool OnTyping(in TypingEvent typed)
    {
        switch (typed.Key)
        {
            // Stepping past either end is harmless, because Set clamps: Left at index 0 asks for
            // -1, gets 0 and raises no event.
            case Key.Left or Key.Right when IsInteractable:
                Value += typed.Key == Key.Left ? -1 : 1;
                return true;
            case Key.Enter or Key.PadEnter or Key.Space:
                Open();
                // Open may have refused, for example without options, so the list is checked
                // before an entry gets the focus.
                if (list.Exists())
                    EventSystem.Select(DropdownList.FindSelectedEntry(list, value));
                return true;
            default:
                return false;
        }
    }

    protected override void OnDisable()
    {
        // The popup hangs under the canvas and not under this object, so it has to be closed
        // explicitly.
        Close();
        base.OnDisable();
    }

    void Set(int newValue, bool notify)
    {
        newValue = Math.Clamp(newValue, 0, Math.Max(options.Count - 1, 0));
        var isNew = newValue != value;
        value = newValue;
        RefreshLabel();
        if (isNew && notify)
            OnValueChanged.Invoke(value);
    }
}
