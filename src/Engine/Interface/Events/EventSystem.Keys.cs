namespace Tamberlyn.Engine;

/// <summary>What is typed goes to the object that has the keyboard; what it leaves moves the focus or presses a button.</summary>
public static partial class EventSystem
{
    /// <summary>Handles one step of typing.</summary>
    public static void Type(in Typed typed)
    {
        var step = typed;
        if (Selected.OrNull()?.Get<ITyping>() is Component { IsActiveAndEnabled: true } and ITyping focused && focused.OnTyping(step))
            return;
        if (typed.Key == Key.Tab && Selected.Exists())
            SelectNext(typed.IsShift ? -1 : 1);
        else if (typed.Key != Key.None && !IsTyping)
            Button.PressShortcut(typed.Key);
    }

    static void UpdateKeys()
    {
        var typing = Input.Typing;
        for (var i = 0; i < typing.Count; i++)
            Type(typing[i]);
    }

    /// <summary>The next control of the same canvas that takes the keyboard, in the order in which they are drawn.</summary>
    static void SelectNext(int step)
    {
        if ((Selected!.Transform as RectTransform)?.Canvas is not { } canvas)
            return;
        var controls = canvas.SceneObject.GetAllInChildren<IFocus>()
            .OfType<Selectable>().Where(static control => control.IsInteractable && control.IsActiveAndEnabled).Select(static control => control.SceneObject).ToList();
        if (controls.Count > 0)
            Select(controls[(controls.IndexOf(Selected) + step + controls.Count) % controls.Count]);
    }
}
