namespace Tamberlyn.Game;

/// <summary>Makes its button toggle a view's visibility.</summary>
public sealed class ButtonShowHideEvent : Component
{
    public SceneObject view = null!;

    protected override void OnCreate() => Get<Button>()!.OnClick.AddListener(() => view.SetActive(!view.ActiveInHierarchy));
}
