using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Finds what lies under the pointers and tells it; keeps which object has the keyboard.</summary>
public static partial class EventSystem
{
    static readonly List<Graphic> hits = [];

    /// <summary>Pixels that a pressed pointer may move before it drags.</summary>
    public static float DragThreshold { get; set; } = 10;

    /// <summary>The object that has the keyboard, or null.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>The keyboard writes text at the moment.</summary>
    public static bool IsTyping => Selected.OrNull()?.Get<InputField>() is { IsFocused: true };

    /// <summary>All elements under a point of the screen that catch rays, front first.</summary>
    public static List<Graphic> RaycastAll(Vector2 point)
    {
        Raycast(point);
        return [.. hits];
    }

    /// <summary>Gives the keyboard to an object. The one that had it is told first, so that its value is final.</summary>
    public static void Select(SceneObject? target)
    {
        if (EngineObject.Same(Selected, target))
            return;
        var previous = Selected;
        Selected = null;
        Tell<IFocus>(previous, static focus => focus.OnFocusLost());
        // A listener of the one that lost it may have chosen another.
        if (Selected.Exists() || !target.Exists())
            return;
        Selected = target;
        Tell<IFocus>(target, static focus => focus.OnFocus());
    }

    /// <summary>Reads the input of this frame.</summary>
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
            if (canvases[i].TakesPointers && canvases[i].IsRoot)
                Raycast(canvases[i].Rect, point, takesRays: true);
        hits.Reverse();
    }

    static void Raycast(RectTransform rect, Vector2 point, bool takesRays)
    {
        if (!rect.SceneObject.ActiveSelf || rect.SceneObject.IsLeaving)
            return;
        if (rect.Group is { } group)
            takesRays = (takesRays || group.IgnoresParents) && group.BlocksRays;
        if (takesRays && rect.Graphic is { RaycastTarget: true } graphic && rect.Contains(point))
            hits.Add(graphic);
        if (rect.Mask is not null && !rect.Contains(point))
            return;
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Raycast(child, point, takesRays);
    }

    /// <summary>Calls all active handlers of one object; a faulty one doesn't stop the others.</summary>
    static bool Tell<T>(SceneObject? target, Action<T> call) where T : class => Tell(target, static (T handler, Action<T> call) => call(handler), call);

    static bool Tell<T, TArgument>(SceneObject? target, Action<T, TArgument> call, TArgument argument) where T : class
    {
        if (!target.Exists())
            return false;
        var told = false;
        for (var i = 0; i < target.Components.Count; i++)
        {
            if (target.Components[i] is not T handler || !target.Components[i].IsActiveAndEnabled)
                continue;
            told = true;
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
        return told;
    }

    /// <summary>The object itself or the nearest parent that handles such events.</summary>
    static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var place = from.OrNull()?.Transform; place is not null; place = place.Parent)
        {
            var components = place.SceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is T && components[i].IsActiveAndEnabled)
                    return place.SceneObject;
        }
        return null;
    }
}
