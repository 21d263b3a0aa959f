namespace Tamberlyn.Game;

/// <summary>Lets a drag on an inner list also move the one around it.</summary>
public sealed class ScrollRectSwitcher : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The outer list; the nearest one up the tree when not set.</summary>
    public ScrollView? _swtichScrollRect;

    public void OnBeginDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnBeginDrag(pointer);

    public void OnDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnDrag(pointer);

    public void OnEndDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnEndDrag(pointer);

    protected override void OnCreate() => _swtichScrollRect ??= Transform.Parent?.SceneObject.GetInParents<ScrollView>();
}
