using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// What is typed goes to the object that has the keyboard. What it leaves walks through the controls (Tab and the arrows)
/// or presses a button by its shortcut.
/// </summary>
public static partial class EventSystem
{
    /// <summary>Handles one step of typing.</summary>
    public static void Type(in Typed typed)
    {
        if (Selected.OrNull()?.Get<ITyping>() is Component { IsActiveAndEnabled: true } and ITyping focused && Takes(focused, typed))
            return;
        if (typed.Key == Key.Tab)
            SelectNext(typed.IsShift ? -1 : 1);
        else if (!IsTyping && !SelectNeighbour(typed.Key) && typed.Key != Key.None)
            Button.PressShortcut(typed.Key);
    }

    /// <summary>A fault in it, such as in the filter of a text field, costs the one letter.</summary>
    static bool Takes(ITyping focused, in Typed typed)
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
        // While the mouse turns the camera the keys steer the player; only a text field may keep them.
        if (Input.CursorLock && !IsTyping)
            Select(null);
        var typing = Input.Typing;
        for (var i = 0; i < typing.Count; i++)
            Type(typing[i]);
    }

    /// <summary>The next control in the order in which they are drawn, from the front screen to the back.</summary>
    static void SelectNext(int step)
    {
        if (Input.CursorLock && !Selected.Exists())
            return;
        var controls = FindReachable();
        if (controls.Count == 0)
            return;
        var current = controls.FindIndex(static control => control.SceneObject == Selected);
        var next = current < 0 ? (step > 0 ? 0 : controls.Count - 1) : (current + step + controls.Count) % controls.Count;
        Select(controls[next].SceneObject);
    }

    /// <summary>The nearest control in the direction of an arrow, once the keyboard is on one.</summary>
    static bool SelectNeighbour(Key key)
    {
        var way = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            Key.Down => -Vector2.UnitY,
            _ => default,
        };
        if (way == default || Selected.OrNull()?.Get<Selectable>() is not { } current)
            return false;
        var from = current.Rect.ScreenCenter;
        var (best, shortest) = (default(Selectable), float.MaxValue);
        foreach (var control in FindReachable())
        {
            var distance = control.Rect.ScreenCenter - from;
            var ahead = Vector2.Dot(distance, way);
            // Things to the side count as farther, so that a column is walked down before the next one is entered.
            var length = ahead + 3 * (distance - ahead * way).Length();
            if (control == current || ahead < 1 || length >= shortest)
                continue;
            (best, shortest) = (control, length);
        }
        if (best is not null)
            Select(best.SceneObject);
        return true;
    }

    static List<Selectable> FindReachable()
    {
        var controls = new List<Selectable>();
        var canvases = Canvas.All;
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i] is { Overlay: true, IsRoot: true, TakesPointers: true })
                controls.AddRange(canvases[i].SceneObject.GetAllInChildren<Selectable>().Where(static control =>
                    control is { IsActiveAndEnabled: true, IsInteractable: true, TakesKeyboard: true } && control.IsInFront));
        return controls;
    }
}
