using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Dispatches pointer and keyboard events to the UI and tracks keyboard focus.</summary>
public static partial class EventSystem
{
    static readonly List<Graphic> hits = [];

    /// <summary>Distance in pixels that a pressed pointer must move to start a drag.</summary>
    public static float DragThreshold { get; set; } = 10;

    /// <summary>The object that has keyboard focus, or null.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>True while a text field has focus.</summary>
    public static bool IsTyping => Selected.OrNull()?.Get<InputField>() is { IsFocused: true };

    /// <summary>True if a text field had focus when this frame's keys arrived. They belong to it, even if one of them ended the typing.</summary>
    public static bool WasTyping { get; private set; }

    /// <summary>All raycast targets under a screen point, front first.</summary>
    public static List<Graphic> RaycastAll(Vector2 point)
    {
        Raycast(point);
        return [.. hits];
    }

    /// <summary>Moves keyboard focus to an object. The previous one loses focus first, so that it can commit its value.</summary>
    public static void Select(SceneObject? target)
    {
        if (EngineObject.AreSame(Selected, target))
            return;
        var previous = Selected;
        Selected = null;
        Send<IFocus>(previous, static focus => focus.OnFocusLost());
        // An OnFocusLost handler may have focused another object.
        if (Selected.Exists() || !target.Exists())
            return;
        Selected = target;
        Send<IFocus>(target, static focus => focus.OnFocus());
    }

    /// <summary>Dispatches this frame's input.</summary>
    internal static void Update()
    {
        clock += Time.UnscaledDelta;
        if (Selected is not null and not { IsDestroyed: false, ActiveInHierarchy: true })
            Select(null);
        UpdateMouse();
        UpdateTouches();
        UpdateKeys();
    }

    internal static void Reset()
    {
        Selected = null;
        WasTyping = false;
        pointers.Clear();
        hits.Clear();
        DragThreshold = 10;
    }

    /// <summary>Fills <see cref="hits"/>, front first.</summary>
    static void Raycast(Vector2 point)
    {
        hits.Clear();
        var canvases = Canvas.All;
        for (var i = 0; i < canvases.Count; i++)
            if (canvases[i].AcceptsPointerInput && canvases[i].IsRoot)
                Raycast(canvases[i].Rect, point, isRaycastable: true);
        hits.Reverse();
    }

    static void Raycast(RectTransform rect, Vector2 point, bool isRaycastable)
    {
        if (!rect.SceneObject.ActiveSelf || rect.SceneObject.IsDestroyQueued)
            return;
        if (rect.Group is { } group)
            isRaycastable = (isRaycastable || group.IgnoresParents) && group.IsRaycastable;
        if (isRaycastable && rect.Graphic is { RaycastTarget: true } graphic && rect.Contains(point))
            hits.Add(graphic);
        if (rect.Mask is not null && !rect.Contains(point))
            return;
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Raycast(child, point, isRaycastable);
    }

    /// <summary>Calls all active handlers on one object. An exception in one is logged and doesn't stop the others.</summary>
    static bool Send<T>(SceneObject? target, Action<T> call) where T : class => Send(target, static (T handler, Action<T> call) => call(handler), call);

    static bool Send<T, TArgument>(SceneObject? target, Action<T, TArgument> call, TArgument argument) where T : class
    {
        if (!target.Exists())
            return false;
        var handled = false;
        for (var i = 0; i < target.Components.Count; i++)
        {
            if (target.Components[i] is not T handler || !target.Components[i].IsActiveAndEnabled)
                continue;
            handled = true;
            try
            {
                call(handler, argument);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
            if (target.IsDestroyed)
                break;
        }
        return handled;
    }

    /// <summary>The object itself or its nearest ancestor that has an active handler of this type.</summary>
    static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var ancestor = from.OrNull()?.Transform; ancestor is not null; ancestor = ancestor.Parent)
        {
            var components = ancestor.SceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is T && components[i].IsActiveAndEnabled)
                    return ancestor.SceneObject;
        }
        return null;
    }
}
