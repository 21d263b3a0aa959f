namespace Tamberlyn.Engine;

/// <summary>
/// Receives Escape while its object is active. Each press goes to one handler only: the one on the frontmost canvas and,
/// within a canvas, the one enabled last.
/// </summary>
public sealed class BackHandler : UiComponent
{
    static readonly List<BackHandler> active = [];

    /// <summary>If null, the key is swallowed, so that it does not reach the screens behind this one.</summary>
    public Action? OnBack { get; set; }

    int SortingOrder => Rect.Canvas.OrNull()?.SortingOrder ?? 0;

    /// <summary>The one that the next press goes to, or null.</summary>
    public static BackHandler? Front => active.OrderBy(static handler => handler.SortingOrder).LastOrDefault();

    /// <summary>Invokes the frontmost handler. Returns false if there is none.</summary>
    public static bool Dispatch()
    {
        if (Front is not { } front)
            return false;
        SafeEvent.Raise(front.OnBack);
        return true;
    }

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
