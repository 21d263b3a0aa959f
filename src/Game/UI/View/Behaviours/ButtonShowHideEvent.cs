namespace Tamberlyn.Game;

/// <summary>Lets its button switch a screen on and off.</summary>
public sealed class ButtonShowHideEvent : Component
{
    public SceneObject view = null!;

    protected override void OnCreate() => Get<Button>()!.OnClick.AddListener(() => view.SetActive(!view.ActiveInHierarchy));
}
