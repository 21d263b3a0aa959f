namespace Tamberlyn.Game;

/// <summary>Shows a tool tip while the mouse is over its object. It uses the <see cref="TipsView"/> of its canvas, if there is one.</summary>
public sealed class HoverTip : Component, IPointerEnter, IPointerExit
{
    Func<string?> getText = null!;
    TipsView? view;

    /// <summary>The object or a descendant must be a raycast target. A null or empty text shows nothing.</summary>
    public static void Add(SceneObject target, Func<string?> getText) => target.Add<HoverTip>().getText = getText;

    public string? GetText() => getText();

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (pointer.IsTouch || getText() is not { Length: > 0 })
            return;
        view ??= Transform.Root.SceneObject.GetInChildren<TipsView>();
        view?.BeginHover(this);
    }

    public void OnPointerExit(PointerEvent pointer) => view.OrNull()?.EndHover(this);

    protected override void OnDisable() => view.OrNull()?.EndHover(this);
}
