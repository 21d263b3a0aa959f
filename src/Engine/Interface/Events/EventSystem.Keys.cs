using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Keyboard events go to the focused object first. Unhandled ones move the focus (Tab and the arrow keys)
/// or trigger a button's shortcut; Escape goes to the frontmost <see cref="BackHandler"/>.
/// </summary>
public static partial class EventSystem
{
    /// <summary>Dispatches one keyboard event.</summary>
    public static void DispatchTyping(in TypingEvent typed)
    {
        if (Selected.OrNull()?.Get<ITyping>() is Component { IsActiveAndEnabled: true } and ITyping focused && TryHandle(focused, typed))
            return;
        if (typed.Key == Key.Escape && BackHandler.Dispatch())
            return;
        if (typed.Key == Key.Tab)
            SelectNext(typed.IsShift ? -1 : 1);
        else if (!IsTyping && !SelectNeighbor(typed.Key) && typed.Key != Key.None)
            Button.PressShortcut(typed.Key);
    }

    /// <summary>An exception in the handler, such as in a text field's filter, is logged and drops only this event.</summary>
    static bool TryHandle(ITyping focused, in TypingEvent typed)
    {
        try
        {
            return focused.OnTyping(typed);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return true;
        }
    }

    static void UpdateKeys()
    {
        WasTyping = IsTyping;
        // While the cursor is locked, the keys control the player; only a text field may keep focus.
        if (Input.CursorLock && !IsTyping)
            Select(null);
        var typing = Input.TypingEvents;
        for (var i = 0; i < typing.Count; i++)
        {
            // Ignore the repeat of a held key that would close one screen after another, or answer the question that it has just raised.
            var key = typing[i].Key;
            var actsOnce = key is Key.Escape || !IsTyping && key is Key.Enter or Key.PadEnter or Key.Space;
            if (!actsOnce || Input.KeyDown(key))
                DispatchTyping(typing[i]);
        }
    }

    /// <summary>Focuses the next or previous control in draw order, starting with the frontmost canvas.</summary>
    static void SelectNext(int step)
    {
        if (Input.CursorLock && !Selected.Exists())
            return;
        var controls = FindNavigableControls();
        if (controls.Count == 0)
            return;
        var current = controls.FindIndex(static control => control.SceneObject == Selected);
        var next = current < 0 ? (step > 0 ? 0 : controls.Count - 1) : (current + step + controls.Count) % controls.Count;
        Select(controls[next].SceneObject);
    }

    /// <summary>Moves the focus to the nearest control in an arrow key's direction. Returns false for other keys or if no control has focus.</summary>
    static bool SelectNeighbor(Key key)
    {
        var direction = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            Key.Down => -Vector2.UnitY,
            _ => default,
        };
        if (direction == default || Selected.OrNull()?.Get<Selectable>() is not { } current)
            return false;
        var from = current.Rect.ScreenCenter;
        var (best, bestScore) = (default(Selectable), float.MaxValue);
        foreach (var control in FindNavigableControls())
        {
            var offset = control.Rect.ScreenCenter - from;
            var ahead = Vector2.Dot(offset, direction);
            // Sideways distance is weighted more, so that navigation stays within a row or column.
            var score = ahead + 3 * (offset - ahead * direction).Length();
            if (control == current || ahead < 1 || score >= bestScore)
                continue;
            (best, bestScore) = (control, score);
        }
        if (best is not null)
            Select(best.SceneObject);
        return true;
    }

    static List<Selectable> FindNavigableControls()
    {
        var controls = new List<Selectable>();
        var canvases = Canvas.All;
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i] is { Overlay: true, IsRoot: true, AcceptsPointerInput: true })
                controls.AddRange(canvases[i].SceneObject.GetAllInChildren<Selectable>().Where(static control =>
                    control is { IsActiveAndEnabled: true, IsInteractable: true, IsNavigable: true } && control.IsUncovered));
        return controls;
    }
}
