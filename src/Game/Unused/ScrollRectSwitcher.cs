namespace Tamberlyn.Game;

/// <summary>Forwards drag events from a nested scroll view to the outer one.</summary>
public sealed class ScrollRectSwitcher : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The outer scroll view; defaults to the nearest ancestor.</summary>
    public ScrollView? _swtichScrollRect;

    public void OnBeginDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnBeginDrag(pointer);

    public void OnDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnDrag(pointer);

    public void OnEndDrag(PointerEvent pointer) => _swtichScrollRect.OrNull()?.OnEndDrag(pointer);

    protected override void OnCreate() => _swtichScrollRect ??= Transform.Parent?.SceneObject.GetInParents<ScrollView>();
}
